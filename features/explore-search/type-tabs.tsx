/*
 * Draws a tab for each name and reports presses. It keeps no selection of its own: the parent must
 * pass the new selected value back, or the mark does not move.
 */
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {useAppTheme} from '@/shell/theme'

/**
 * One Name type ties the list, the selection and both callbacks together, so a parent with a union
 * of names gets that union back in onSelect.
 */
type TypeTabsProps<Name extends string> = {
  names: readonly Name[]
  selected: Name
  /**
   * Called for each name on every render, so it should stay cheap.
   */
  countOf: (name: Name) => number
  onSelect: (name: Name) => void
}

/** A row of kinds, each with how many there are. */
export function TypeTabs<Name extends string>({names, selected, countOf, onSelect}: TypeTabsProps<Name>) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.bar, {borderBottomColor: colors.separator}]}>
      <ScrollView
        horizontal
        accessibilityRole="tablist"
        keyboardShouldPersistTaps="handled"
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.tabs}
      >
        {names.map((name) => {
          const isSelected = name === selected
          // Zero is falsy and leaves the bare name: a count of 3 gives “任务 3”, a count of 0 gives
          // “任务”.
          const count = countOf(name)
          return (
            <Pressable
              key={name}
              accessibilityRole="tab"
              aria-selected={isSelected}
              onPress={() => onSelect(name)}
              style={({pressed}) => [styles.tab, pressed && styles.pressed]}
            >
              <Text
                style={[
                  styles.name,
                  isSelected ? [styles.selected, {color: colors.text}] : {color: colors.secondaryText},
                ]}
              >
                {count ? `${name} ${count}` : name}
              </Text>
              <View style={[styles.mark, isSelected && {backgroundColor: colors.tint}]} />
            </Pressable>
          )
        })}
      </ScrollView>
    </View>
  )
}

/**
 * Few tabs spread over the full width through flexGrow; more than fit scroll sideways. The mark
 * keeps its place on unselected tabs and merely lacks colour, so selecting a tab does not shift
 * its text.
 */
const styles = StyleSheet.create({
  bar: {borderBottomWidth: StyleSheet.hairlineWidth},
  tabs: {flexGrow: 1, justifyContent: 'space-around', paddingHorizontal: 6},
  tab: {minHeight: 48, paddingHorizontal: 10, alignItems: 'center', justifyContent: 'flex-end', gap: 8},
  pressed: {opacity: 0.55},
  name: {fontSize: 17, lineHeight: 24, fontVariant: ['tabular-nums']},
  selected: {fontWeight: '700'},
  mark: {width: 22, height: 3, borderRadius: 1.5},
})
