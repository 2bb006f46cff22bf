import type {ReactNode} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {SymbolView} from '@/shell/icons/symbol-view'
import {useAppTheme} from '@/shell/theme'

/** A titled group of rows. */
export function Section({title, children}: {title?: string; children: ReactNode}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.section}>
      {!!title && (
        <Text role="heading" style={[styles.heading, {color: colors.secondaryText}]}>
          {title}
        </Text>
      )}
      <View style={[styles.rows, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
        {children}
      </View>
    </View>
  )
}

type RowProps = {
  title: string
  detail?: string
  /** Drawn ahead of the title. */
  icon?: ReactNode
  onPress?: () => void
  /** The last row of a section has no line under it. */
  last?: boolean
}

export function Row({title, detail, icon, onPress, last = false}: RowProps) {
  const {colors} = useAppTheme()
  const content = (
    <>
      {icon}
      <View
        style={[
          styles.body,
          !last && {borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.separator},
        ]}
      >
        <View style={styles.words}>
          <Text style={[styles.title, {color: colors.text}]}>{title}</Text>
          {!!detail && <Text style={[styles.detail, {color: colors.secondaryText}]}>{detail}</Text>}
        </View>
        {onPress && <SymbolView name="chevron.right" size={14} tintColor={colors.tertiaryText} />}
      </View>
    </>
  )
  // A button that does nothing would be read out as a disabled one.
  if (!onPress)
    return (
      <View accessible style={styles.row}>
        {content}
      </View>
    )
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({pressed}) => [styles.row, pressed && styles.pressed]}
    >
      {content}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  section: {gap: 8},
  heading: {fontSize: 15, lineHeight: 22, marginHorizontal: 6, textTransform: 'uppercase'},
  rows: {borderRadius: 16, borderWidth: StyleSheet.hairlineWidth, overflow: 'hidden'},
  row: {minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 10, paddingLeft: 16},
  pressed: {opacity: 0.55},
  body: {
    flex: 1,
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 12,
    paddingRight: 16,
  },
  // A detail that leaves the title less than half of the line goes under it.
  words: {flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12, rowGap: 2},
  // A browser would let a long address run off the page.
  title: {flexGrow: 1, flexShrink: 1, flexBasis: '50%', minWidth: 0, fontSize: 17, lineHeight: 24},
  detail: {flexShrink: 1, fontSize: 15, lineHeight: 22},
})
