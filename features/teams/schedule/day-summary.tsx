/*
 * Sums up one team's day in four rows: attendance, schedules, work logs and machines. The last
 * three are counted from the lists in the props, which the caller must already have narrowed to
 * the day, since nothing here filters them by it. Attendance comes from two polled queries, one
 * for the day and one for today that only stands in when its date matches. The first row also
 * folds and unfolds the list of members who have checked in.
 */
import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {teamCheckinsQuery, teamTodayQuery} from '@/api/queries/teams'
import type {TeamCheckinDay} from '@/api/schema/team'
import type {TeamMachineryAssignment, TeamSchedule, TeamWorkLog} from '@/api/schema/team-tools'
import {dateAndTime} from '@/api/schema/values/times'
import {useTeamPoll} from '@/features/teams/use-team-poll'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {Section} from '@/shell/lists/rows'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {pressed as underFinger, radii, semanticColors, type, useAppTheme} from '@/shell/theme'

type DaySummaryProps = {
  teamId: string
  /**
   * Compared as plain text with the date of today's figures, so both need the same form.
   */
  day: string
  /** What the team has written down for the day. */
  schedules: TeamSchedule[]
  logs: TeamWorkLog[]
  assignments: TeamMachineryAssignment[]
}

/** Who was at work on a day, what was planned and done, and with which machines. */
export function DaySummary({teamId, day, schedules, logs, assignments}: DaySummaryProps) {
  const [isOpen, setIsOpen] = useState(true)
  const refetchInterval = useTeamPoll()
  const {data: checkins} = useQuery({...teamCheckinsQuery(teamId, day), refetchInterval})
  const {data: today} = useQuery({...teamTodayQuery(teamId), refetchInterval})
  // Until the day's own figures are there, today's serve instead, but only for the same date;
  // another day says that there is no data.
  const counted = checkins ?? (today?.date === day ? today : undefined)
  // Counts a person once, however many schedules name them: [a, b] and [b, c] make 3.
  const people = new Set(schedules.flatMap(({memberIds}) => memberIds)).size
  // The mean, such as (50 + 75) / 2 = 62.5, shown as 63%. Without logs it is 0 / 0, NaN, which
  // does not show because the row tests logs.length first.
  const progress = logs.reduce((sum, {progress}) => sum + progress, 0) / logs.length
  return (
    <>
      <Section>
        <SummaryRow
          icon="checkmark.circle.fill"
          title="到岗"
          color={semanticColors.contract}
          value={counted ? `${counted.checkedInCount}/${counted.memberCount} 人已打卡` : '暂无逐日打卡数据'}
          isOpen={isOpen}
          onPress={onceATap(() => setIsOpen(!isOpen))}
        />
        <SummaryRow
          icon="calendar.badge.clock"
          title="排班"
          color={semanticColors.task}
          value={schedules.length ? `${schedules.length} 项安排 · ${people} 人` : '暂无安排'}
        />
        <SummaryRow
          icon="doc.text.fill"
          title="作业"
          color={semanticColors.completed}
          value={logs.length ? `${logs.length} 条记录 · 平均 ${Math.round(progress)}%` : '暂无作业记录'}
        />
        <SummaryRow
          icon="gearshape.2.fill"
          title="农机"
          color={semanticColors.content}
          value={assignments.length ? `${assignments.length} 台已安排` : '暂无农机安排'}
        />
      </Section>
      {isOpen && checkins && checkins.members.length > 0 && <CheckedIn members={checkins.members} />}
    </>
  )
}

type SummaryRowProps = {
  icon: string
  title: string
  value: string
  color: (typeof semanticColors)['task']
  /**
   * Matters only together with onPress; assistive technology gets it as the expanded state.
   */
  isOpen?: boolean
  onPress?: () => void
}

function SummaryRow({icon, title, value, color, isOpen, onPress}: SummaryRowProps) {
  const {colors, scheme, isDark} = useAppTheme()
  // Shared by both forms of the row. The value can be selected only in a row that cannot be
  // pressed, so that selecting text and pressing do not compete.
  const content = (
    <>
      <View style={[styles.tile, {backgroundColor: isDark ? color.darkSoft : color.lightSoft}]}>
        <SymbolView name={icon} size={20} tintColor={color[scheme]} />
      </View>
      <Text style={[type(17), {color: colors.text}]}>{title}</Text>
      <Text
        selectable={!onPress}
        numberOfLines={2}
        style={[type(15), styles.value, {color: colors.secondaryText}]}
      >
        {value}
      </Text>
    </>
  )
  if (!onPress) return <View style={styles.row}>{content}</View>
  return (
    <Pressable
      accessibilityRole="button"
      aria-expanded={isOpen}
      onPress={onPress}
      style={({pressed}) => [styles.row, pressed && underFinger]}
    >
      {content}
      <SymbolView name="chevron.right" size={16} tintColor={colors.tertiaryText} />
    </Pressable>
  )
}

const MOST_SHOWN = 8

/**
 * A time is cut to the last five characters of dateAndTime, so it relies on that text ending in
 * the time. A member without checkedInAt gets 已打卡 instead.
 */
function CheckedIn({members}: {members: TeamCheckinDay['members']}) {
  const {colors} = useAppTheme()
  // Eleven members leave 3 more to mention; with eight or fewer this is zero or negative and the
  // line is left out.
  const others = members.length - MOST_SHOWN
  return (
    <View style={[styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      <View style={styles.head}>
        <Text style={[type(16, '600'), styles.heading, {color: colors.text}]}>已打卡成员</Text>
        <Text style={[type(13), {color: colors.tertiaryText}]}>点击“到岗”收起</Text>
      </View>
      {members.slice(0, MOST_SHOWN).map(({id, nickname, checkedInAt}) => (
        <View key={id} style={styles.member}>
          <UserAvatar label={nickname} size={32} />
          <Text numberOfLines={1} style={[type(16), styles.title, {color: colors.text}]}>
            {nickname}
          </Text>
          <Text style={[type(15), styles.time, {color: colors.secondaryText}]}>
            {checkedInAt ? dateAndTime(checkedInAt).slice(-5) : '已打卡'}
          </Text>
        </View>
      ))}
      {others > 0 && (
        <Text style={[type(14), {color: colors.secondaryText}]}>还有 {others} 位成员已打卡</Text>
      )}
    </View>
  )
}

/**
 * Digits of equal width keep the members' times in line below each other.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 14,
    paddingVertical: 8,
  },
  tile: {width: 36, height: 36, alignItems: 'center', justifyContent: 'center', borderRadius: radii.badge},
  value: {flex: 1, textAlign: 'right'},
  card: {padding: 14, gap: 10, borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth},
  head: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8},
  heading: {flexGrow: 1},
  title: {flex: 1, minWidth: 0},
  member: {flexDirection: 'row', alignItems: 'center', gap: 10},
  time: {fontVariant: ['tabular-nums']},
})
