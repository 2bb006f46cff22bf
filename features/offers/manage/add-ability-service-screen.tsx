/*
 * A form that creates a service with a title, duration, amount and any number of categories for
 * the offer in the route. The offer is queried only for its category names, which feed the chips
 * and are checked against the selection. Saving sends the trimmed values, waits for `changed` and
 * then goes back. Leaving with typed text asks first, and during a save the back handler does
 * nothing.
 */
import {useQuery} from '@tanstack/react-query'
import {useLocalSearchParams} from 'expo-router'
import {useState} from 'react'
import {Pressable, StyleSheet, Text, TextInput, type TextInputProps, View} from 'react-native'
import {createAbilityService} from '@/api/abilities'
import {abilityQuery} from '@/api/queries/abilities'
import {changed} from '@/api/queries/changed'
import {sendOnce} from '@/api/send-once'
import {AbilityFullScreenEditor} from '@/features/offers/services/ability-full-screen-editor'
import {useEditorColors} from '@/features/offers/services/editor-look'
import {useBackToClose} from '@/platform/screen/back'
import {Button} from '@/shell/controls/button'
import {Chips} from '@/shell/controls/chips'
import {typedNumber} from '@/shell/controls/typed-number'
import {useAction} from '@/shell/controls/use-action'
import {Plus} from '@/shell/icons/glyphs'
import {ErrorLine} from '@/shell/lists/error-line'
import {useGoBack} from '@/shell/pages/use-go-back'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {askToGiveUp} from '@/shell/windows/ask-to-give-up'
import {tellFailure} from '@/shell/windows/dialog'

/**
 * A label for the chip only. It is not put into `selected`: an empty selection is what stands for
 * it, and an empty list is what gets sent.
 */
const NO_CATEGORY = '未分类'

