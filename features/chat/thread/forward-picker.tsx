/*
 * Lets somebody choose the conversations that messages go to, and whether several go one by one or
 * as one. The outer component only decides whether the sheet is open, by whether there is a first
 * message. The inner one holds the search, the mode and the chosen ids, and hands the last two
 * over when the button is pressed. Nothing is sent here, and the sheet stays open until the owner
 * passes an empty list or acts on the close callback.
 */
import {useState} from 'react'
import {FlatList, Pressable, StyleSheet, Text, View} from 'react-native'
import type {ChatMessage} from '@/api/schema/message'
import {isOpenConversation} from '@/features/messages/store/forwarding'
import {useMessages} from '@/features/messages/store/messages-store'
import {useIsKeyboardOpen} from '@/platform/screen/keyboard'
import {Button} from '@/shell/controls/button'
import {SearchField} from '@/shell/controls/search-field'
import {CornerUpRight} from '@/shell/icons/glyphs'
import {TickRow} from '@/shell/lists/tick-row'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'
import {Sheet} from '@/shell/windows/sheet'
import {messageSummary} from './message-summary'

export type ForwardMode = 'individual' | 'merged'
/**
 * Pairs of value and label, in the order of the radio buttons. `as const` keeps the values
 * literal, so that they fit `ForwardMode` when one is set.
 */
const modes = [
  ['individual', '逐条转发'],
  ['merged', '合并转发'],
] as const

type ForwardPickerProps = {
  /** In the order of the chat. Nothing is forwarded while there are none. */
  messages: ChatMessage[]
  /** Several can go as one. */
  canMerge: boolean
  onClose: () => void
  /**
   * Gets the ids in the order in which they were ticked, with at least one among them, since the
   * button is disabled without any.
   */
  onForward: (targetIds: string[], mode: ForwardMode) => void
}

/** Asks where messages should go. */
export function ForwardPicker({messages, ...choice}: ForwardPickerProps) {
  // Only the first message is previewed, however many there are. It also decides whether `Targets`
  // is mounted: once the list is empty the inner component goes, so the next opening begins with
  // no search, no ticks and the mode 'individual'.
  const [first] = messages
  return (
    <Sheet
      open={first !== undefined}
      onClose={choice.onClose}
      title="转发给"
      entrance="fade"
      shade="rgba(0,0,0,0.36)"
      style={styles.sheet}
    >
      {first && <Targets message={first} {...choice} />}
    </Sheet>
  )
}

type TargetsProps = Omit<ForwardPickerProps, 'messages'> & {message: ChatMessage}

/**
 * Filters the conversations on each render and keeps the ticks apart from that filter. A
 * conversation ticked before a search therefore stays chosen, and is counted and sent to, even
 * while the search hides it.
 */
function Targets({message, canMerge, onForward}: TargetsProps) {
  const {colors} = useAppTheme()
  const [search, setSearch] = useState('')
  // Only the radio buttons change this, and they are shown only with `canMerge`. A single message
  // that cannot merge thus goes out as 'individual'.
  const [mode, setMode] = useState<ForwardMode>('individual')
  const [targetIds, setTargetIds] = useState<string[]>([])
  const conversations = useMessages((state) => state.conversations)
  // Spaces count as typed, and an empty search matches everything, because each string includes
  // the empty one.
  const words = search.toLowerCase()
  // Title and person are joined by a space before the comparison, so a search may match either or
  // run from the end of one into the start of the other. Conversations that are not open for
  // forwarding drop out whatever is typed.
  const found = conversations.filter(
    (conversation) =>
      isOpenConversation(conversation) &&
      `${conversation.title} ${conversation.person}`.toLowerCase().includes(words),
  )
  // Builds a new array each time, as React would ignore a changed one with the same identity. With
  // a and b ticked, pressing a leaves [b], and pressing it again gives [b, a].
  const toggle = (id: string) =>
    setTargetIds(targetIds.includes(id) ? targetIds.filter((known) => known !== id) : [...targetIds, id])
  // Empty without a choice. With two ticked, the button reads "发送 (2)", or "合并发送 (2)" when they go
  // as one.
  const count = targetIds.length ? ` (${targetIds.length})` : ''
  // Above the keyboard the room is for what is found.
  const isSearching = useIsKeyboardOpen()
  return (
    <View style={styles.content}>
      {!isSearching && (
        <Text
          numberOfLines={3}
          style={[
            type(14),
            styles.preview,
            {color: colors.secondaryText, borderBottomColor: colors.separator},
          ]}
        >
          {messageSummary(message)}
        </Text>
      )}
      {canMerge && !isSearching && (
        <View accessibilityRole="radiogroup" style={styles.modes}>
          {modes.map(([value, label]) => (
            <Mode key={value} label={label} isChosen={mode === value} onPress={() => setMode(value)} />
          ))}
        </View>
      )}
      <SearchField text={search} onType={setSearch} label="搜索会话" />
      <FlatList
        data={found}
        extraData={targetIds}
        keyExtractor={({id}) => id}
        keyboardShouldPersistTaps="handled"
        style={styles.targets}
        renderItem={({item}) => (
          <TickRow
            name={item.title}
            avatarUrl={item.avatarUrl}
            isChosen={targetIds.includes(item.id)}
            onPress={() => toggle(item.id)}
          />
        )}
        ListEmptyComponent={
          <Text style={[type(14), styles.nothing, {color: colors.secondaryText}]}>没有可转发的会话</Text>
        }
      />
      <Button
        label={(mode === 'merged' ? '合并发送' : '发送') + count}
        icon={<CornerUpRight size={18} color={colors.primaryButtonText} />}
        disabled={!targetIds.length}
        onPress={() => onForward(targetIds, mode)}
      />
    </View>
  )
}

/**
 * Keeps no choice of its own: the parent compares its mode with each value, so one button at a
 * time is marked.
 */
function Mode({label, isChosen, onPress}: {label: string; isChosen: boolean; onPress: () => void}) {
  const {colors} = useAppTheme()
  return (
    <Pressable
      accessibilityRole="radio"
      aria-checked={isChosen}
      onPress={onPress}
      style={({pressed}) => [styles.mode, pressed && underFinger]}
    >
      <View style={[styles.radio, {borderColor: isChosen ? colors.tint : colors.tertiaryText}]}>
        {isChosen && <View style={[styles.dot, {backgroundColor: colors.tint}]} />}
      </View>
      <Text style={[type(15, '500'), {color: colors.text}]}>{label}</Text>
    </Pressable>
  )
}

/**
 * The content and the list in it may both shrink, so on a low screen it is the list that gives way
 * and scrolls, up to 280 high at most.
 */
const styles = StyleSheet.create({
  sheet: {maxHeight: '100%'},
  content: {flexShrink: 1, gap: 14, paddingHorizontal: 20, paddingTop: 4},
  preview: {paddingBottom: 12, borderBottomWidth: StyleSheet.hairlineWidth},
  modes: {flexDirection: 'row', gap: 20},
  mode: {minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8},
  radio: {
    width: 20,
    height: 20,
    borderRadius: 10,
    borderWidth: 1.5,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: {width: 10, height: 10, borderRadius: 5},
  targets: {flexShrink: 1, flexGrow: 0, maxHeight: 280},
  nothing: {textAlign: 'center', paddingVertical: 32},
})
