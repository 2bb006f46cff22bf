/*
 * Draws a titled card of tappable rows, each with a tinted icon tile, a title, an optional detail
 * and a chevron. It holds no state: the caller supplies texts, colours and handlers, and the theme
 * gives the rest.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {useAppTheme} from '@/shell/theme'

export type SettingsRow = {
  /**
   * Also the React key of the row, so it must be unique within its group.
   */
  title: string
  /**
   * An empty string counts as absent, both in the row and in the spoken label.
   */
  detail?: string
  icon: string
  iconColor: string
  iconBackground: string
  onPress: () => void
}

/**
 * A hairline goes below every row but the last: three items get two lines, a single item none.
 * Title and detail are joined into one label, such as 身份认证，未认证, so that a screen reader says both
 * when the row has focus.
 */
export function SettingsGroup({title, items}: {title: string; items: SettingsRow[]}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.group}>
      <Text role="heading" style={[styles.groupTitle, {color: colors.secondaryText}]}>
        {title}
      </Text>
      <View style={[styles.card, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
        {items.map((item, index) => (
          <Pressable
            key={item.title}
            accessibilityRole="button"
            accessibilityLabel={item.detail ? `${item.title}，${item.detail}` : item.title}
            onPress={item.onPress}
            style={({pressed}) => [
              styles.row,
              index < items.length - 1 && [styles.divided, {borderBottomColor: colors.separator}],
              pressed && styles.pressed,
            ]}
          >
            <View style={[styles.tile, {backgroundColor: item.iconBackground}]}>
              <SymbolView name={item.icon} size={18} tintColor={item.iconColor} />
            </View>
            <Text style={[styles.title, {color: colors.text}]}>{item.title}</Text>
            {!!item.detail && (
              <Text style={[styles.detail, {color: colors.secondaryText}]}>{item.detail}</Text>
            )}
            <SymbolView name="chevron.right" size={13} tintColor={colors.tertiaryText} />
          </Pressable>
        ))}
      </View>
    </View>
  )
}

/**
 * The title takes the free width, while the cap on the detail keeps a long value from squeezing it
 * out.
 */
const styles = StyleSheet.create({
  group: {gap: 8},
  groupTitle: {fontSize: 15, lineHeight: 22, marginHorizontal: 6},
  card: {borderRadius: 18, borderWidth: StyleSheet.hairlineWidth, overflow: 'hidden'},
  row: {
    minHeight: 58,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 14,
    paddingVertical: 12,
  },
  divided: {borderBottomWidth: StyleSheet.hairlineWidth},
  pressed: {opacity: 0.6},
  tile: {width: 32, height: 32, borderRadius: 10, alignItems: 'center', justifyContent: 'center'},
  title: {flex: 1, fontSize: 17, lineHeight: 24},
  detail: {maxWidth: '38%', fontSize: 15, lineHeight: 22, textAlign: 'right'},
})
