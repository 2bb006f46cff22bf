import {Pressable, ScrollView, StyleSheet, View} from 'react-native'
import {CappedText} from '@/shell/looks/capped-text'
import {pressed as pressedStyle, type, useAppTheme} from '@/shell/theme'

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
          const count = countOf?.(name)
          return (
            <Pressable
              key={name}
              accessibilityRole="tab"
              aria-selected={isSelected}
              onPress={() => onSelect(name)}
              style={({pressed}) => [styles.tab, pressed && pressedStyle]}
            >
              <CappedText
                largest={1.3}
                style={[
                  styles.name,
                  isSelected ? [styles.selected, {color: colors.text}] : {color: colors.secondaryText},
                ]}
              >
                {count ? `${name} ${count}` : name}
              </CappedText>
              <View style={[styles.mark, isSelected && {backgroundColor: colors.tint}]} />
            </Pressable>
          )
        })}
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {borderBottomWidth: StyleSheet.hairlineWidth},
  tabs: {flexGrow: 1, justifyContent: 'space-around', paddingHorizontal: 6},
  tab: {minHeight: 48, paddingHorizontal: 10, alignItems: 'center', justifyContent: 'flex-end', gap: 8},
  name: {...type(17), fontVariant: ['tabular-nums']},
  selected: type(17, '700'),
  mark: {width: 22, height: 3, borderRadius: 1.5},
})
