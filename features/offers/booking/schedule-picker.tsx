/*
 * Lets somebody choose a day in a month calendar and a part of that day. The month on show is
 * state of its own, while `day` and `part` belong to the parent, which hears of each choice
 * through `change`. Days are compared as texts like "2026-12-17", whose alphabetical order is also
 * their order in time. `now` sets the bound for the days, the parts and the way back to earlier
 * months.
 */
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {type DayPart, dayParts, isOver} from '@/api/schema/booking'
import {dateKey, monthDays} from '@/api/schema/values/calendar'
import {Chips} from '@/shell/controls/chips'
import {chosen} from '@/shell/controls/chosen'
import {IconButton} from '@/shell/controls/icon-button'
import {selectionHaptic} from '@/shell/controls/selection-haptic'
import {ChevronRight, NavArrowLeft} from '@/shell/icons/glyphs'
import {CappedText} from '@/shell/looks/capped-text'
import {useOwnLine} from '@/shell/looks/use-large-type'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'

/**
 * Monday comes first. The cells below wrap in the same seven columns, so the list from `monthDays`
 * has to begin at a Monday for the dates to stand under their names.
 */
const weekdays = ['一', '二', '三', '四', '五', '六', '日']

type SchedulePickerProps = {
  /** As "2026-12-17T19:13"; what lies before it can't be chosen. */
  now: string
  /** Empty until one is chosen. */
  day: string
  /**
   * A part that is over by `now` is drawn as not chosen, but nothing here clears it: the parent
   * still holds the value.
   */
  part?: DayPart
  /**
   * Carries only the field that was touched, so the parent has to merge it into what it holds;
   * replacing the whole would lose the other one.
   */
  change: (choice: {day?: string; part?: DayPart}) => void
  disabled: boolean
}

/** The day on which somebody would like to be served, in the calendar of a month, and the part of that day. */
export function SchedulePicker({now, day, part, change, disabled}: SchedulePickerProps) {
  const {colors} = useAppTheme()
  const ownLine = useOwnLine()
  const today = now.slice(0, 10)
  // Opens at the month of the chosen day if that lies ahead, otherwise at today's; an empty `day`
  // sorts before any date and so gives today. Noon without a zone is read as local time, which
  // keeps the date clear of clock changes around midnight. The initializer runs once, so a later
  // change of `day` doesn't turn the calendar.
  const [month, setMonth] = useState(() => new Date(`${day > today ? day : today}T12:00`))
  // `<=` also holds when `now` moves on while the picker is open: with December on show and
  // January begun, "2026-12" <= "2027-01" keeps the way back closed.
  const isThisMonth = dateKey(month).slice(0, 7) <= today.slice(0, 7)
  // Goes to the 1st, since a kept day could overflow: a month on from 31 January would be 31
  // February, which `Date` moves into March. Months past either end roll the year, so December
  // plus one is January of the next.
  const turn = (months: number) => setMonth(new Date(month.getFullYear(), month.getMonth() + months, 1, 12))

  function choose(choice: {day?: string; part?: DayPart}) {
    selectionHaptic()
    change(choice)
  }

  return (
    <View style={styles.block}>
      <View style={[styles.head, ownLine?.row]}>
        <Text role="heading" style={[type(17, '600'), styles.heading, ownLine?.alone, {color: colors.text}]}>
          期望日期
        </Text>
        <IconButton
          label="上个月"
          disabled={disabled || isThisMonth}
          onPress={() => turn(-1)}
          style={isThisMonth && styles.faint}
        >
          <NavArrowLeft size={20} color={colors.text} />
        </IconButton>
        <Text style={[type(16, '600'), styles.month, {color: colors.text}]}>
          {month.getFullYear()}年{month.getMonth() + 1}月
        </Text>
        <IconButton label="下个月" disabled={disabled} onPress={() => turn(1)}>
          <ChevronRight size={20} color={colors.text} />
        </IconButton>
      </View>
      <View style={styles.week}>
        {weekdays.map((name) => (
          <Text key={name} style={[type(13), styles.weekday, {color: colors.secondaryText}]}>
            {name}
          </Text>
        ))}
      </View>
      <View style={styles.week}>
        {monthDays(month).map((date, index) => {
          // A place without a date has no key. It counts as past, which disables it, so `choose`
          // never reports a missing day from there. Today is not less than itself and stays open.
          const key = date && dateKey(date)
          const isPast = !key || key < today
          // A missing key is not equal to the empty `day`, so the blank places don't light up
          // before a choice is made.
          const isChosen = key === day
          return (
            <Pressable
              key={index}
              accessibilityRole="button"
              accessibilityLabel={key ?? '空日期'}
              {...chosen(isChosen)}
              disabled={disabled || isPast}
              onPress={() => choose({day: key})}
              style={({pressed}) => [styles.cell, pressed && underFinger]}
            >
              <View style={[styles.day, isChosen && {backgroundColor: colors.text}]}>
                <CappedText
                  largest={1.3}
                  style={[
                    type(16, isChosen || key === today ? '700' : '400'),
                    styles.number,
                    {color: isChosen ? colors.background : isPast ? colors.tertiaryText : colors.text},
                    isPast && styles.faint,
                  ]}
                >
                  {date?.getDate()}
                </CappedText>
              </View>
            </Pressable>
          )
        })}
      </View>
      <Chips
        outlined
        layout="even"
        names={dayParts}
        selected={part && isOver(day, part, now) ? undefined : part}
        onSelect={(name) => choose({part: name})}
        isDisabled={(name) => isOver(day, name, now)}
        disabled={disabled}
        style={styles.parts}
        chipStyle={styles.part}
      />
      <Text style={[type(14), {color: colors.secondaryText}]}>以上为期望时间，具体安排需服务方确认。</Text>
    </View>
  )
}

/**
 * Seven times 14.28% is 99.96%, which leaves a little room for that rounding.
 */
const styles = StyleSheet.create({
  block: {gap: 8},
  head: {flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end'},
  heading: {flex: 1},
  month: {minWidth: 92, textAlign: 'center', fontVariant: ['tabular-nums']},
  week: {flexDirection: 'row', flexWrap: 'wrap'},
  // Not a whole seventh: phones round it up, and some would begin a new line before Sunday.
  weekday: {width: '14.28%', textAlign: 'center'},
  cell: {width: '14.28%', height: 46, alignItems: 'center', justifyContent: 'center'},
  day: {width: 40, height: 40, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
  number: {fontVariant: ['tabular-nums']},
  faint: {opacity: 0.4},
  parts: {marginTop: 4},
  part: {minHeight: 48},
})
