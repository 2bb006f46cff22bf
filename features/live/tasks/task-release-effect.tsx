/*
 * Draws the release of tasks as a glow, rings of dots, flying cards and one large last card. A
 * single shared value, `now`, drives it all: each part passes it with the layer's size to a
 * function of the motion module and gets its style for that moment. These styles follow the shared
 * value without a React render. The event supplies only words and amounts, which cardRewards and
 * shortYuan prepare.
 */
import {type ReactNode} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import Animated, {type SharedValue, useAnimatedStyle, useDerivedValue} from 'react-native-reanimated'
import Svg, {Circle, Defs, RadialGradient, Stop} from 'react-native-svg'
import {yuanText} from '@/api/schema/settlement'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {numeralFont, radii, type} from '@/shell/theme'
import {
  type CardPlace,
  cards,
  cardStyle,
  dotClock,
  type DotPlace,
  dotRadius,
  dotRings,
  dotStyle,
  glowStyle,
  LAST_CARD_WIDTH,
  lastCardStyle,
  lastWordsStyle,
  type Ring,
  ringStyle,
  type Size,
} from './task-release-motion'
import type {TaskReleaseEvent} from './use-task-releases'

type Clock = {now: SharedValue<number>}
/**
 * `size` is that of the layer in which the effect is centred. The parts scale their paths and
 * widths by it.
 */
type Stage = Clock & {size: Size}

/** The flying cards of a release, around the middle of their layer. */
export function TaskReleaseEffect({event, ...stage}: Stage & {event: TaskReleaseEvent}) {
  // Holds at least one entry, so the remainder used for the cards below always finds a place in
  // it. With two rewards the cards show them by turns: first, second, first.
  const rewards = cardRewards(event)
  const {now} = stage
  // Not all dots change in the same frame.
  const clocks = [useDotClock(now, 0), useDotClock(now, 0.25), useDotClock(now, 0.5), useDotClock(now, 0.75)]
  // Later elements are painted over earlier ones: the glow lies at the back, then come the dots,
  // the cards and the last card.
  return (
    <>
      <Glow {...stage} />
      {dotRings.map((dotRing, index) => (
        <DotRing key={index} clocks={clocks} {...dotRing} {...stage} />
      ))}
      {cards.map((place, index) => (
        <Card key={index} place={place} reward={rewards[index % rewards.length]} {...stage} />
      ))}
      <LastCard event={event} {...stage} />
    </>
  )
}

/** What the cards say, in turn. Where no reward is known it is the average one, or none. */
export function cardRewards({
  taskAmounts,
  totalAmount,
  taskCount,
}: Pick<TaskReleaseEvent, 'taskAmounts' | 'totalAmount' | 'taskCount'>): (number | undefined)[] {
  // Drops NaN, infinite and negative amounts, but keeps 0 as a real reward.
  const known = taskAmounts.filter((amount) => Number.isFinite(amount) && amount >= 0)
  // Known amounts win over the average even if there are fewer of them than tasks: 10 and 20.5 are
  // simply repeated.
  if (known.length) return known
  // An unknown total gives a list with one undefined in it, not an empty list, and the cards then
  // show general words. A total below zero counts as 0.
  return [totalAmount === undefined ? undefined : Math.max(0, totalAmount) / taskCount]
}

/** Whole yuan stand without their zeros. */
export const shortYuan = (amount: number) => `¥${yuanText(amount * 100).replace(/\.00$/, '')}`

/**
 * Radii are shares of a drawing 1 wide, and the largest, 0.46, stays within its half of 0.5. Each
 * stop pairs a distance from the centre with an opacity, which the circle's own opacity
 * multiplies: 0.34 × 0.72 makes about 0.24 in the middle of the smallest. Ending on 0 leaves no
 * visible rim.
 */
