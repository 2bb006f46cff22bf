/*
 * Draws the head of the sign-in page: a greeting beside a map pin, over a field of soft colour.
 * The field lies at the back and fills the hero, with one of its layers breathing through
 * login-motion. The greeting sits above the drawing, because the two overlap a little. Field and
 * drawing take no touches and the drawing is hidden from screen readers, so only the words speak.
 * The component has no state; its one choice is the lower, compact form.
 */
import {LinearGradient} from 'expo-linear-gradient'
import {useId} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import Svg, {
  Circle,
  Defs,
  Ellipse,
  G,
  LinearGradient as Gradient,
  Path,
  RadialGradient,
  Stop,
} from 'react-native-svg'
import {CappedText} from '@/shell/looks/capped-text'
import {loginColors} from './login-colors'
import {Breathing} from './login-motion'

/**
 * Compact lowers the minimum height from 250 to 220 and the top padding from 24 to 14. Both
 * heights are minimums, so enlarged text can still stretch the hero. The largest factors cap that
 * growth, more tightly for the big heading than for the line below it.
 */
export function LoginHero({compact = false}: {compact?: boolean}) {
  return (
    <View style={[styles.hero, compact && styles.compact]}>
      <ColorField />
      <View style={styles.greeting}>
        <CappedText largest={1.15} role="heading" style={styles.welcome}>
          欢迎来到 <Text style={styles.brand}>Ruvelo</Text>
        </CappedText>
        <CappedText largest={1.3} style={styles.promise}>
          记录身边的新鲜事，互助更简单
        </CappedText>
      </View>
      <View pointerEvents="none" style={styles.art}>
        <HeroArt />
      </View>
    </View>
  )
}

/**
 * Siblings paint in order: the still gradient, the breathing one over it, then the fade. The fade
 * must stay last, or the breathing layer would show a hard edge at top and bottom. It is opaque at
 * both ends and clear from 18% to 78%, so at a height of 250 the colours show fully between 45 and
 * 195. edgeFade adds '00' as the alpha to the page colour, which therefore has to stay a six-digit
 * hex value.
 */
function ColorField() {
  return (
    <View pointerEvents="none" style={[StyleSheet.absoluteFill, styles.field]}>
      <LinearGradient
        colors={['#FBFCFF', '#F1F4FF', '#F4FBFA']}
        locations={[0, 0.56, 1]}
        start={{x: 0.04, y: 0.05}}
        end={{x: 0.96, y: 0.88}}
        style={StyleSheet.absoluteFill}
      />
      <Breathing>
        <LinearGradient
          colors={['#FFF9F0', '#F7F5FF', '#ECFAF8']}
          locations={[0, 0.48, 1]}
          start={{x: 0, y: 1}}
          end={{x: 1, y: 0}}
          style={StyleSheet.absoluteFill}
        />
      </Breathing>
      <LinearGradient colors={edgeFade} locations={[0, 0.18, 0.78, 1]} style={StyleSheet.absoluteFill} />
    </View>
  )
}

/** Lets the field end softly in the page around it. */
const edgeFade = [
  loginColors.page,
  `${loginColors.page}00`,
  `${loginColors.page}00`,
  loginColors.page,
] as const

