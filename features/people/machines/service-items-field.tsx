/*
 * Shows a list of kinds of work as chips with a box for typing further ones, and holds no state of
 * its own. What is on screen is `before` with `edited` laid over it, and a press or keystroke goes
 * out through `onChange` as a partial change, which the owner has to merge into the `edited` it
 * passes back. `itemsWith` joins the list with text still in the box; the add button uses it, and
 * it is exported for use outside the field.
 */
import {StyleSheet, TextInput, View} from 'react-native'
import {Chip, Chips} from '@/shell/controls/chips'
import {IconButton} from '@/shell/controls/icon-button'
import {onceATap} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {radii, useAppTheme} from '@/shell/theme'

/**
 * Matched by exact text: an item that equals none of these is shown as a removable chip under the
 * box.
 */
const usual = ['旋耕', '开沟', '收割', '打草', '运输', '打药']

/**
 * Missing `items` means untouched, so `before` counts; an empty array means that all were taken
 * away.
 */
export type EditedItems = {
  items?: string[]
  /** What was typed and not added to them yet. */
  typed?: string
}

/** The kinds of work as they are saved: whoever typed one means it, added or not. */
export function itemsWith({items, typed = ''}: EditedItems, before: string[]) {
  // These marks part the kinds from each other where they are kept.
  const added = typed.split(/[、,，]/).map((item) => item.trim())
  // With ['收割'] kept and '犁地，收割、' typed, the pieces are 犁地, 收割 and an empty one. The filter drops
  // the empty one and the Set the repeated one, which leaves ['收割', '犁地'], old ones first.
  return [...new Set([...(items ?? before), ...added.filter(Boolean)])]
}

type ServiceItemsFieldProps = {
  before: string[]
  edited: EditedItems
  /** Tells only what has changed. */
  onChange: (edited: EditedItems) => void
  placeholder: string
  addLabel: string
  maxLength: number
}

/** The kinds of work that somebody takes on: the usual ones, and their own. */
export function ServiceItemsField(props: ServiceItemsFieldProps) {
  const {before, edited, onChange, placeholder, addLabel, maxLength} = props
  const {items = before, typed = ''} = edited
  const {colors} = useAppTheme()
  // Sends the whole new list, built on `before` at the first change, and leaves `typed` out so
  // that a half-written word stays.
  const toggle = (item: string) =>
    onChange({items: items.includes(item) ? items.filter((other) => other !== item) : [...items, item]})
  // `typed` is named although undefined: left out, a merge would keep the old text in the box.
  const add = () => onChange({items: itemsWith(edited, before), typed: undefined})
  return (
    <View style={styles.field}>
      <Chips outlined label="可接活类型" names={usual} selected={items} onSelect={toggle} />
      <View style={[styles.row, {borderColor: colors.separator, backgroundColor: colors.elevated}]}>
        <TextInput
          accessibilityLabel={placeholder}
          placeholder={placeholder}
          placeholderTextColor={colors.tertiaryText}
          value={typed}
          onChangeText={(text) => onChange({typed: text || undefined})}
          maxLength={maxLength}
          returnKeyType="done"
          blurOnSubmit={false}
          onSubmitEditing={add}
          style={[styles.input, {color: colors.text}]}
        />
        <IconButton label={addLabel} onPress={add}>
          <SymbolView name="plus.circle.fill" size={26} tintColor={colors.tint} />
        </IconButton>
      </View>
      {items.some((item) => !usual.includes(item)) && (
        <View style={styles.own}>
          {items
            .filter((item) => !usual.includes(item))
            .map((item) => (
              <Chip
                key={item}
                selected
                label={`${item} ×`}
                accessibilityLabel={`移除${item}`}
                onPress={onceATap(() => toggle(item))}
              />
            ))}
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  field: {gap: 12},
  row: {flexDirection: 'row', alignItems: 'center', borderWidth: 1, borderRadius: radii.control},
  input: {flex: 1, minWidth: 0, minHeight: 48, paddingHorizontal: 14, fontSize: 16},
  own: {flexDirection: 'row', flexWrap: 'wrap', gap: 10},
})