/** Adds a priced service to an offer. */
export function AddAbilityServiceScreen() {
  const {id, category} = useLocalSearchParams<{id: string; category?: string}>()
  const {colors} = useAppTheme()
  const {accent, panel} = useEditorColors()
  const goBack = useGoBack()
  const [title, setTitle] = useState('')
  const [duration, setDuration] = useState('')
  const [amount, setAmount] = useState('')
  // A category in the route is selected from the start, before it is known whether the offer still
  // has it.
  const [selected, setSelected] = useState(category ? [category] : [])
  const ability = useQuery(abilityQuery(id))
  const categories = ability.data?.publication.serviceCategories ?? []
  // Also true for a preselected category while the list is loading, since `categories` is empty
  // then; this holds back saving until the name is confirmed. With nothing selected, `some` gives
  // false, so an uncategorized service can be saved even if the categories fail to load.
  const isSelectionGone = selected.some((name) => !categories.includes(name))

  // The first function handles a failure, the second does the work. The form stays filled in after
  // a failure, because only the last step of the work leaves the screen.
  const save = useAction(
    (error) => {
      tellFailure('新增失败', error)
      // The categories may have been changed on another phone.
      void ability.refetch()
    },
    async () => {
      const service = {
        title: title.trim(),
        duration: duration.trim(),
        amount: amount.trim(),
        categories: selected,
      }
      // The offer's id is part of the name, so services for different offers are not sent under
      // the same one. The inner `service` is the one that `sendOnce` passes on, together with the
      // key for the request.
      await sendOnce(`service ${id}`, service, (service, key) => createAbilityService(id, service, key))
      // Awaited before going back, so the screen stays until this has finished.
      await changed('ability')
      goBack()
    },
  )
  // One field with more than spaces is enough. Categories do not count, so changing only those
  // lets the screen close without a question.
  const isEdited = [title, duration, amount].some((text) => text.trim())
  const leave = () => (isEdited ? askToGiveUp(goBack) : goBack())
  // Active while there is something to lose or a save is running. During the save the handler
  // stops at `save.busy`, so `leave` is not reached.
  useBackToClose(isEdited || save.busy, () => save.busy || leave())
  // Unlike `isEdited`, this needs all three fields: a title alone makes the form edited but not
  // complete.
  const isComplete = [title, duration, amount].every((text) => text.trim())
  // Builds a new array and keeps the order of tapping. With A and B selected, tapping A leaves B;
  // tapping A again gives B, A.
  const toggle = (name: string) =>
    setSelected(selected.includes(name) ? selected.filter((other) => other !== name) : [...selected, name])

  // The 未分类 chip empties the selection, including a name that no longer has a chip. The amount is
  // stored as `typedNumber` returns it, not as typed. The retry line needs both an error and no
  // data, so a failed refetch leaves the categories already loaded in use.
  return (
    <AbilityFullScreenEditor
      title="新增服务"
      subtitle="填写服务信息，可选择多个分类。"
      icon={
        <View style={[styles.icon, {backgroundColor: accent}]}>
          <Plus size={20} color="#FFFFFF" strokeWidth={2.5} />
        </View>
      }
      busy={save.busy}
      close={leave}
      footer={
        <Button
          label={save.busy ? '保存中…' : '保存服务'}
          fill={accent}
          color="#FFFFFF"
          busy={save.busy}
          disabled={!isComplete || isSelectionGone}
          onPress={() => void save.run()}
        />
      }
    >
      <TextInput
        accessibilityLabel="服务名称输入框"
        placeholder="服务名称"
        placeholderTextColor={colors.tertiaryText}
        value={title}
        onChangeText={setTitle}
        maxLength={100}
        editable={!save.busy}
        style={[styles.panel, styles.name, {color: colors.text, backgroundColor: panel}]}
      />
      <View style={[styles.panel, {backgroundColor: panel}]}>
        <Field
          label="服务时长"
          placeholder="例如：约 2 小时"
          value={duration}
          onChangeText={setDuration}
          editable={!save.busy}
        />
        <View style={[styles.divider, {backgroundColor: colors.separator}]} />
        <Field
          label="服务金额"
          placeholder="例如：300"
          value={amount}
          onChangeText={(text) => setAmount(typedNumber(text))}
          keyboardType="decimal-pad"
          editable={!save.busy}
        />
      </View>
      <Text style={[type(15), {color: colors.secondaryText}]}>服务分类（可多选）</Text>
      <Chips
        names={[NO_CATEGORY, ...categories]}
        accessibilityLabelOf={(name) => `分类：${name}`}
        selected={selected.length ? selected : [NO_CATEGORY]}
        onSelect={(name) => (name === NO_CATEGORY ? setSelected([]) : toggle(name))}
        disabled={save.busy}
        fill={accent}
        color="#FFFFFF"
        chipStyle={{backgroundColor: colors.elevated}}
      />
      {ability.isPending && <Text style={[type(15), {color: colors.secondaryText}]}>正在加载分类…</Text>}
      {ability.isError && !ability.data && (
        <Pressable
          accessibilityRole="button"
          onPress={() => void ability.refetch()}
          style={({pressed}) => pressed && underFinger}
        >
          <Text style={[type(16), styles.retry, {color: colors.destructiveText}]}>
            分类加载失败，点击重试
          </Text>
        </Pressable>
      )}
      {ability.data && !categories.length && (
        <Text style={[type(15), {color: colors.secondaryText}]}>暂无自定义分类，可先保存为未分类。</Text>
      )}
      {isSelectionGone && !ability.isPending && <ErrorLine>所选分类已不可用，请重新选择。</ErrorLine>}
    </AbilityFullScreenEditor>
  )
}

/**
 * The caller's props come after the label and placeholder color and can replace them. `style`
 * comes last, so a style passed in has no effect.
 */
function Field({label, ...input}: TextInputProps & {label: string}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.field}>
      <Text style={[type(17), {color: colors.text}]}>{label}</Text>
      <TextInput
        accessibilityLabel={`${label}输入框`}
        placeholderTextColor={colors.tertiaryText}
        {...input}
        style={[styles.input, {color: colors.text}]}
      />
    </View>
  )
}

/**
 * The divider's left margin equals the padding of a field, so the line starts under the labels.
 */
const styles = StyleSheet.create({
  icon: {width: 32, height: 32, borderRadius: 9, alignItems: 'center', justifyContent: 'center'},
  panel: {borderRadius: radii.card},
  name: {minHeight: 64, paddingHorizontal: 16, fontSize: 22, fontWeight: '600'},
  divider: {height: StyleSheet.hairlineWidth, marginLeft: 16},
  field: {flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56, paddingHorizontal: 16},
  input: {flex: 1, minWidth: 0, minHeight: 54, fontSize: 17, textAlign: 'right'},
  retry: {paddingVertical: 10},
})
