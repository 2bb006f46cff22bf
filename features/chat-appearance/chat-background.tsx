import {Image} from 'expo-image'
import {StyleSheet, View} from 'react-native'
import {useAppTheme} from '@/shell/theme'
import {useChatBackground, wallpaperOf} from './use-chat-background'

/** Lies behind the messages of every chat and takes no touches. */
export function ChatBackground() {
  const {isDark} = useAppTheme()
  const isPlain = useChatBackground(({selected}) => selected === 'default')
  const picture = useChatBackground(wallpaperOf)
  if (isPlain) return <View style={[styles.layer, {backgroundColor: isDark ? '#000000' : '#F8F8FA'}]} />
  return <Wallpaper picture={picture} />
}

/** A picture under a veil, so that words on it stay readable by day and by night. */
export function Wallpaper({picture}: {picture?: string | number}) {
  const {isDark} = useAppTheme()
  if (!picture) return null
  // Our own pictures are pale already. Nobody knows how dark somebody's photo is.
  const veil = isDark ? 'rgba(0,0,0,0.6)' : typeof picture === 'string' && 'rgba(255,255,255,0.35)'
  return (
    <View style={styles.layer}>
      <Image source={picture} contentFit="cover" accessible={false} style={StyleSheet.absoluteFill} />
      {veil && <View style={[StyleSheet.absoluteFill, {backgroundColor: veil}]} />}
    </View>
  )
}

const styles = StyleSheet.create({
  layer: {...StyleSheet.absoluteFill, pointerEvents: 'none'},
})
