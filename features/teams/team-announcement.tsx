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
  const [text, setText] = useState('')

  function edit() {
    setText(announcement)
    setIsOpen(true)
  }
  function close() {
    // What is on its way can't be given up any more.
    if (publish.busy || text === announcement) return setIsOpen(false)
    askFirst({title: '放弃修改？', message: '公告还没有发布。', yes: '放弃'}, () => setIsOpen(false))
  }
  const publish = useAction(
    (error) => {
      setIsOpen(true)
      tellTeamFailure('操作失败')(error)
    },
    async (sent: string) => {
      const written = sent.trim()
      await orSeenInTeam(id, saveTeamAnnouncement(id, written), (team) => team?.announcement === written)
      void changed('team')
    },
    (_, sent) => text === sent && setIsOpen(false),
  )

  const invitation = isOwner ? '点击发布今天的集合时间、作业地点或注意事项' : '负责人暂未发布今日安排'
  return (
    <>
      <Pressable
        accessibilityRole={isOwner ? 'button' : undefined}
        disabled={!isOwner}
        onPress={edit}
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
        onSubmit={() => void publish.run(text)}
        note={`${text.length}/${MAX_LENGTH}`}
      >
        <Field
          multiline
          counted={false}
          label="公告内容"
          placeholder="例如：明早 6:30 在东河村口集合，带好防晒和水。"
          maxLength={MAX_LENGTH}
          value={text}
          change={setText}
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
