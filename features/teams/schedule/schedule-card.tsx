/*
 * Shows one schedule with its people and note, and lets somebody delete it. The bin button only
 * opens a dialog; the deletion runs when that is confirmed, and remove.busy fades and blocks the
 * button until it is over.
 */
import {StyleSheet, Text, View} from 'react-native'
import {changed} from '@/api/queries/changed'
import type {TeamMember} from '@/api/schema/team'
import type {TeamSchedule} from '@/api/schema/team-tools'
import {deleteTeamSchedule} from '@/api/team-tools'
import {tellTeamFailure} from '@/features/teams/tell-team-failure'
import {IconButton} from '@/shell/controls/icon-button'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {StatusPill} from '@/shell/looks/status-pill'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {prettyDate} from './pretty-date'

/** One thing that is planned for a day, and who does it. */
export function ScheduleCard({schedule, members}: {schedule: TeamSchedule; members: TeamMember[]}) {
  const {id, teamId, date, title, memberIds, note} = schedule
  const {colors} = useAppTheme()
  const remove = useAction(tellTeamFailure('删除失败'), async () => {
    await deleteTeamSchedule(teamId, id)
    // Comes after the deletion, so that whatever reloads no longer finds the schedule. If the
    // deletion throws, this is not reached.
    await changed('teamSchedule')
  })
  // The dialog names the day, since the card itself does not show its date.
  const confirm = () =>
    showDialog('删除这条排班？', `${prettyDate(date)} 的安排将被删除。`, [
      {text: '取消', style: 'cancel'},
      {text: '删除', style: 'destructive', onPress: () => void remove.run()},
    ])
  // Somebody who is no longer among members shows as 未知成员 rather than vanishing from the list. An
  // empty memberIds joins to an empty string, and the line then says 暂未指定成员.
  const nameOf = (id: string) => members.find((member) => member.id === id)?.nickname ?? '未知成员'
  return (
    <View style={[styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      <View style={styles.head}>
        <Text style={[type(17, '700'), styles.title, {color: colors.text}]}>{title}</Text>
        <StatusPill label="已排班" />
        <IconButton
          label="删除排班"
          aria-busy={remove.busy}
          disabled={remove.busy}
          onPress={confirm}
          style={remove.busy && styles.busy}
        >
          <SymbolView name="trash" size={20} tintColor={colors.destructive} />
        </IconButton>
      </View>
      <Text style={[type(15), {color: colors.secondaryText}]}>
        {memberIds.map(nameOf).join('、') || '暂未指定成员'}
      </Text>
      {!!note && <Text style={[typography.body, {color: colors.text}]}>{note}</Text>}
    </View>
  )
}

const styles = StyleSheet.create({
  card: {
    paddingLeft: 14,
    paddingRight: 6,
    paddingTop: 4,
    paddingBottom: 14,
    gap: 2,
    borderRadius: radii.card,
    borderWidth: StyleSheet.hairlineWidth,
  },
  head: {flexDirection: 'row', alignItems: 'center', gap: 8},
  title: {flex: 1, minWidth: 0},
  busy: {opacity: 0.4},
})
