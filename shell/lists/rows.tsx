import {Children, type ReactNode} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {onceATap} from '@/shell/controls/last-touch'
import {ChevronRight} from '@/shell/icons/glyphs'
import {useLargeType} from '@/shell/looks/use-large-type'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'

/** A card of rows with lines between them, under its title. */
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
        {Children.toArray(children).map((row, index) => (
          <View key={index}>
            {index > 0 && <View style={[styles.divider, {backgroundColor: colors.separator}]} />}
            {row}
          </View>
        ))}
      </View>
    </View>
  )
}

type RowProps = {
  title: string
  detail?: string
  /** The detail stands under the title, however short it is. */
  stacked?: boolean
  /** Stands ahead of the title. */
  icon?: ReactNode
  accessibilityLabel?: string
  /** Given for a row that unfolds in its place, not one that leads on. */
  expanded?: boolean
  onPress?: () => void
}

export function Row(props: RowProps) {
  const {title, detail, stacked = false, icon, accessibilityLabel, expanded, onPress} = props
  const {colors} = useAppTheme()
  const isStacked = useLargeType() || stacked
  const content = (
    <>
      {icon}
      <View style={styles.words}>
        <Text style={[styles.title, isStacked && styles.wholeLine, {color: colors.text}]}>{title}</Text>
        {!!detail && <Text style={[styles.detail, {color: colors.secondaryText}]}>{detail}</Text>}
      </View>
      {expanded !== undefined ? (
        <Text style={[styles.sign, {color: colors.secondaryText}]}>{expanded ? '−' : '+'}</Text>
      ) : (
        onPress && <ChevronRight size={14} color={colors.tertiaryText} />
      )}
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
      accessibilityLabel={accessibilityLabel}
      aria-expanded={expanded}
      onPress={expanded === undefined ? onPress : onceATap(onPress)}
      style={({pressed}) => [styles.row, pressed && underFinger]}
    >
      {content}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  section: {gap: 8},
  heading: {...type(15), marginHorizontal: 6, textTransform: 'uppercase'},
  rows: {borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth, overflow: 'hidden'},
  divider: {height: StyleSheet.hairlineWidth, marginLeft: 16},
  row: {
    minHeight: 54,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 12,
  },
  // A detail that leaves the title less than half of the line goes under it.
  words: {flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12, rowGap: 2},
  // A browser would let a long address run off the page.
  title: {...type(17), flexGrow: 1, flexShrink: 1, flexBasis: '50%', minWidth: 0},
  wholeLine: {flexBasis: '100%'},
  detail: {...type(15), flexShrink: 1},
  sign: {...type(20), alignSelf: 'flex-start'},
})
