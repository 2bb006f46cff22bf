/*
 * Lets one add a machine or edit one picked by its position in the profile's list. The screen
 * decides which machine is meant, MachineSheet draws the fields, and useMachineForm holds the
 * input and runs saving, deleting and leaving. A save uploads the added media first, then stores
 * the machine with the resulting addresses. Every way out ends in the same close function, which
 * stops a running upload and discards the local media.
 */
import {useLocalSearchParams} from 'expo-router'
import {useRef, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {uploadChosen} from '@/api/media'
import {putMachine, removeMachine, useMyMachinery} from '@/api/queries/machinery'
import type {MachineItem} from '@/api/schema/machinery'
import {discardMedia, type Media} from '@/platform/camera/media'
import {Button} from '@/shell/controls/button'
import {Chip, Chips} from '@/shell/controls/chips'
import {Field} from '@/shell/controls/field'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState} from '@/shell/lists/list-state'
import {useGoBack} from '@/shell/pages/use-go-back'
import {type, useAppTheme} from '@/shell/theme'
import {askToGiveUp} from '@/shell/windows/ask-to-give-up'
import {showDialog, tellFailure} from '@/shell/windows/dialog'
import {Sheet} from '@/shell/windows/sheet'
import {describedMachine, machineForm} from './machine-form'
import {MachineMedia} from './machine-media'

const types = ['拖拉机', '收割机', '播种机', '旋耕机', '植保无人机', '其他']
/**
 * The first entry is also what machineForm falls back to, so a new machine starts with that chip
 * selected.
 */
const ownerships = ['自有', '家里', '合伙', '可调用']

/** Registers a machine, or changes one of those that stand in one's profile. */
export function MachineryRegisterScreen() {
  const {mode, index} = useLocalSearchParams<{mode?: string; index?: string}>()
  const goBack = useGoBack()
  const {query, machinery} = useMyMachinery()
  const [opened, setOpened] = useState<MachineItem>()
  // Adding needs no list, so this comes before the index is looked at. Without a usable index the
  // lookup below finds nothing, and the sheet with the list state is shown.
  if (mode === 'add') return <MachineSheet />
  // The list may change while it lies open.
  const found = machinery?.machineItems[Number(index)]
  // Setting state while rendering makes React render again at once, and the check for opened keeps
  // this from repeating. From then on the machine stays fixed: if index 1 was opened and another
  // machine moves to that place, the form still belongs to the first one.
  if (found && !opened) setOpened(found)
  if (opened) return <MachineSheet opened={opened} />
  return (
    <Sheet open entrance="none" title="编辑设备" onClose={goBack}>
      <ListState query={query} empty={{title: '没有找到这台设备'}} />
    </Sheet>
  )
}

/**
 * The year field keeps digits only and at most four of them, which is what the description pattern
 * can read back: 2024年5月 becomes 20245 and then 2024. The type is free text, and a tapped chip
 * replaces whatever stands there.
 */
function MachineSheet({opened}: {opened?: MachineItem}) {
  const {colors} = useAppTheme()
  const {form, change, added, add, save, remove, busy, leave} = useMachineForm(opened)
  return (
    <Sheet
      open
      entrance="none"
      draggable
      onClose={leave}
      title={opened ? form.name || opened.machineName || '编辑设备' : '新增设备'}
      contentContainerStyle={styles.content}
      footer={
        <View style={styles.row}>
          {opened && (
            <Button
              soft
              label="删除"
              color="#D92D20"
              icon={<SymbolView name="trash" size={19} tintColor="#D92D20" />}
              disabled={busy}
              onPress={remove}
              style={styles.third}
            />
          )}
          <Button
            label={busy ? '保存中…' : opened ? '保存修改' : '添加到农机档案'}
            disabled={busy}
            onPress={save}
            style={styles.rest}
          />
        </View>
      }
    >
      <Field
        label="设备名称/型号 *"
        placeholder="例如：东方红拖拉机 / 久保田收割机"
        value={form.name}
        change={(name) => change({name})}
      />
      <View style={styles.group}>
        <Field
          label="农机类型 *"
          placeholder="例如：履带式旋耕机、玉米收割机"
          value={form.type}
          change={(type) => change({type})}
        />
        <Text style={[type(14), {color: colors.secondaryText}]}>常见类型提示，点击可快速填入</Text>
        <View style={styles.types}>
          {types.map((type) => (
            <Chip key={type} label={type} onPress={() => change({type})} />
          ))}
        </View>
      </View>
      <View style={styles.group}>
        <Text style={[type(15, '600'), {color: colors.text}]}>设备来源</Text>
        <Chips
          label="设备来源"
          names={ownerships}
          selected={form.ownership}
          onSelect={(ownership) => change({ownership})}
        />
      </View>
      <Field
        label="车牌或备案号"
        placeholder="选填"
        autoCapitalize="characters"
        value={form.recordNumber}
        change={(recordNumber) => change({recordNumber})}
      />
      <Field
        label="购置年份"
        placeholder="例如：2024"
        keyboardType="number-pad"
        value={form.year}
        change={(text) => change({year: text.replace(/\D/g, '').slice(0, 4)})}
      />
      <MachineMedia kept={opened} added={added} onAdd={add} disabled={busy} />
      <Field
        multiline
        label="设备补充说明"
        placeholder="例如：常年接东沟村周边旋耕，提前一天联系"
        maxLength={1000}
        value={form.note}
        change={(note) => change({note})}
      />
    </Sheet>
  )
}