const circles = [
  {
    radius: 0.46,
    opacity: 0.42,
    stops: [
      [0, 0.48],
      [0.38, 0.22],
      [0.72, 0.06],
      [1, 0],
    ],
  },
  {
    radius: 0.37,
    opacity: 1,
    stops: [
      [0, 0.72],
      [0.25, 0.62],
      [0.5, 0.4],
      [0.75, 0.14],
      [1, 0],
    ],
  },
  {
    radius: 0.27,
    opacity: 0.34,
    stops: [
      [0, 0.72],
      [0.52, 0.28],
      [1, 0],
    ],
  },
]

function Glow({now, size}: Stage) {
  const motion = useAnimatedStyle(() => glowStyle(now.get()))
  // The smaller of two limits, so the glow fits low layers too. At 390 × 670 it is 460.2, from the
  // width; at 360 × 420 the height decides, with 378 instead of 424.8.
  const width = Math.min(1.18 * size.width, 0.9 * size.height)
  // Gradients and circles are tied by index through their ids, so both must be mapped from the
  // same array in the same order.
  return (
    <Animated.View style={[styles.element, asBitmap, motion]} renderToHardwareTextureAndroid>
      <Svg width={width} height={width} viewBox="0 0 1 1">
        <Defs>
          {circles.map(({stops}, index) => (
            <RadialGradient key={index} id={`release-glow-${index}`} cx="50%" cy="50%" r="50%">
              {stops.map(([at, opacity]) => (
                <Stop key={at} offset={at} stopColor="#FFFFFF" stopOpacity={opacity} />
              ))}
            </RadialGradient>
          ))}
        </Defs>
        {circles.map(({radius, opacity}, index) => (
          <Circle
            key={index}
            cx={0.5}
            cy={0.5}
            r={radius}
            fill={`url(#release-glow-${index})`}
            opacity={opacity}
          />
        ))}
      </Svg>
    </Animated.View>
  )
}

type DotRingProps = Stage & {ring: Ring; dots: DotPlace[]; clocks: SharedValue<number>[]}

/**
 * Two motions add up here: the ring moves as a whole by `now`, and each dot within it by one of
 * the shifted clocks. With four clocks, dots 0, 4 and 8 share the first. The box is a square of
 * twice the radius, so its edges touch the circle on which the dots sit.
 */
function DotRing({ring, dots, clocks, now, size}: DotRingProps) {
  const motion = useAnimatedStyle(() => ringStyle(ring, now.get(), size))
  const radius = dotRadius(ring, size)
  return (
    <Animated.View style={[styles.element, {width: 2 * radius, height: 2 * radius}, asBitmap, motion]}>
      {dots.map((place, index) => (
        <Dot key={index} place={place} radius={radius} now={clocks[index % clocks.length] ?? now} />
      ))}
    </Animated.View>
  )
}

/**
 * A hook, so it must be called equally often in each render. Deriving the shifted time once per
 * clock lets many dots share it.
 */
const useDotClock = (now: SharedValue<number>, shift: number) =>
  useDerivedValue(() => dotClock(now.get(), shift))

function Dot({place, radius, now}: Clock & {place: DotPlace; radius: number}) {
  const motion = useAnimatedStyle(() => dotStyle(place, now.get()))
  // Turns the angle into a point on the ring, measured from the box's corner. Angle 0 gives left
  // 2r and top r, the rightmost point; a quarter turn gives left r and top 2r, the lowest, since y
  // grows downwards.
  const where = {left: radius * (1 + Math.cos(place.angle)), top: radius * (1 + Math.sin(place.angle))}
  return <Animated.View style={[styles.dot, place.isBright && styles.bright, where, motion]} />
}

/**
 * Font scaling is off because the card has a fixed size of 72 × 54 that larger words would
 * overflow. A reward of 0 is still shown as an amount; only undefined brings the general words.
 */
function Card({place, reward, now, size}: Stage & {place: CardPlace; reward?: number}) {
  const motion = useAnimatedStyle(() => cardStyle(place, now.get(), size))
  return (
    <Animated.View style={[styles.element, styles.card, asBitmap, motion]}>
      <Text allowFontScaling={false} style={[type(18), numeralFont.bold, styles.ink]}>
        {reward === undefined ? '助农' : shortYuan(reward)}
      </Text>
      <Text allowFontScaling={false} style={[type(11, '500'), styles.hint]}>
        {reward === undefined ? '推广任务' : '助力任务'}
      </Text>
    </Animated.View>
  )
}

