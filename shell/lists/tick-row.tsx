/*
 * Draws one person as a checkbox row: avatar, name and a round mark. Nothing here remembers the
 * choice. The caller passes isChosen down, which reaches both the screen reader and Tick, and a
 * press goes back through onceATap to the caller's onPress. Tick is exported by itself for other
 * lists that need the same mark.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {onceATap} from '@/shell/controls/last-touch'
import {Check} from '@/shell/icons/glyphs'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'

type TickRowProps = {
  name: string
  avatarUrl?: string | null
  /**
   * A press leaves the row as it is until the caller hands this back changed.
   */
  isChosen: boolean
  disabled?: boolean
  onPress: () => void
}

/** Somebody who can be chosen among others. */
export function TickRow({name, avatarUrl, isChosen, disabled, onPress}: TickRowProps) {
  const {colors} = useAppTheme()
  return (
    <Pressable
      accessibilityRole="checkbox"
      accessibilityLabel={name}
      aria-checked={isChosen}
      disabled={disabled}
      onPress={onceATap(onPress)}
      style={({pressed}) => [styles.row, pressed && underFinger]}
    >
      <UserAvatar uri={avatarUrl} label={name} size={38} />
      <Text numberOfLines={1} style={[type(17), styles.name, {color: colors.text}]}>
        {name}
      </Text>
      <Tick isChosen={isChosen} />
    </Pressable>
  )
}

/** The round mark of something that can be chosen among others. */
export function Tick({isChosen}: {isChosen: boolean}) {
  const {colors} = useAppTheme()
  // The ring keeps its tint in both states, so an unchosen mark still shows as an empty circle.
  return (
    <View
      style={[
        styles.tick,
        {borderColor: colors.tint, backgroundColor: isChosen ? colors.tint : colors.surface},
      ]}
    >
      {isChosen && <Check size={15} color={colors.background} />}
    </View>
  )
}

/**
 * The name takes all spare width, which keeps the marks of all rows in one column.
 */
const styles = StyleSheet.create({
  row: {minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 12},
  name: {flex: 1},
  tick: {
    width: 24,
    height: 24,
    borderRadius: 12,
    borderWidth: 1.5,
    alignItems: 'center',
    justifyContent: 'center',
  },
})
