/*
 * Draws a month of days and turns taps, long presses, typed dates and buttons into the next
 * PlanRange. The range belongs to the caller: the functions of plan-range work out a new one,
 * onChange hands it up, and the cells are drawn from what comes back. Only the month in view and
 * the text of the jump field are kept here. Both stay undefined until somebody changes them and
 * follow today meanwhile. Turning the month leaves the range alone, and tapping a day of a
 * neighbouring month does not turn the page.
 */
import {useState} from 'react'
import {Pressable, StyleSheet, Text, TextInput, View} from 'react-native'
import {dateKey, monthWeeks, readDay} from '@/api/schema/values/calendar'
import {firmKnock, selectionTick} from '@/platform/screen/haptics'
import {Button} from '@/shell/controls/button'
import {chosen} from '@/shell/controls/chosen'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {CappedText} from '@/shell/looks/capped-text'
import {StatusPill} from '@/shell/looks/status-pill'
import {useOwnLine} from '@/shell/looks/use-large-type'
import {useToday} from '@/shell/pages/use-today'
import {radii, semanticColors, type, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {holdDay, jumpTo, type PlanRange, tapDay, toggleChoosing} from './plan-range'
import {prettyDate, prettyDays, weekdays} from './pretty-date'

/**
 * Its light tone has to be a six-digit hex colour, because the pill with the number of days
 * appends 1F to it as opacity, 31 / 255 or about 12%.
 */
const {contract: green} = semanticColors

type ScheduleCalendarProps = {
  range: PlanRange
  /** How many days it spans. */
  dayCount: number
  /**
   * Gets the whole next range, not just the part that changed.
   */
  onChange: (range: PlanRange) => void
  /** The days on which something is planned. */
  planned: ReadonlySet<string>
}

/** A month in which one looks at a day, and chooses those to plan. */
export function ScheduleCalendar({range, dayCount, onChange, planned}: ScheduleCalendarProps) {
  const {colors, scheme} = useAppTheme()
  const ownLine = useOwnLine()
  const today = useToday()
  // Those of today until somebody chooses others.
  const [month = readDay(today) ?? new Date(), setMonth] = useState<Date>()
  // Emptying the field leaves an empty string, not undefined, so today's date does not jump back
  // in while somebody types.
  const [jumpText = today, setJumpText] = useState<string>()
  const {isChoosing} = range
  const small = [styles.small, ownLine && styles.growing]

  const turn = (months: number) => {
    selectionTick()
    // The first of the month is used because a later day could spill over: 31 January plus one
    // month would land in March. Month 12 rolls over into January of the next year by itself, and
    // noon keeps clear of clock changes around midnight.
    setMonth(new Date(month.getFullYear(), month.getMonth() + months, 1, 12))
  }
  function choose(next: PlanRange) {
    selectionTick()
    onChange(next)
  }
  function jump() {
    const date = readDay(jumpText)
    // Stops before anything changes, so range and month stay as they were.
    if (!date) return showDialog('日期格式不正确', '请输入 YYYY-MM-DD')
    // Keeps choosing if it was on, with the typed day as its new beginning.
    onChange(jumpTo(range, jumpText))
    setMonth(date)
  }
  // Setting both states back to undefined, rather than to today's values, lets them follow the
  // date again when the day changes.
  function goToToday() {
    setJumpText(undefined)
    onChange(jumpTo(range, today))
    setMonth(undefined)
  }

  return (
    <View style={[styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      <View style={styles.row}>
        <IconButton label="上个月" onPress={() => turn(-1)}>
          <SymbolView name="chevron.left" size={20} tintColor={colors.text} />
        </IconButton>
        <Text role="heading" style={[type(18, '700'), styles.month, {color: colors.text}]}>
          {month.getFullYear()}年 {month.getMonth() + 1}月
        </Text>
        <IconButton label="下个月" onPress={() => turn(1)}>
          <SymbolView name="chevron.right" size={20} tintColor={colors.text} />
        </IconButton>
      </View>
      <View style={[styles.row, ownLine?.row]}>
        <TextInput
          accessibilityLabel="跳转日期"
          placeholder="YYYY-MM-DD"
          placeholderTextColor={colors.tertiaryText}
          value={jumpText}
          onChangeText={setJumpText}
          onSubmitEditing={jump}
          maxLength={10}
          style={[
            type(16),
            styles.jump,
            ownLine?.alone,
            {color: colors.text, backgroundColor: colors.elevated, borderColor: colors.separator},
          ]}
        />
        <Button soft label="跳转" accessibilityLabel="跳转到指定日期" onPress={jump} style={small} />
        <Button soft label="今天" accessibilityLabel="回到今天" onPress={goToToday} style={small} />
      </View>

      <View style={isChoosing && styles.choosing}>
        <View style={styles.week}>
          {weekdays.map((name) => (
            <Text key={name} style={[type(13), styles.weekday, {color: colors.secondaryText}]}>
              {name}
            </Text>
          ))}
        </View>
        <View style={styles.week}>
          {monthWeeks(month).map((date) => {
            // The same text form as in range and planned, which makes both the lookup and the
            // comparisons in DayCell work.
            const day = dateKey(date)
            return (
              <DayCell
                key={day}
                day={day}
                number={date.getDate()}
                isInside={date.getMonth() === month.getMonth()}
                isPlanned={planned.has(day)}
                range={range}
                onPress={() => choose(tapDay(range, day))}
                onHold={() => {
                  // Does not go through choose, which would add the selection tick to the firm
                  // knock.
                  firmKnock()
                  onChange(holdDay(day))
                }}
              />
            )
          })}
        </View>
      </View>

      <View style={styles.row}>
        <View style={styles.words}>
          <Text style={[type(13), {color: colors.secondaryText}]}>计划日期</Text>
          <Text style={[type(16, '600'), {color: colors.text}]}>{prettyDays(range.start, range.end)}</Text>
        </View>
        <StatusPill large label={`${dayCount} 天`} inks={[green[scheme], `${green.light}1F`]} />
      </View>
      <Button
        soft
        label={isChoosing ? '取消选择' : '选择连续排班日期'}
        accessibilityLabel={isChoosing ? '取消选择日期' : '选择连续排班日期'}
        icon={
          <SymbolView
            name={isChoosing ? 'xmark' : 'calendar.badge.plus'}
            size={20}
            tintColor={colors.primaryButtonSoftText}
          />
        }
        onPress={onceATap(() => choose(toggleChoosing(range)))}
        style={styles.choose}
      />
    </View>
  )
}

type DayCellProps = {
  day: string
  number: number
  /** Not of the month before or after. */
  isInside: boolean
  isPlanned: boolean
  range: PlanRange
  onPress: () => void
  /**
   * React Native does not call onPress once a long press has fired, so a hold does not also count
   * as a tap.
   */
  onHold: () => void
}

function DayCell({day, number, isInside, isPlanned, range, onPress, onHold}: DayCellProps) {
  const {colors, isDark} = useAppTheme()
  const {start, end, shown, isChoosing} = range
  // For 17 to 19, the 17th and 19th are filled circles and the 18th has only the band. A single
  // day is start and end at once, so its band is rounded on both sides.
  const isEnd = day === start || day === end
  // Comparing text works because year, month and day stand in this order with fixed widths.
  const isBetween = day >= start && day <= end
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${prettyDate(day)}${isPlanned ? '，有排班' : ''}`}
      {...chosen(day === shown)}
      delayLongPress={500}
      onPress={onPress}
      onLongPress={onHold}
      style={[
        styles.cell,
        isBetween && {backgroundColor: isDark ? '#214537' : '#E1F3EA'},
        day === start && styles.first,
        day === end && styles.last,
        isChoosing && styles.larger,
      ]}
    >
      <View
        style={[
          styles.circle,
          day === shown && {borderColor: green[isDark ? 'dark' : 'light']},
          isEnd && styles.filled,
        ]}
      >
        <CappedText
          largest={1.3}
          style={[
            type(16, isEnd || day === shown ? '700' : '400'),
            {color: isEnd ? '#FFFFFF' : isInside ? colors.text : colors.tertiaryText},
          ]}
        >
          {number}
        </CappedText>
        {isPlanned && (
          <View
            style={[styles.dot, {backgroundColor: isEnd ? '#FFFFFF' : green[isDark ? 'dark' : 'light']}]}
          />
        )}
      </View>
    </Pressable>
  )
}

/**
 * A radius of 24 is half the cell's height, so the band ends in half circles. The circle has a
 * border of 2 at all times, transparent at first, so that marking the shown day only colours it
 * and moves nothing.
 */
const styles = StyleSheet.create({
  card: {padding: 14, gap: 12, borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth},
  row: {flexDirection: 'row', alignItems: 'center', gap: 8},
  month: {flex: 1, textAlign: 'center', fontVariant: ['tabular-nums']},
  jump: {
    flex: 1,
    minWidth: 0,
    minHeight: 44,
    paddingVertical: 0,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: radii.control,
  },
  small: {minHeight: 44, paddingHorizontal: 14},
  growing: {flexGrow: 1},
  choosing: {backgroundColor: 'rgba(24, 123, 88, 0.06)', borderRadius: radii.control},
  week: {flexDirection: 'row', flexWrap: 'wrap'},
  // Not a whole seventh: phones round it up, and some would begin a new line before Sunday.
  weekday: {width: '14.28%', textAlign: 'center', paddingVertical: 4},
  cell: {width: '14.28%', height: 48, alignItems: 'center', justifyContent: 'center'},
  first: {borderTopLeftRadius: 24, borderBottomLeftRadius: 24},
  last: {borderTopRightRadius: 24, borderBottomRightRadius: 24},
  larger: {transform: [{scale: 1.02}]},
  circle: {
    width: 42,
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: 'transparent',
    borderRadius: 21,
  },
  filled: {backgroundColor: green.light, borderColor: green.light},
  dot: {position: 'absolute', bottom: 3, width: 5, height: 5, borderRadius: 2.5},
  words: {flex: 1, minWidth: 0, gap: 2},
  choose: {minHeight: 46},
})