/** Grows out of the middle, and flies into the room's entry. */
function LastCard({event, now, size}: Stage & {event: TaskReleaseEvent}) {
  // Without a known total the large line gives the number of tasks instead. A blank promoter name
  // leaves the avatar its fallback label.
  const {promoterName, promoterAvatarUrl, totalAmount, taskCount} = event
  const motion = useAnimatedStyle(() => lastCardStyle(now.get(), size))
  return (
    <Animated.View style={[styles.element, styles.lastCard, asBitmap, motion]}>
      <LastWords now={now}>
        <View style={styles.promoter}>
          <UserAvatar
            uri={promoterAvatarUrl}
            label={promoterName.trim() || '主'}
            size={46}
            backgroundColor="#1F2925"
            textColor="#FFFFFF"
          />
          <View style={styles.names}>
            <Text numberOfLines={1} style={[type(17, '700'), styles.ink]}>
              {promoterName}
            </Text>
            <Text style={[type(13), styles.hint]}>投放了推广任务</Text>
          </View>
        </View>
        <Text style={[type(13, '600'), styles.pill]}>助力任务</Text>
        <Text numberOfLines={1} adjustsFontSizeToFit style={[numeralFont.bold, styles.total]}>
          {totalAmount === undefined ? `${taskCount} 个` : shortYuan(totalAmount)}
        </Text>
        <Text style={[type(15, '500'), styles.hint]}>{taskCount} 个任务已发放</Text>
      </LastWords>
    </Animated.View>
  )
}

/**
 * Gives the words a motion of their own on the same clock, apart from that of the card around
 * them.
 */
function LastWords({now, children}: Clock & {children: ReactNode}) {
  const motion = useAnimatedStyle(() => lastWordsStyle(now.get()))
  return <Animated.View style={[styles.lastWords, motion]}>{children}</Animated.View>
}

/** A browser would otherwise paint each of them anew in every frame. */
const asBitmap = {willChange: 'transform'} as object

/**
 * `element` starts with opacity 0, and the animated style comes last in each list, so a part shows
 * only once its motion gives it an opacity. The negative margins are half a dot's size, 1.75 for
 * 3.5 and 2.25 for 4.5, and put its middle on the computed point. The two must change together.
 */
const styles = StyleSheet.create({
  // Without a place of its own it lies in the middle of the layer.
  element: {position: 'absolute', opacity: 0},
  dot: {
    position: 'absolute',
    width: 3.5,
    height: 3.5,
    margin: -1.75,
    borderRadius: radii.round,
    backgroundColor: '#FFFFFF',
    boxShadow: '0 0 7px #FFFFFF',
  },
  bright: {width: 4.5, height: 4.5, margin: -2.25, boxShadow: '0 0 10px #FFFFFF'},
  card: {
    width: 72,
    height: 54,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 15,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: '#FFFFFF',
    backgroundColor: 'rgba(252,253,252,0.96)',
    boxShadow: '0 0 8px rgba(255,255,255,0.35)',
  },
  lastCard: {
    width: LAST_CARD_WIDTH,
    minHeight: 264,
    justifyContent: 'center',
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: '#FFFFFF',
    backgroundColor: 'rgba(252,253,252,0.98)',
    zIndex: 30,
  },
  lastWords: {padding: 24, gap: 10, alignItems: 'center'},
  promoter: {alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', gap: 12},
  names: {flex: 1},
  ink: {color: '#17201C'},
  hint: {color: '#5B6560'},
  pill: {
    marginTop: 6,
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: radii.round,
    backgroundColor: '#E3F4EB',
    color: '#187B58',
    overflow: 'hidden',
  },
  total: {fontSize: 50, lineHeight: 60, color: '#17201C'},
})
