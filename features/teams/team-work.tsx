/*
 * Shows a form for one work record above the list of the team's earlier ones. The form's text
 * lives in local state and goes out through one save action, which sends the record, clears what
 * was sent and then marks the logs as changed. Unsaved text and a running save are reported to the
 * screen around it, which guards the way back. Failures go to tellTeamFailure, which also marks
 * the team and its machinery as changed.
 */
import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {changed} from '@/api/queries/changed'
import {teamLogsQuery} from '@/api/queries/teams'
import type {Team} from '@/api/schema/team'
import type {NewWorkLog, TeamWorkLog} from '@/api/schema/team-tools'
import {sendOnce} from '@/api/send-once'
import {saveTeamWorkLog} from '@/api/team-tools'
import {Button} from '@/shell/controls/button'
import {Field} from '@/shell/controls/field'
import {useAction} from '@/shell/controls/use-action'
import {ListState} from '@/shell/lists/list-state'
import {useFresh} from '@/shell/pages/use-fresh'
import {useToday} from '@/shell/pages/use-today'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import {type TellUnsaved, useUnsaved} from '@/shell/windows/use-unsaved'
import {tellTeamFailure} from './tell-team-failure'
import {ToolHeading} from './tool-heading'

type TeamWorkProps = {team: Team; tellUnsaved: TellUnsaved}

/** What a team has done day by day, and where more is written down. */
export function TeamWork({team: {id}, tellUnsaved}: TeamWorkProps) {
  const {colors} = useAppTheme()
  const logs = useQuery(teamLogsQuery(id))
  useFresh(['team-logs'])
  const today = useToday()
  // Stays undefined until the date is edited, so an untouched form follows today. Clearing the
  // field stores an empty string, which is not undefined, so today does not come back.
  const [date = today, setDate] = useState<string>()
  const [title, setTitle] = useState('')
  // Kept as text so that the field can be empty while typing. It becomes a number on saving: '50'
  // is sent as 50, a blank or unreadable entry as 0.
  const [progress, setProgress] = useState('50')
  const [note, setNote] = useState('')

  const save = useAction(tellTeamFailure('保存失败'), async (log: NewWorkLog) => {
    // A failed send throws here, so the clearing below is skipped and the text stays for another
    // try.
    await sendOnce(`work-log ${id}`, log, (log, key) => saveTeamWorkLog(id, log, key))
    // What was written meanwhile belongs to the next one.
    setTitle((now) => (now === title ? '' : now))
    // Compares with the note as it was when the save began: if 'A' was sent and the field now
    // holds 'AB', 'AB' stays.
    setNote((now) => (now === note ? '' : now))
    // Comes after the send, so that a new read of the logs can find the record.
    await changed('teamLog')
  })
  // A changed date or progress alone does not count as unsaved.
  useUnsaved(tellUnsaved, !!(title || note), save.busy)

  return (
    <>
      <ToolHeading title="作业记录" line="沉淀每日农活进度" />
      <View style={[styles.form, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
        <Field label="日期" placeholder="YYYY-MM-DD" value={date} change={setDate} />
        <Field label="标题" placeholder="例如：完成东河村旋耕" value={title} change={setTitle} />
        <Field
          label="完成度（0-100）"
          placeholder="50"
          keyboardType="number-pad"
          value={progress}
          change={setProgress}
        />
        <Field label="备注" placeholder="补充说明" maxLength={1000} value={note} change={setNote} />
        <Button
          label="保存作业记录"
          busy={save.busy}
          onPress={() =>
            void save.run({date, title: title || '今日作业记录', progress: Number(progress) || 0, note})
          }
        />
      </View>
      <View style={styles.logs}>
        <Text role="heading" style={[type(18, '700'), {color: colors.text}]}>
          作业记录
        </Text>
        <ListState query={logs} empty={{line: '还没有作业记录'}}>
          {(logs) => logs.map((log) => <LogCard key={log.id} log={log} />)}
        </ListState>
      </View>
    </>
  )
}

function LogCard({log: {title, date, note}}: {log: TeamWorkLog}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      <Text style={[type(17, '700'), {color: colors.text}]}>{title}</Text>
      <Text style={[type(14), {color: colors.secondaryText}]}>{date}</Text>
      {!!note && <Text style={[typography.body, {color: colors.text}]}>{note}</Text>}
    </View>
  )
}

const styles = StyleSheet.create({
  form: {padding: 16, gap: 16, borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth},
  logs: {gap: 10},
  card: {padding: 14, gap: 4, borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth},
})
