/*
 * Edits a draft of an offer's category names inside the full-screen frame and hands it to `onSave`
 * in one go. Moving, deleting, adding and undoing each pass a list to `change`, so nothing leaves
 * the component before the button in the footer is pressed. That button calls `run` when the draft
 * differs from the starting list and merely closes otherwise. The featured category is drawn apart
 * from the draft, so it can be neither moved nor deleted here.
 */
import {useRef, useState} from 'react'
import {StyleSheet, Text, TextInput, View} from 'react-native'
import {MAX_SERVICE_CATEGORIES, FEATURED_CATEGORY, newCategoryError} from '@/api/schema/service-category'
import {failureText} from '@/api/wire/failure-text'
import {Button} from '@/shell/controls/button'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {useAction} from '@/shell/controls/use-action'
import {ArrowUp, Trash} from '@/shell/icons/glyphs'
import {ErrorLine} from '@/shell/lists/error-line'
import {radii, type, useAppTheme} from '@/shell/theme'
import {AbilityFullScreenEditor} from './ability-full-screen-editor'
import {CategoryIcon, useEditorColors} from './editor-look'

type AbilityCategoryManagerProps = {
  categories: string[]
  /** Also gets the list that the editing began with. */
  onSave: (categories: string[], expected: string[]) => Promise<void>
  close: () => void
}

/** Adds, sorts and deletes the categories of an offer. All of it is saved at once. */
export function AbilityCategoryManager({categories, onSave, close}: AbilityCategoryManagerProps) {
  const {colors} = useAppTheme()
  const {accent, panel} = useEditorColors()
  // Fixed when the editor mounts, since `useState` ignores later values of `categories`. The draft
  // is compared with it, undoing returns to it and `onSave` gets it as the second argument, so a
  // refetch in the meantime can't shift the base of the edits.
  const [expected] = useState(categories)
  const [names, setNames] = useState(categories)
  // Undefined means that the panel for a new name is closed, while an empty string is an open
  // panel with nothing typed yet. Checks must therefore compare with undefined and not test for
  // truth. The footer's button is disabled while the panel is open, so a typed name can't be left
  // out of a save unnoticed.
  const [newName, setNewName] = useState<string>()
  const [nameError, setNameError] = useState<string>()
  const [saveError, setSaveError] = useState<string>()
  const input = useRef<TextInput>(null)
  const {busy, run} = useAction(
    (error) => setSaveError(failureText(error, '保存失败，请重试')),
    async () => {
      setSaveError(undefined)
      await onSave(names, expected)
      // Reached only once `onSave` has resolved. A rejected save leaves the editor mounted, with
      // the draft as it was for another try.
      close()
    },
  )
  // Compares names, not places: A, B edited to B gives A, and adding A again empties this list
  // although the order is now B, A. The row for undoing is shown only while there is something in
  // it.
  const removed = expected.filter((name) => !names.includes(name))
  // Order counts, so a mere swap is a change too: A, B and B, A join to different strings.
  const hasChanged = names.join('\n') !== expected.join('\n')
  // Counts the draft without the fixed featured row, so a deletion makes room at once, before
  // anything is saved.
  const isFull = names.length >= MAX_SERVICE_CATEGORIES

  // Clears the message of a failed save along with the edit, because it spoke of the former draft.
  function change(next: string[]) {
    setNames(next)
    setSaveError(undefined)
  }
  // Both indexes must lie within `names`, which the non-null assertions below take for granted.
  // The buttons keep to this by being disabled at the first and the last row.
  function swap(index: number, other: number) {
    // Both values are read from `names`, so neither is overwritten before it is used: indexes 2
    // and 1 turn A, B, C into A, C, B. The semicolon that starts the next statement is needed, or
    // its bracket would be read as an index into this array.
    const next = [...names]
    ;[next[index], next[other]] = [names[other]!, names[index]!]
    change(next)
  }
  function closePanel() {
    setNewName(undefined)
    setNameError(undefined)
  }
  function add() {
    // The keyboard's submit key leads here as well as the button, so the disabled button alone
    // wouldn't keep the draft from changing during a save.
    if (busy) return
    const error = newCategoryError(newName ?? '', names)
    if (error) return setNameError(error)
    // Stored without outer spaces. Names must stay unique in the draft, as they serve as row keys
    // and a deletion filters out each entry of that name.
    change([...names, (newName ?? '').trim()])
    closePanel()
  }

  return (
    <AbilityFullScreenEditor
      modal
      keyboardFocusSpacing={100}
      title="管理分类"
      subtitle="新增、排序和删除，点击完成后统一保存。"
      icon={<CategoryIcon />}
      busy={busy}
      close={close}
      footer={
        <>
          {!!saveError && <ErrorLine>{saveError}</ErrorLine>}
          <Button
            label="完成"
            fill={accent}
            color="#FFFFFF"
            busy={busy}
            disabled={newName !== undefined}
            onPress={() => (hasChanged ? run() : close())}
          />
        </>
      }
    >
      <View style={[styles.panel, {backgroundColor: panel}]}>
        <View style={styles.row}>
          <Text style={[styles.name, {color: colors.text}]}>{FEATURED_CATEGORY}</Text>
          <Text style={[type(14), styles.note, {color: colors.secondaryText}]}>固定在第一位</Text>
        </View>
        {names.map((name, index) => (
          <View key={name} style={[styles.row, styles.further, {borderTopColor: colors.separator}]}>
            <Text style={[styles.name, {color: colors.text}]}>{name}</Text>
            <MoveButton
              label={`上移${name}`}
              disabled={busy || index === 0}
              onPress={() => swap(index, index - 1)}
            />
            <MoveButton
              down
              label={`下移${name}`}
              disabled={busy || index === names.length - 1}
              onPress={() => swap(index, index + 1)}
            />
            <IconButton
              label={`删除分类${name}`}
              disabled={busy}
              onPress={onceATap(() => change(names.filter((other) => other !== name)))}
            >
              <Trash size={20} color={colors.destructive} />
            </IconButton>
          </View>
        ))}
      </View>
      {newName === undefined ? (
        <Button
          soft
          label={isFull ? `已达 ${MAX_SERVICE_CATEGORIES} 个分类上限` : '＋ 新增分类'}
          disabled={busy || isFull}
          onPress={() => setNewName('')}
        />
      ) : (
        <View style={[styles.panel, styles.adding, {backgroundColor: panel}]}>
          <TextInput
            ref={input}
            autoFocus
            accessibilityLabel="新增分类名称"
            placeholder="输入分类名称"
            placeholderTextColor={colors.tertiaryText}
            maxLength={16}
            editable={!busy}
            returnKeyType="done"
            blurOnSubmit={false}
            value={newName}
            onChangeText={(text) => {
              // An error belongs to the text it was found in, so typing removes it until the next
              // attempt to add.
              setNewName(text)
              setNameError(undefined)
            }}
            onSubmitEditing={add}
            style={[styles.input, {color: colors.text, borderColor: colors.separator}]}
          />
          {!!nameError && <ErrorLine>{nameError}</ErrorLine>}
          <View style={styles.buttons}>
            <Button soft label="取消" onPress={closePanel} style={styles.half} />
            <Button
              label="添加"
              fill={accent}
              color="#FFFFFF"
              disabled={busy || !newName.trim()}
              onPress={add}
              style={styles.half}
            />
          </View>
        </View>
      )}
      {removed.length > 0 && (
        <View style={styles.removed}>
          <Text style={[type(15), {color: colors.secondaryText}]}>待删除：{removed.join('、')}</Text>
          <Text
            role="button"
            onPress={() => !busy && change(expected)}
            style={[type(16, '600'), styles.undo, {color: accent}]}
          >
            撤销全部修改
          </Text>
        </View>
      )}
    </AbilityFullScreenEditor>
  )
}

