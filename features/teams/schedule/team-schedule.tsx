/*
 * Shows one team's plans around a chosen range of days. The calendar sets the range: its start and
 * end give the days the form plans for, while its shown day picks the records that the summary and
 * the cards display. Schedules, logs and assignments come from three separate queries, and the
 * summary waits until each of them has data.
 */
import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {teamAssignmentsQuery, teamLogsQuery, teamSchedulesQuery} from '@/api/queries/teams'
import type {Team} from '@/api/schema/team'
import {daysFrom} from '@/api/schema/values/calendar'
import {ToolHeading} from '@/features/teams/tool-heading'
import {ListState} from '@/shell/lists/list-state'
import {useFresh} from '@/shell/pages/use-fresh'
import {useToday} from '@/shell/pages/use-today'
import {type, useAppTheme} from '@/shell/theme'
import type {TellUnsaved} from '@/shell/windows/use-unsaved'
import {DaySummary} from './day-summary'
import {oneDay, type PlanRange} from './plan-range'
import {prettyDate} from './pretty-date'
import {ScheduleCalendar} from './schedule-calendar'
import {ScheduleCard} from './schedule-card'
import {ScheduleForm} from './schedule-form'

type TeamScheduleProps = {team: Team; tellUnsaved: TellUnsaved}

/** What a team plans, by the calendar. */
export function TeamSchedule({team, tellUnsaved}: TeamScheduleProps) {
  const {id, members} = team
  const today = useToday()
  // The state stays undefined until the calendar reports a range, so the default is worked out at
  // each render and follows whatever useToday returns. Passing oneDay(today) to useState instead
  // would pin the first day.
  const [range = oneDay(today), setRange] = useState<PlanRange>()
  const schedules = useQuery(teamSchedulesQuery(id))
  const logs = useQuery(teamLogsQuery(id))
  const assignments = useQuery(teamAssignmentsQuery(id))
  useFresh(['team-schedules', 'team-logs', 'team-assignments', 'team-checkins', 'team-collaboration'])

  const days = daysFrom(range.start, range.end)
  // The default parameter turns a query that has no data yet into an empty list, so callers can
  // pass its data unchecked.
  const ofDay = <Item extends {date: string}>(items: Item[] = []) =>
    items.filter(({date}) => date === range.shown)
  // Feeds both the summary and the cards. The cards stand outside ListState, so they appear even
  // while logs or assignments are missing.
  const planned = ofDay(schedules.data)
  // What could not be read must not look like a day without any.
  const missing = [schedules, logs, assignments].filter(({data}) => data === undefined)
  // Poses the three queries as one for ListState, speaking only for those without data. A failed
  // refresh of logs that were read before neither hides the summary nor reports an error, and
  // refetch asks again only for what is missing.
  const records = {
    data: missing.length ? undefined : true,
    isError: missing.some(({isError}) => isError),
    isFetching: missing.some(({isFetching}) => isFetching),
    error: missing.find(({error}) => error)?.error,
    refetch: () => missing.forEach(({refetch}) => void refetch()),
  }
  return (
    <>
      <ToolHeading title="排班计划" line="按日期统筹人员与作业" />
      <ScheduleCalendar
        range={range}
        dayCount={days.length}
        onChange={setRange}
        planned={new Set(schedules.data?.map(({date}) => date))}
      />
      <View style={styles.group}>
        <Heading title={prettyDate(range.shown)} line="当天汇总" />
        <ListState query={records}>
          {() => (
            <DaySummary
              teamId={id}
              day={range.shown}
              schedules={planned}
              logs={ofDay(logs.data)}
              assignments={ofDay(assignments.data)}
            />
          )}
        </ListState>
        {planned.map((schedule) => (
          <ScheduleCard key={schedule.id} schedule={schedule} members={members} />
        ))}
      </View>
      <View style={styles.group}>
        <Heading title="新建连续排班" line={`${days.length} 天`} />
        <ScheduleForm team={team} days={days} tellUnsaved={tellUnsaved} />
      </View>
    </>
  )
}

function Heading({title, line}: {title: string; line: string}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.heading}>
      <Text role="heading" style={[type(18, '700'), styles.title, {color: colors.text}]}>
        {title}
      </Text>
      <Text style={[type(14), {color: colors.secondaryText}]}>{line}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  group: {gap: 12},
  heading: {flexDirection: 'row', alignItems: 'center', gap: 8},
  title: {flex: 1},
})
