/*
 * Draws a row of round plates, each with a label and a detail below it, and opens a page when one
 * is pressed. The parent gives the items and the colours, but the target page is looked up here by
 * the item's label. In large type the tiles stand two to a row.
 */
import {type Href, useRouter} from 'expo-router'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {selectionHaptic} from '@/shell/controls/selection-haptic'
import {SymbolView} from '@/shell/icons/symbol-view'
import {useLargeType} from '@/shell/looks/use-large-type'
import {pressed as underFinger, radii, type} from '@/shell/theme'

/**
 * `label` is the text, the React key and the key into `routes` at once, so it must be unique
 * within the list, and renaming it can change where the press leads.
 */
export type ProfileShortcutItem = {
  label: string
  /** A balance or a count. */
  detail: string
  icon: string
  /** Where the server's icon configuration may name another icon. */
  slot: string
}

/**
 * A label that is not found here leads to '/verification', so that entry needs no key of its own.
 * 收藏 opens '/favorites', for example.
 */
const routes: Record<string, Href> = {钱包: '/wallet', Korvi豆: '/korvi-beans', 收藏: '/favorites'}

type ProfileShortcutsProps = {
  items: ProfileShortcutItem[]
  isDark: boolean
  backgroundColor: string
  separatorColor: string
  textColor: string
  tertiaryTextColor: string
}

/** The ways from one's own profile to money, favourites and verification. */
export function ProfileShortcuts(props: ProfileShortcutsProps) {
  const {items, isDark, backgroundColor, separatorColor, textColor, tertiaryTextColor} = props
  const router = useRouter()
  const isLarge = useLargeType()
  // Both tints are mostly see-through, so the plate takes on the `backgroundColor` that the parent
  // chose.
  const plate = isDark ? 'rgba(255, 255, 255, 0.10)' : 'rgba(17, 24, 39, 0.05)'
  return (
    <View style={[styles.row, {backgroundColor, borderTopColor: separatorColor}]}>
      {items.map(({label, detail, icon}) => (
        <Pressable
          key={label}
          accessibilityRole="button"
          accessibilityLabel={`${label}，${detail}`}
          onPress={() => {
            selectionHaptic()
            router.push(routes[label] ?? '/verification')
          }}
          style={({pressed}) => [styles.tile, isLarge && styles.halfRow, pressed && underFinger]}
        >
          <View style={[styles.plate, {backgroundColor: plate}]}>
            <SymbolView name={icon} size={22} tintColor={textColor} />
          </View>
          <Text style={[type(14, '600'), {color: textColor}]}>{label}</Text>
          <Text numberOfLines={isLarge ? 2 : 1} style={[type(12), {color: tertiaryTextColor}]}>
            {detail}
          </Text>
        </Pressable>
      ))}
    </View>
  )
}

/**
 * `flex: 1` lets the tiles share one row. `halfRow` comes later in the style array and raises the
 * basis to half the width, so the row wraps after two.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: 14,
    paddingVertical: 14,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  tile: {flex: 1, minWidth: 0, alignItems: 'center', gap: 4, paddingHorizontal: 4},
  halfRow: {flexBasis: '50%'},
  plate: {width: 44, height: 44, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
})
