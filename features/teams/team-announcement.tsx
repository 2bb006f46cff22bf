/*
 * Shows a team's announcement on a card and lets the owner rewrite it in a dialog. What is typed
 * lives in a draft laid over the published text, and it goes once the team carries the same words.
 * Closing the dialog asks before dropping the draft, unless it is just being published. These
 * steps compare strings exactly, so they rely on the draft being the very text that was sent.
 */
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {changed} from '@/api/queries/changed'
import {orSeenInTeam} from '@/api/queries/teams'
import type {Team} from '@/api/schema/team'
import {saveTeamAnnouncement} from '@/api/teams'
import {Field} from '@/shell/controls/field'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {radii, semanticColors, type, typography, useAppTheme} from '@/shell/theme'
import {askFirst} from '@/shell/windows/ask-first'
import {FormDialog} from './form-dialog'
import {tellTeamFailure} from './tell-team-failure'

const MAX_LENGTH = 500

/** What the owner tells everybody in the team. */
export function TeamAnnouncement({team: {id, isOwner, announcement}}: {team: Team}) {
  const {colors, scheme} = useAppTheme()
  const [isOpen, setIsOpen] = useState(false)
  /** What was written, until the team reads it or it is given up. */
  const [draft, setDraft] = useState<string>()
  // Setting state while rendering makes React render this component again at once. The next pass
  // finds the draft undefined, so it doesn't repeat.
  if (draft === announcement) setDraft(undefined)
  // An emptied field is a draft of '', which ?? keeps; || would bring the published text back
  // under the owner's hands.
  const text = draft ?? announcement

  function giveUp() {
    setDraft(undefined)
    setIsOpen(false)
  }
  function close() {
    // What is on its way can't be given up any more.
    if (draft === undefined || draft === publish.row) return setIsOpen(false)
    askFirst({title: '放弃修改？', message: '公告还没有发布。', yes: '放弃'}, giveUp)
  }
  // The last callback closes the dialog only if it still holds what was sent, so words typed while
  // publishing stay in view.
  const publish = useAction(
    tellTeamFailure('操作失败'),
    async (sent: string) => {
      await orSeenInTeam(id, saveTeamAnnouncement(id, sent), (team) => team?.announcement === sent)
      void changed('team')
    },
    (_, sent) => text === sent && setIsOpen(false),
  )

  // The trimmed text goes back into the draft so that it equals what is sent. If ' 6:30 ' stayed
  // there while '6:30' was on its way, close would still ask and success would leave the dialog
  // open.
  function submit() {
    const written = text.trim()
    setDraft(written)
    void publish.run(written)
  }

  // Also takes the place of an announcement published empty, since '' is falsy in the card.
  const invitation = isOwner ? '点击发布今天的集合时间、作业地点或注意事项' : '负责人暂未发布今日安排'
  return (
    <>
      <Pressable
        accessibilityRole={isOwner ? 'button' : undefined}
        disabled={!isOwner}
        onPress={() => setIsOpen(true)}
        style={({pressed}) => [
          styles.card,
          {backgroundColor: colors.surface, borderColor: colors.separator},
          pressed && styles.pressed,
        ]}
      >
        <View style={styles.head}>
          <SymbolView name="megaphone.fill" size={22} tintColor={semanticColors.completed[scheme]} />
          <Text style={[type(17, '600'), styles.title, {color: colors.text}]}>团队公告</Text>
          {isOwner && <Text style={[type(15, '600'), {color: colors.tint}]}>编辑</Text>}
        </View>
        <Text style={[typography.bodyLarge, {color: announcement ? colors.text : colors.secondaryText}]}>
          {announcement || invitation}
        </Text>
      </Pressable>
      <FormDialog
        open={isOpen}
        title="发布团队公告"
        onClose={close}
        submitLabel="发布公告"
        busy={publish.busy}
        onSubmit={submit}
        note={`${text.length}/${MAX_LENGTH}`}
      >
        <Field
          multiline
          counted={false}
          label="公告内容"
          placeholder="例如：明早 6:30 在东河村口集合，带好防晒和水。"
          maxLength={MAX_LENGTH}
          value={text}
          change={setDraft}
        />
      </FormDialog>
    </>
  )
}

const styles = StyleSheet.create({
  card: {padding: 14, gap: 8, borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth},
  pressed: {opacity: 0.72},
  head: {flexDirection: 'row', alignItems: 'center', gap: 10},
  title: {flex: 1},
})
