/*
 * Supplies the rows that show a post's options and the sheet in which one is changed. The kind
 * alone drives the sheet: it opens it and picks title, words and behaviour, with checkboxes for
 * topics and plain buttons for visibility. Nothing chosen is kept here; each tap goes out with its
 * kind, and the topics come back through selectedTopics.
 */
import {Pressable, StyleSheet, Text} from 'react-native'
import {Button} from '@/shell/controls/button'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'
import {Sheet} from '@/shell/windows/sheet'

type OptionRowProps = {icon: string; label: string; value: string; onPress: () => void}

/** One row of the options of a post. */
export function OptionRow({icon, label, value, onPress}: OptionRowProps) {
  const {colors} = useAppTheme()
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({pressed}) => [styles.row, pressed && underFinger]}
    >
      <SymbolView name={icon} size={20} tintColor={colors.text} />
      <Text style={[type(16, '500'), {color: colors.text}]}>{label}</Text>
      <Text numberOfLines={1} style={[type(15), styles.value, {color: colors.secondaryText}]}>
        {value}
      </Text>
      <SymbolView name="chevron.right" size={16} tintColor={colors.tertiaryText} />
    </Pressable>
  )
}

/**
 * Each word is at once the text shown, the React key and the value given to onSelect, so rewording
 * one changes what the owner receives. Every tap on a topic is passed on, which leaves the limit
 * named in the title to the owner.
 */
const pickers = {
  topic: {
    title: '选择话题（最多 3 个）',
    choices: ['晚霞', '治愈', '随手拍', '昔阳生活', '身边新鲜事', '美食探店'],
  },
  visibility: {title: '谁可以看', choices: ['公开', '仅好友可见', '仅自己可见']},
}
/**
 * Taken from the keys above, so a new picker extends the type too.
 */
export type OptionKind = keyof typeof pickers

type OptionPickerProps = {
  /** What is chosen. Without it the sheet is closed. */
  kind?: OptionKind
  /**
   * Read only while the kind is 'topic'.
   */
  selectedTopics: string[]
  onClose: () => void
  onSelect: (kind: OptionKind, choice: string) => void
}

/** A few words to choose from. The owner decides what a choice does, and closes the sheet. */
export function OptionPicker({kind, selectedTopics, onClose, onSelect}: OptionPickerProps) {
  const {colors} = useAppTheme()
  // A closed sheet has no kind but still needs a title, so it borrows that of the topics; its
  // choices are not drawn then.
  const {title, choices} = pickers[kind ?? 'topic']
  // Several topics can be ticked in one go, so that sheet gets a button to finish. It stays false
  // while the sheet is closed.
  const isMany = kind === 'topic'
  return (
    <Sheet
      open={kind !== undefined}
      title={title}
      onClose={onClose}
      contentContainerStyle={styles.choices}
      footer={isMany && <Button label="完成" onPress={onClose} />}
    >
      {kind &&
        choices.map((choice) => {
          // With ['晚霞'] selected, 晚霞 is checked and 治愈 is not. For visibility this is false
          // throughout.
          const isSelected = isMany && selectedTopics.includes(choice)
          return (
            <Pressable
              key={choice}
              {...(isMany ? {role: 'checkbox', 'aria-checked': isSelected} : {role: 'button'})}
              onPress={onceATap(() => onSelect(kind, choice))}
              style={({pressed}) => [
                styles.choice,
                {borderBottomColor: colors.separator},
                pressed && underFinger,
              ]}
            >
              <Text style={[type(17), {color: colors.text}]}>{choice}</Text>
              {isSelected && <SymbolView name="checkmark" size={20} tintColor={colors.tint} />}
            </Pressable>
          )
        })}
    </Sheet>
  )
}

const styles = StyleSheet.create({
  row: {minHeight: 58, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16},
  value: {flex: 1, textAlign: 'right'},
  choices: {paddingHorizontal: 20, paddingBottom: 12},
  choice: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
})