type MoveButtonProps = {label: string; down?: boolean; disabled: boolean; onPress: () => void}

/**
 * Uses the one upward arrow for both directions and turns it by 180 degrees for `down`. A disabled
 * button is also faded to a quarter of its opacity.
 */
function MoveButton({label, down = false, disabled, onPress}: MoveButtonProps) {
  const {colors} = useAppTheme()
  return (
    <IconButton
      label={label}
      disabled={disabled}
      onPress={onPress}
      style={[down && styles.down, disabled && styles.faint]}
    >
      <ArrowUp size={20} color={colors.text} />
    </IconButton>
  )
}

const styles = StyleSheet.create({
  panel: {borderRadius: radii.card, overflow: 'hidden'},
  row: {flexDirection: 'row', alignItems: 'center', minHeight: 56, paddingLeft: 16, paddingRight: 6},
  further: {borderTopWidth: StyleSheet.hairlineWidth},
  name: {...type(17, '600'), flex: 1},
  note: {marginRight: 10},
  down: {transform: [{rotate: '180deg'}]},
  faint: {opacity: 0.25},
  adding: {padding: 16, gap: 12},
  input: {minHeight: 48, borderWidth: 1, borderRadius: radii.control, paddingHorizontal: 14, fontSize: 17},
  buttons: {flexDirection: 'row', gap: 10},
  half: {flex: 1},
  removed: {gap: 4},
  undo: {paddingVertical: 10, alignSelf: 'flex-start'},
})
