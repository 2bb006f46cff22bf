/*
 * One button serves two steps: while no team matches the typed code it searches, and once one does
 * it joins. The search stores its answer together with the code it was asked for, and the team
 * counts as found only while that same code stands in the field. Editing a digit therefore hides
 * the team and turns the button back into a search. While either step is busy the field is locked.
 */
import {useState} from 'react'
import {Keyboard, StyleSheet, Text, View} from 'react-native'
import {changed} from '@/api/queries/changed'
import {orSeenInTeam} from '@/api/queries/teams'
import type {TeamSearchResult} from '@/api/schema/team'
import {joinTeam, searchTeam} from '@/api/teams'
import {Field} from '@/shell/controls/field'
import {useAction} from '@/shell/controls/use-action'
import {radii, type, useAppTheme} from '@/shell/theme'
import {showDialog, tellFailure} from '@/shell/windows/dialog'
import {FormDialog} from './form-dialog'
import {peopleAndPlace, TeamTile} from './team-tile'

const CODE_LENGTH = 10

/** Finds a team by its code, shows whose it is, and only then joins it. */
export function JoinTeamDialog({open, onClose}: {open: boolean; onClose: () => void}) {
  const {colors} = useAppTheme()
  const [code, setCode] = useState('')
  const [answer, setAnswer] = useState<{code: string; team: TeamSearchResult}>()
  const found = answer?.code === code ? answer.team : undefined

  // Strips before it cuts, so a pasted "12 345-67890" becomes 1234567890 and keeps its last
  // digits.
  const write = (text: string) => setCode(text.replace(/\D/g, '').slice(0, CODE_LENGTH))
  // Emptying the code also drops the found team: an answer is stored under ten digits, which ''
  // never equals.
  function close() {
    write('')
    onClose()
  }

  const search = useAction(
    (error) => tellFailure('未找到团队', error, '请检查团队号后重试'),
    async () => {
      // Beside it a small phone has no room for the team's name.
      Keyboard.dismiss()
      setAnswer({code, team: await searchTeam(code)})
    },
  )
  // The last callback closes the dialog only while it is open and the team in view is the very
  // object it is handed.
  const join = useAction(
    '操作失败',
    async ({id, name}: TeamSearchResult) => {
      await orSeenInTeam(id, joinTeam(id), (team) => !!team)
      void changed('team')
      showDialog('加入成功', `你已加入${name}`)
    },
    (_, joined) => open && found === joined && close(),
  )

  // A found team goes first. Without one, nine digits only bring up the hint and no request is
  // sent.
  function submit() {
    if (found) void join.run(found)
    else if (code.length === CODE_LENGTH) void search.run()
    else showDialog('请输入 10 位数字团队号')
  }

  const submitLabel = !found ? '搜索团队' : found.isMember ? '已在团队中' : '确认加入'
  return (
    <FormDialog
      open={open}
      title="加入团队"
      onClose={close}
      submitLabel={submitLabel}
      busy={search.busy || join.busy}
      disabled={found?.isMember}
      onSubmit={submit}
    >
      {/* No limit of its own: letters and gaps of what is pasted would use it up. */}
      <Field
        label="团队号"
        placeholder="输入 10 位数字团队号"
        keyboardType="number-pad"
        value={code}
        change={write}
        editable={!search.busy && !join.busy}
      />
      {found && (
        <View style={[styles.found, {borderColor: colors.separator}]}>
          <TeamTile />
          <View style={styles.words}>
            <Text style={[type(17, '700'), {color: colors.text}]}>{found.name}</Text>
            <Text style={[type(14), {color: colors.secondaryText}]}>
              {peopleAndPlace(found.memberCount, found.serviceArea)}
            </Text>
          </View>
        </View>
      )}
    </FormDialog>
  )
}

const styles = StyleSheet.create({
  found: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderWidth: 1,
    borderRadius: radii.control,
  },
  words: {flex: 1, gap: 2},
})
