/*
 * Shows how many of a team's members have checked in today and lets the person check in. The query
 * supplies the counts, but they are used only if they belong to the current day; otherwise the
 * card falls back to zeros and a line of status. A check-in hands its answer to the same query, so
 * the card has a single source for what it shows.
 */
import {useQuery} from '@tanstack/react-query'
import {StyleSheet, Text, View} from 'react-native'
import {keep} from '@/api/queries/changed'
import {teamTodayQuery} from '@/api/queries/teams'
import {shanghaiDay} from '@/api/schema/values/times'
import {checkInTeamToday, fetchTeamCollaboration} from '@/api/teams'
import {orFound} from '@/api/wire/or-found'
import {Button} from '@/shell/controls/button'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {useOwnLine} from '@/shell/looks/use-large-type'
import {useToday} from '@/shell/pages/use-today'
import {radii, semanticColors, type, useAppTheme} from '@/shell/theme'
import {tellTeamFailure} from './tell-team-failure'
import {useTeamPoll} from './use-team-poll'

/** Who is at work today, and where one says so oneself. */
export function TeamToday({teamId}: {teamId: string}) {
  const {colors, scheme} = useAppTheme()
  const ownLine = useOwnLine()
  const query = teamTodayQuery(teamId)
  const day = useToday()
  // Used as the polling interval while the data at hand is today's.
  const poll = useTeamPoll()
  /** A server may count its days elsewhere: what it tells today is today's. */
  const isOfToday = (date: string, readAt: number) => date === day || shanghaiDay(readAt) === day
  // Without data there is no polling. After midnight, yesterday's date and reading time both fail
  // the test, so it asks every 2 seconds. A reading made on the new day passes by its time, even
  // if the server still names the old date, and the usual pace returns.
  const {data, dataUpdatedAt, isError, isFetching} = useQuery({
    ...query,
    // Who leaves the page open over night begins the next day with nobody there.
    refetchInterval: ({state: {data, dataUpdatedAt}}) =>
      !!data && (isOfToday(data.date, dataUpdatedAt) ? poll : 2000),
  })
  // Yesterday's counts are dropped at once, without waiting for the next answer, which also makes
  // the button available again.
  const today = data && isOfToday(data.date, dataUpdatedAt) ? data : undefined
  // The action passes a way to read the team's state and the checkedIn test along with the
  // request. The inner today is the answer to be kept, not the one drawn.
  const checkIn = useAction(tellTeamFailure('打卡失败'), async () => {
    const read = () => fetchTeamCollaboration(teamId)
    const today = await orFound(checkInTeamToday(teamId), read, ({checkedIn}) => checkedIn)
    await keep(query, today, 'teamCheckin')
  })
  const {checkedIn = false, checkedInCount = 0, memberCount = 0} = today ?? {}
  // 3 of 8 gives 37.5 and rounds to 38. The divisor of at least 1 keeps 0 of 0 from becoming NaN,
  // and the cap holds the bar at 100 should more check-ins than members be counted.
  const percent = Math.min(100, Math.round((checkedInCount / Math.max(1, memberCount)) * 100))
  // A failure is told only once no request is running, so a retry reads as loading.
  const state = today
    ? `${checkedInCount}/${memberCount} 人已打卡`
    : isError && !isFetching
      ? '暂时无法获取到岗情况'
      : '正在获取到岗情况'
  return (
    <View style={[styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      <View style={[styles.row, ownLine?.row]}>
        <SymbolView name="checkmark.circle.fill" size={26} tintColor={semanticColors.contract[scheme]} />
        <View style={[styles.words, ownLine?.rest]}>
          <Text style={[type(17, '600'), {color: colors.text}]}>今日到岗</Text>
          <Text style={[type(14), {color: colors.secondaryText}]}>{state}</Text>
        </View>
        <Button
          soft={checkedIn}
          label={checkedIn ? '已到岗' : '到岗打卡'}
          fill={checkedIn ? undefined : semanticColors.contract.light}
          color={checkedIn ? colors.secondaryText : '#FFFFFF'}
          busy={checkIn.busy && !checkedIn}
          disabled={checkedIn}
          onPress={() => void checkIn.run()}
          style={[styles.button, ownLine?.alone, checkedIn && styles.legible]}
        />
      </View>
      <View
        role="progressbar"
        aria-label="今日到岗"
        aria-valuenow={percent}
        aria-valuemin={0}
        aria-valuemax={100}
        style={[styles.track, {backgroundColor: colors.separator}]}
      >
        <View style={[styles.bar, {width: `${percent}%`}]} />
      </View>
    </View>
  )
}

/**
 * The track's hidden overflow keeps the bar within its rounded ends.
 */
const styles = StyleSheet.create({
  card: {padding: 14, gap: 14, borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth},
  row: {flexDirection: 'row', alignItems: 'center', gap: 12},
  words: {flex: 1, minWidth: 0, gap: 2},
  button: {minHeight: 46, minWidth: 104, paddingHorizontal: 14},
  // It says something, though it does nothing any more.
  legible: {opacity: 1},
  track: {height: 8, borderRadius: radii.round, overflow: 'hidden'},
  bar: {height: '100%', borderRadius: radii.round, backgroundColor: semanticColors.contract.light},
})