/** What was filled in of a machine, until it is saved, deleted or given up. */
function useMachineForm(opened?: MachineItem) {
  const goBack = useGoBack()
  // Taken once when the sheet opens, as the state that leave compares with. A later change of the
  // opened machine would not reach the form.
  const [before] = useState(() => machineForm(opened))
  const [form, setForm] = useState(before)
  const [added, setAdded] = useState<Media[]>([])
  /** What the profile may hold of this machine: an attempt whose answer was lost may have arrived. */
  const attempts = useRef(opened ? [opened] : [])
  // Belongs to the latest save. It is undefined until the first one starts, hence the optional
  // calls.
  const upload = useRef<AbortController>(undefined)

  // Runs after a save, after a removal and when the input is given up. The local files are needed
  // for an upload, so the upload is stopped before they are discarded.
  function close() {
    upload.current?.abort()
    for (const {uri} of added) discardMedia(uri)
    goBack()
  }

  // Matches addresses to media by position, so uploadChosen has to return one address per item in
  // the same order. With a photo, a film and a photo added, addresses 0 and 2 go to the images and
  // address 1 to the videos, each behind those already stored.
  async function addresses(signal: AbortSignal) {
    const urls = await uploadChosen(added, signal)
    const of = (kind: Media['type']) => urls.filter((_, at) => added[at]?.type === kind)
    return {
      imageUrls: [...(opened?.imageUrls ?? []), ...of('image')],
      videoUrls: [...(opened?.videoUrls ?? []), ...of('video')],
    }
  }

  const saving = useAction(
    (error) => {
      // Closing the sheet aborts the upload, and the error that follows from that is no news to
      // the one who closed it.
      if (!upload.current?.signal.aborted) tellFailure('保存失败', error)
    },
    async () => {
      // Each save gets a new controller, because an aborted signal cannot be used again.
      const {signal} = (upload.current = new AbortController())
      const machine = {...describedMachine(form), ...(await addresses(signal))}
      const formerly = attempts.current
      // Noted before the request goes out, so that it is remembered even when the answer never
      // comes. If A was opened and saving B failed, the next save calls putMachine with C and the
      // list B, A.
      attempts.current = [machine, ...formerly]
      await putMachine(machine, formerly)
      showDialog('已保存', `${machine.machineName}已更新到档案。`)
      // Each change builds a new form object, so comparing by identity shows whether anything was
      // typed while the save ran. If so, the sheet stays open.
      return form
    },
    // What was changed meanwhile is not saved yet.
    (saved) => saved === form && close(),
  )
  // Removal names every version that may be stored, the newest first, and not only the one that
  // was opened.
  const removing = useAction('删除失败', () => removeMachine(...attempts.current), close)

  return {
    form,
    // Works on the latest form, not on the one of this render, so changes that follow quickly do
    // not undo each other.
    change: (part: Partial<typeof form>) => setForm((form) => ({...form, ...part})),
    added,
    add: (media: Media[]) => setAdded((added) => [...added, ...media]),
    busy: saving.busy || removing.busy,
    // A name of nothing but spaces stops here, before anything is uploaded.
    save: () => (form.name.trim() ? void saving.run() : showDialog('请填写设备名称或型号')),
    remove() {
      // A machine that is being added has nothing stored to delete, and the sheet shows no delete
      // button for it.
      if (!opened) return
      showDialog('删除设备？', `“${opened.machineName || opened.machineType}”删除后无法恢复。`, [
        {text: '取消', style: 'cancel'},
        {text: '删除', style: 'destructive', onPress: () => void removing.run()},
      ])
    },
    leave() {
      // Comparing the text means that typing something and taking it back counts as unedited. It
      // works because spreading a change over the form keeps the order of its keys.
      const isEdited = added.length > 0 || JSON.stringify(form) !== JSON.stringify(before)
      // A removal under way cannot be left. An untouched form closes at once, but during a save
      // the question comes even without edits, because closing would abort the upload.
      if (removing.busy) return
      if (!isEdited && !saving.busy) return close()
      askToGiveUp(close)
    },
  }
}

const styles = StyleSheet.create({
  content: {gap: 20, paddingHorizontal: 24, paddingTop: 14, paddingBottom: 24},
  group: {gap: 10},
  row: {flexDirection: 'row', gap: 10},
  types: {flexDirection: 'row', flexWrap: 'wrap', gap: 10},
  third: {flex: 1},
  rest: {flex: 2},
})
