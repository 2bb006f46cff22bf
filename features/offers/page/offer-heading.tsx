/*
 * Draws the top of an offer's page: title, rating, state and place with its distance, and apart
 * from that the text about the service. The title follows the scrolling through the shared
 * progress in collapse, which is read inside an animated style and so needs no render. The
 * distance depends on two lookups, the offer's place and the device's position, and shows a dash
 * until both are known.
 */
import {useState} from 'react'
import {type LayoutChangeEvent, StyleSheet, Text, View} from 'react-native'
import Animated, {Extrapolation, interpolate, useAnimatedStyle} from 'react-native-reanimated'
import type {Ability} from '@/api/schema/ability'
import {BadgeCheck, Clock} from '@/shell/icons/glyphs'
import {LocationPin} from '@/shell/icons/location-pin'
import {useLargeType} from '@/shell/looks/use-large-type'
import {type, typography, useAppTheme} from '@/shell/theme'
import {UNKNOWN_PLACE, useDistanceTo, useOfferPlace} from './offer-place'
import type {AbilityRating} from './use-ability-rating'
import type {Collapse} from './use-ability-scroll'

type OfferHeadingProps = {ability: Ability; rating: AbilityRating; collapse: Collapse}

/**
 * Just the title row fades and moves. Rating, state and place stay as they are and leave with the
 * page.
 */
export function OfferHeading({ability, rating, collapse}: OfferHeadingProps) {
  const {colors} = useAppTheme()
  const isLarge = useLargeType()
  const {progress} = collapse
  // The title is fully visible up to a progress of 0.8 and gone at 1; at 0.9 its opacity is 0.5.
  // Clamping keeps the opacity between 0 and 1 outside that range. The shift runs over the whole
  // way instead: 6 points up at 0.5 and 12 at 1.
  const leaving = useAnimatedStyle(() => ({
    opacity: interpolate(progress.get(), [0.8, 1], [1, 0], Extrapolation.CLAMP),
    transform: [{translateY: -12 * progress.get()}],
  }))
  const quiet = {color: colors.secondaryText}
  // An offer without a score shows a dash, but still its count. In large type the dot is left out,
  // as the row may wrap there and leave it at the end of a line.
  return (
    <View style={styles.heading}>
      <Animated.View style={[styles.titleRow, leaving]}>
        <Text
          role="heading"
          selectable
          textBreakStrategy="balanced"
          style={[styles.title, {color: colors.text}]}
        >
          {ability.title}
        </Text>
        <View style={styles.badge}>
          <BadgeCheck size={23} color={colors.tint} />
        </View>
      </Animated.View>
      <Text style={[type(16), quiet]}>服务</Text>
      <View style={styles.ratingRow}>
        <Text style={[type(16, '600'), {color: colors.text}]}>
          ★ {rating.score?.toFixed(1) ?? '—'} ({rating.count})
        </Text>
        {!isLarge && <Text style={[type(16), quiet]}>·</Text>}
        <View style={styles.state}>
          <Clock size={17} color={colors.warning} />
          <Text style={[type(16), quiet]}>{ability.status === 'published' ? '服务开放' : '已下架'}</Text>
        </View>
      </View>
      <LocationBox ability={ability} />
    </View>
  )
}

function LocationBox({ability}: {ability: Ability}) {
  const {colors, isDark} = useAppTheme()
  const isLarge = useLargeType()
  // Already rounded to one decimal, so the limit of 30 below is applied to the rounded value:
  // 30.04 kilometres arrive as 30 and show as 30, while 30.1 shows as >30.
  const distance = useDistanceTo(useOfferPlace(ability))
  // Turns the order around, from "A · B · C" to "C, B, A". Blank parts are dropped, so a stray dot
  // leaves no empty comma. An empty location ends as an empty string, for which the text below
  // shows UNKNOWN_PLACE.
  const place = ability.location
    .split('·')
    .map((part) => part.trim())
    .filter(Boolean)
    .reverse()
    .join(', ')
  const quiet = {color: colors.secondaryText}
  return (
    <View style={[styles.place, {backgroundColor: isDark ? colors.elevated : '#F3F4F6'}]}>
      <LocationPin color={colors.text} />
      <Text
        selectable
        numberOfLines={isLarge ? undefined : 1}
        style={[styles.placeText, {color: colors.text}]}
      >
        {distance === undefined ? (
          <Text style={quiet}>—</Text>
        ) : distance > 30 ? (
          <>
            <Text style={quiet}>&gt;</Text>30
          </>
        ) : (
          distance
        )}
        公里 <Text style={styles.dot}>·</Text> {place || UNKNOWN_PLACE}
      </Text>
    </View>
  )
}

/**
 * A text is cut when longer than LONGEST, and then down to SHORTENED. The second must stay the
 * smaller one, or the button could reveal nothing: 88 characters are shown whole, while 89 are cut
 * to 84 and hide five.
 */
const LONGEST = 88
const SHORTENED = 84

/**
 * onLayout goes to the outermost view, so it reports where the whole section lies within its
 * parent, heading and padding included.
 */
type AboutProps = {text: string; onLayout: (event: LayoutChangeEvent) => void}

export function AboutSection({text, onLayout}: AboutProps) {
  const {colors} = useAppTheme()
  // Nothing sets this back, so a text once opened stays open for as long as the section is
  // mounted, even if another text is passed in.
  const [isWhole, setIsWhole] = useState(false)
  const about = text || '暂无服务介绍。'
  const isShort = isWhole || about.length <= LONGEST
  return (
    <View onLayout={onLayout} style={styles.about}>
      <Text role="heading" style={[typography.sectionTitle, {color: colors.text}]}>
        关于
      </Text>
      <Text selectable style={[typography.bodyLarge, {color: colors.text}]}>
        {isShort ? about : `${about.slice(0, SHORTENED).trimEnd()}…`}
        {!isShort && (
          <Text role="button" onPress={() => setIsWhole(true)} style={[styles.more, {color: colors.tint}]}>
            {' '}
            阅读更多
          </Text>
        )}
      </Text>
    </View>
  )
}

/**
 * The text of the place takes the rest of its row, which gives the limit of one line a width to
 * cut at.
 */
const styles = StyleSheet.create({
  heading: {paddingHorizontal: 24, gap: 8},
  titleRow: {flexDirection: 'row', gap: 8},
  // A browser would let a long word run off the page.
  title: {...type(28, '700'), flexShrink: 1, minWidth: 0},
  badge: {height: 36, justifyContent: 'center'},
  ratingRow: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6},
  state: {flexDirection: 'row', alignItems: 'center', gap: 6},
  place: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 48,
    marginTop: 8,
    paddingHorizontal: 14,
    borderRadius: 14,
  },
  placeText: {...type(16), flex: 1},
  dot: {fontWeight: '700'},
  about: {paddingHorizontal: 24, paddingVertical: 26, gap: 10},
  more: {fontWeight: '600'},
})
