/*
 * Collects the fields of a new team and creates it, inside the shared FormDialog. The text lives
 * in this component's state and not in the dialog, so closing the dialog doesn't clear it while
 * the component stays mounted. On success the form is emptied and closed, unless the person has
 * gone on writing in the meantime; that is told by comparing objects, not their contents.
 */
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {changed} from '@/api/queries/changed'
import type {NewTeam} from '@/api/schema/team'
import {sendOnce} from '@/api/send-once'
import {createTeam} from '@/api/teams'
import {Field} from '@/shell/controls/field'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {FormDialog} from './form-dialog'

/**
 * Compared by identity after sending, so a reset has to put in this very object and not a copy.
 */
const empty = {name: '', serviceArea: '', description: '', isPublic: true}

const visibilities = [
  {isPublic: true, label: '公开', icon: 'globe'},
  {isPublic: false, label: '私密', icon: 'lock.fill'},
]

/** What was written stays until the team exists. */
export function CreateTeamDialog({open, onClose}: {open: boolean; onClose: () => void}) {
  const {colors} = useAppTheme()
  const [team, setTeam] = useState(empty)
  // Makes a new object for each edit, which is how an edit during sending is noticed.
  const change = (changes: Partial<typeof empty>) => setTeam((team) => ({...team, ...changes}))

  const create = useAction(
    '操作失败',
    async (sent: NewTeam) => {
      const {name, description, serviceArea, isPublic} = sent
      // The trimmed values go into a copy, because the sent object itself is needed for the
      // comparison below.
      const written = {
        name: name.trim(),
        description: description.trim(),
        serviceArea: serviceArea.trim(),
        isPublic,
      }
      await sendOnce('new-team', written, createTeam)
      void changed('team')
      // If a letter was typed while the request ran, now is another object and the newer text
      // stays. The check on closing follows the same rule and leaves the dialog open.
      setTeam((now) => (now === sent ? empty : now))
    },
    // It may have been drawn empty by now.
    (_, sent) => open && [empty, sent].includes(team) && onClose(),
  )
  // A name of spaces alone trims to nothing and brings up the dialog instead of a request.
  const submit = () => (team.name.trim() ? void create.run(team) : showDialog('请输入团队名称'))

  return (
    <FormDialog
      open={open}
      title="组建团队"
      onClose={onClose}
      submitLabel="创建团队"
      busy={create.busy}
      onSubmit={submit}
    >
      <Field
        label="团队名称"
        placeholder="例如：东河农机服务队"
        value={team.name}
        change={(name) => change({name})}
        maxLength={60}
      />
      <Field
        label="服务范围"
        placeholder="例如：东河镇及周边 20 公里"
        value={team.serviceArea}
        change={(serviceArea) => change({serviceArea})}
        maxLength={200}
      />
      <Field
        label="团队介绍"
        placeholder="介绍团队擅长的服务"
        value={team.description}
        change={(description) => change({description})}
        maxLength={1000}
      />
      <View style={styles.visibility}>
        <Text style={[type(15, '600'), {color: colors.text}]}>团队可见性</Text>
        <View role="radiogroup" aria-label="团队可见性" style={styles.options}>
          {visibilities.map(({isPublic, label, icon}) => {
            // The chosen option swaps its colours: it is filled with the text colour, so its icon
            // and label take the background colour.
            const isChosen = isPublic === team.isPublic
            const ink = isChosen ? colors.background : colors.text
            return (
              <Pressable
                key={icon}
                role="radio"
                aria-checked={isChosen}
                onPress={() => change({isPublic})}
                style={({pressed}) => [
                  styles.option,
                  {backgroundColor: isChosen ? colors.text : colors.primaryButtonSoft},
                  pressed && underFinger,
                ]}
              >
                <SymbolView name={icon} size={18} tintColor={ink} />
                <Text style={[type(16, '600'), {color: ink}]}>{label}</Text>
              </Pressable>
            )
          })}
        </View>
        <Text style={[type(14), {color: colors.secondaryText}]}>
          {team.isPublic ? '其他用户可见，可通过团队号加入' : '仅团队成员可见，只能通过邀请加入'}
        </Text>
      </View>
    </FormDialog>
  )
}

/**
 * Both options have flex 1 and share the row equally, whatever the length of their labels.
 */
const styles = StyleSheet.create({
  visibility: {gap: 8},
  options: {flexDirection: 'row', gap: 10},
  option: {
    flex: 1,
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: radii.control,
  },
})