/** A place on the map with people talking about it. */
function HeroArt() {
  // Drawings on one page share their names.
  const id = useId()
  // The view box equals the size, so one unit is one point on the screen. Shapes paint in order:
  // platform, rings, shade, pin, bubble, dots. The pin's tip at (105, 127) meets the shade centred
  // at (105, 128), so the two have to move together. The gradients of pin, bubble and platform use
  // the drawing's own coordinates and must move with their shapes too, while the shade's
  // percentages follow its ellipse. Each url(#…) needs the same id prefix as its definition.
  return (
    <View aria-hidden>
      <Svg width={210} height={170} viewBox="0 0 210 170" fill="none">
        <Defs>
          <Gradient id={`${id}pin`} x1="76" y1="26" x2="134" y2="122" gradientUnits="userSpaceOnUse">
            <Stop offset="0" stopColor="#8C96FF" />
            <Stop offset="0.55" stopColor="#5865F2" />
            <Stop offset="1" stopColor="#4450D6" />
          </Gradient>
          <Gradient id={`${id}bubble`} x1="148" y1="20" x2="196" y2="60" gradientUnits="userSpaceOnUse">
            <Stop offset="0" stopColor="#6ADBD0" />
            <Stop offset="1" stopColor="#2CB5AA" />
          </Gradient>
          <Gradient id={`${id}platform`} x1="105" y1="112" x2="105" y2="148" gradientUnits="userSpaceOnUse">
            <Stop offset="0" stopColor="#FFFFFF" />
            <Stop offset="1" stopColor="#DDE3FF" />
          </Gradient>
          <RadialGradient id={`${id}shade`} cx="50%" cy="50%" r="50%">
            <Stop offset="0" stopColor="#3A45B8" stopOpacity={0.36} />
            <Stop offset="1" stopColor="#3A45B8" stopOpacity={0} />
          </RadialGradient>
        </Defs>
        <Ellipse cx="105" cy="134" rx="60" ry="17" fill="#C9D1FB" fillOpacity={0.6} />
        <Ellipse cx="105" cy="129" rx="60" ry="17" fill={`url(#${id}platform)`} />
        <G strokeWidth={1.6}>
          <Ellipse cx="105" cy="128" rx="84" ry="23" transform="rotate(-7 105 128)" stroke="#A99BFA" />
          <Ellipse cx="105" cy="128" rx="78" ry="27" transform="rotate(9 105 128)" stroke="#F7C26B" />
        </G>
        <Ellipse cx="105" cy="128" rx="26" ry="8" fill={`url(#${id}shade)`} />
        <Path d="M105 127C99 114 73 95 73 65a32 32 0 0 1 64 0c0 30-26 49-32 62Z" fill={`url(#${id}pin)`} />
        <Path
          d="M82 62a23 23 0 0 1 17-20"
          stroke="#FFFFFF"
          strokeOpacity={0.5}
          strokeWidth={4}
          strokeLinecap="round"
        />
        <Circle cx="105" cy="65" r="13.5" fill="#FFFFFF" />
        <Circle cx="105" cy="65" r="5.5" fill="#5865F2" fillOpacity={0.9} />
        <Path
          d="M160 18h26a12 12 0 0 1 12 12v10a12 12 0 0 1-12 12h-17l-10 9 1.5-9.2A12 12 0 0 1 148 40V30a12 12 0 0 1 12-12Z"
          fill={`url(#${id}bubble)`}
        />
        <Circle cx="163" cy="35" r="2.8" fill="#FFFFFF" />
        <Circle cx="173" cy="35" r="2.8" fill="#FFE2A6" />
        <Circle cx="183" cy="35" r="2.8" fill="#FFFFFF" />
        <Circle cx="44" cy="58" r="5" fill="#F7B955" />
        <Circle cx="30" cy="98" r="3.5" fill="#8B7BFA" />
        <Circle cx="168" cy="88" r="4" fill="#4CC9E8" />
      </Svg>
    </View>
  )
}

/**
 * In a hero 320 wide, the paddings leave 272 and the drawing takes 210 - 22 = 188. The greeting
 * would get 84, but its minimum is 134, so the drawing runs past the right edge and overflow cuts
 * it off. From a width of 370 on, everything fits.
 */
const styles = StyleSheet.create({
  hero: {
    minHeight: 250,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 24,
    paddingTop: 24,
    overflow: 'hidden',
  },
  compact: {minHeight: 220, paddingTop: 14},
  field: {backgroundColor: '#F8FAFF'},
  // On a small phone the drawing gives way, or the name would break.
  greeting: {flex: 1, minWidth: 134, gap: 10, zIndex: 1},
  welcome: {fontSize: 29, lineHeight: 38, fontWeight: '700', color: loginColors.text},
  brand: {color: loginColors.accent},
  promise: {maxWidth: 130, fontSize: 14, lineHeight: 21, color: loginColors.secondaryText},
  art: {marginLeft: -22},
})
