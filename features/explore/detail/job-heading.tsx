/*
 * Draws the top of a job's page from the ready facts: title, state, price and time, and the box
 * with the place. The heading reports its position through `onLayout`, which the page uses for its
 * scrolling. The price line works out a font size for the time from the window width and the
 * system's font scale, so its constants have to match the styles at the end. With large type both
 * the time and the place get more room instead of smaller letters.
 */
import {type LayoutChangeEvent, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import type {JobKind} from '@/api/queries/jobs'
import {BadgeCheck, Clock} from '@/shell/icons/glyphs'
import {LocationPin} from '@/shell/icons/location-pin'
import {CappedText} from '@/shell/looks/capped-text'
import {FittedText} from '@/shell/looks/fitted-text'
import {useLargeType} from '@/shell/looks/use-large-type'
import {numeralFont, radii, type, useAppTheme} from '@/shell/theme'
import type {JobFacts} from './job-facts'
import {RAIL_ROOM} from './section-rail'

type JobHeadingProps = {kind: JobKind; facts: JobFacts; onLayout: (event: LayoutChangeEvent) => void}

/** What a person decides by: what it is, what it pays, and when. */
export function JobHeading({kind, facts, onLayout}: JobHeadingProps) {
  const {colors} = useAppTheme()
  // `published` is an empty string when the time of creation can't be read. The `&&` then yields
  // that string, which is harmless only because it stands inside a `Text`.
  return (
    <View onLayout={onLayout} style={styles.heading}>
      <View style={styles.titleRow}>
        <Text
          selectable
          role="heading"
          textBreakStrategy="balanced"
          style={[styles.title, {color: colors.text}]}
        >
          {facts.title}
        </Text>
        <BadgeCheck size={23} color={colors.tint} style={styles.badge} />
      </View>
      <Text style={[styles.category, {color: colors.secondaryText}]}>
        {kind === 'contract' ? '合约' : '任务'}
        <Text style={styles.status}>
          {` · ${facts.statusText}`}
          {facts.published && ` · ${facts.published}`}
        </Text>
      </Text>
      <PriceLine {...facts} />
    </View>
  )
}

/**
 * Has to equal the horizontal padding of the page's scroll content, because the usable line is
 * calculated here and not measured.
 */
const PAGE_MARGIN = 16
const TIMING_SHARE = 0.42
/**
 * Serves as the left padding of both parts, as the divider's width and, negated, as the margin of
 * the row. The three must stay equal: whatever begins a line then sits flush left, with its
 * divider in the clipped strip.
 */
const DIVIDER_WIDTH = 28
/**
 * The clock's 17 plus the gap of 5 beside it.
 */
const CLOCK_ROOM = 22

/** Latin characters and digits are half as wide as Chinese ones. */
const widthInCharacters = (text: string) =>
  [...text].reduce((width, character) => width + (character < '\u2e80' ? 0.5 : 1), 0)

/**
 * On a window 390 wide with font scale 1 the line is 358 and the time gets about 150 of it. 周日早上
 * counts 4 characters, which would allow 37 and is held at 24. 双方联系后确认 counts 7 and gets 21.
 * Twelve characters would need 12, so they stay at 17 and wrap at `maxWidth`. An empty time
 * divides by zero, and the resulting infinity is also held at 24.
 */
function PriceLine({amount, unitNote, timing}: JobFacts) {
  const {colors} = useAppTheme()
  // The system enlarges the text by `fontScale` on top of the chosen size, which is why the size
  // is divided by it below.
  const {width, fontScale} = useWindowDimensions()
  const line = width - 2 * PAGE_MARGIN
  // With large type the time may take a whole line, less the clock. Otherwise it gets a fixed
  // share, which leaves the rest to the price.
  const room = useLargeType() ? line - CLOCK_ROOM : line * TIMING_SHARE
  // A time that is cut off is no help: a long one stands smaller, and then in several lines.
  const fontSize = Math.min(24, Math.max(17, Math.floor(room / widthInCharacters(timing) / fontScale)))
  const note = [styles.note, {color: colors.secondaryText}]
  return (
    <View style={styles.clipped}>
      <View style={styles.priceLine}>
        <View style={styles.part}>
          <Text style={[styles.amount, {color: colors.text}]}>
            <Text style={styles.currency}>¥</Text>
            {amount}
          </Text>
          <Text style={note}>{unitNote}</Text>
        </View>
        <View style={styles.part}>
          <CappedText largest={1} style={[styles.divider, {color: colors.tertiaryText}]}>
            ·
          </CappedText>
          <View style={styles.timing}>
            <Clock size={17} color={colors.secondaryText} style={styles.clock} />
            <Text
              style={[
                styles.timingText,
                {fontSize, lineHeight: Math.round(fontSize * 1.25), maxWidth: room, color: colors.text},
              ]}
            >
              {timing}
            </Text>
          </View>
          <Text style={note}>服务时间</Text>
        </View>
      </View>
    </View>
  )
}

/** The distance is not known here. */
export function JobPlace({place}: {place: string}) {
  const {colors} = useAppTheme()
  const words = `— 公里 · ${place}`
  const style = [styles.placeText, {color: colors.text}]
  // The plain `Text` has no line limit, so with large type a long place wraps and the box grows
  // beyond its `minHeight`.
  return (
    <View style={[styles.place, {backgroundColor: colors.elevated, borderColor: colors.separator}]}>
      <LocationPin color={colors.text} />
      {useLargeType() ? (
        <Text style={style}>{words}</Text>
      ) : (
        // The village stands at the end.
        <FittedText smallest={0.78} style={style}>
          {words}
        </FittedText>
      )}
    </View>
  )
}

/**
 * The amount, the divider and the row of the time share a height of 40, which keeps them level
 * while `priceLine` aligns its parts at the bottom. Text that could run under the section rail
 * gives up `RAIL_ROOM` on its right.
 */
const styles = StyleSheet.create({
  heading: {gap: 10},
  titleRow: {flexDirection: 'row', gap: 8},
  // A browser would let a long address run off the page.
  title: {flexShrink: 1, minWidth: 0, fontSize: 30, lineHeight: 39, fontWeight: '800'},
  badge: {marginTop: 8, flexShrink: 0},
  clock: {flexShrink: 0},
  category: {...type(17, '600'), paddingRight: RAIL_ROOM},
  status: type(15, '500'),
  // The time stands below a wide price. Then it begins the line, and its divider lies outside.
  clipped: {overflow: 'hidden', marginTop: 4},
  priceLine: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-end',
    rowGap: 8,
    marginLeft: -DIVIDER_WIDTH,
  },
  part: {paddingLeft: DIVIDER_WIDTH},
  amount: {...numeralFont.bold, fontSize: 34, lineHeight: 40, fontVariant: ['tabular-nums']},
  currency: {fontSize: 22},
  note: type(13),
  divider: {
    position: 'absolute',
    left: 0,
    width: DIVIDER_WIDTH,
    textAlign: 'center',
    fontSize: 24,
    lineHeight: 40,
  },
  timing: {flexDirection: 'row', alignItems: 'center', gap: 5, minHeight: 40},
  timingText: {...numeralFont.bold, flexShrink: 1},
  place: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 52,
    borderRadius: radii.control,
    borderWidth: StyleSheet.hairlineWidth,
    paddingVertical: 8,
    paddingLeft: 16,
    paddingRight: RAIL_ROOM,
  },
  placeText: {...type(17, '500'), flex: 1},
})
