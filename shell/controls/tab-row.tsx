/*
 * Draws a row of `Tab`s that scrolls sideways, with a hairline beneath. The choice is the
 * caller's: a press only calls `onSelect`, and the marked tab changes once `selected` does.
 * `useChosenInView` gets the chosen name and is tied to the scroll view through `row` and to each
 * tab's layout through `notePlace`.
 */
import {ScrollView, StyleSheet, View} from 'react-native'
import {type, useAppTheme} from '@/shell/theme'
import {Tab} from './tab'
import {useChosenInView} from './use-chosen-in-view'

type TabRowProps<Name extends string> = {
  names: readonly Name[]
  selected?: Name
  onSelect: (name: Name) => void
  /** Stands behind a name, unless it is 0. */
  countOf?: (name: Name) => number
}

/** Names side by side, of which one is chosen. More than fit can be swiped. */
export function TabRow<Name extends string>({names, selected, onSelect, countOf}: TabRowProps<Name>) {
  const {colors} = useAppTheme()
  const {row, notePlace} = useChosenInView(selected)
  return (
    <View style={[styles.bar, {borderBottomColor: colors.separator}]}>
      <ScrollView
        {...row}
        horizontal
        accessibilityRole="tablist"
        keyboardShouldPersistTaps="handled"
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.tabs}
      >
        {names.map((name) => {
          // A count of 0 or none leaves the bare name; 12 gives the name, a space and 12.
          const count = countOf?.(name)
          return (
            <Tab
              key={name}
              selected={name === selected}
              line={line}
              nameStyle={styles.name}
              onPress={() => onSelect(name)}
              onLayout={notePlace(name)}
              style={styles.tab}
            >
              {count ? `${name} ${count}` : name}
            </Tab>
          )
        })}
      </ScrollView>
    </View>
  )
}

/**
 * `Tab` keeps this space under every name and colours it only under the chosen one, so names don't
 * shift.
 */
const line = {width: 22, height: 3}

/**
 * `flexGrow` on `tabs` lets a few names spread over the whole width, while more of them still
 * overflow and scroll.
 */
const styles = StyleSheet.create({
  bar: {borderBottomWidth: StyleSheet.hairlineWidth},
  tabs: {flexGrow: 1, justifyContent: 'space-around', paddingHorizontal: 6},
  tab: {minHeight: 48, paddingHorizontal: 10, justifyContent: 'flex-end', gap: 8},
  name: {...type(17), fontVariant: ['tabular-nums']},
})
