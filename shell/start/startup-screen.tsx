/*
 * Draws the brand's page: logo, name and line in the middle, with BrandOrbit behind them and two
 * pale discs at the corners. Once mounted it hides the system's splash picture, and from then on
 * it just stands there until the parent takes it away. Its colours are fixed, so the status bar is
 * set to dark for the white page.
 */
import {SplashScreen} from 'expo-router'
import {StatusBar} from 'expo-status-bar'
import {useEffect} from 'react'
import {Image, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {BrandOrbit} from './brand-orbit'

/** Shown until it is known who is signed in. */
export function StartupScreen() {
  // The orbit is a little wider than the screen, up to 470: a width of 390 gives 444.6, and from
  // 413 on it stays at 470.
  const {width} = useWindowDimensions()
  const {top, bottom} = useSafeAreaInsets()
  // The system's own picture would otherwise stay until there is a first screen.
  useEffect(() => SplashScreen.hide(), [])
  return (
    <View style={[styles.page, {paddingTop: top, paddingBottom: bottom}]}>
      <StatusBar style="dark" />
      <View pointerEvents="none" style={[styles.disc, styles.violetDisc]} />
      <View pointerEvents="none" style={[styles.disc, styles.blueDisc]} />
      <View style={styles.center}>
        <View pointerEvents="none" style={[StyleSheet.absoluteFill, styles.center]}>
          <BrandOrbit size={Math.min(width * 1.14, 470)} />
        </View>
        <View style={styles.brand}>
          <Image
            source={require('@/assets/images/logo.png')}
            resizeMode="contain"
            fadeDuration={0}
            style={styles.logo}
          />
          <Text style={styles.name}>Ruvelo</Text>
          <Text style={styles.tagline}>连接身边的需求与帮助</Text>
        </View>
      </View>
    </View>
  )
}

/**
 * The page cuts off what lies outside it. The violet disc, 260 high and moved up by 155, shows its
 * lower 105.
 */
const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: '#FFFFFF', overflow: 'hidden'},
  disc: {position: 'absolute', borderRadius: 999},
  violetDisc: {width: 260, height: 260, top: -155, right: -95, backgroundColor: '#EEEAFE', opacity: 0.42},
  blueDisc: {width: 310, height: 310, bottom: -190, left: -120, backgroundColor: '#EAF6FF', opacity: 0.5},
  center: {flex: 1, alignItems: 'center', justifyContent: 'center'},
  brand: {alignItems: 'center', gap: 10},
  logo: {width: 112, height: 112},
  name: {fontSize: 38, lineHeight: 46, fontWeight: '800', color: '#101722'},
  tagline: {fontSize: 17, lineHeight: 25, color: '#667181'},
})
