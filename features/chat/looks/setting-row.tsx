/*
 * Builds the rows of a settings list. SettingRow lays out icon, label, control, spinner and
 * chevron once, then wraps them in a button or a plain view, depending on onPress. SettingSwitch
 * is such a plain row with a toggle at its end.
 */
import type {ReactNode} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text, View} from 'react-native'
import {Toggle} from '@/shell/controls/toggle'
import {ChevronRight} from '@/shell/icons/glyphs'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'

type SettingRowProps = {
  label: string
  icon?: ReactNode
  color?: string
  /** The row is a button. Without this it only holds the control at its end. */
  onPress?: () => void
  leadsOn?: boolean
  busy?: boolean
  /** Stands at the end. */
  children?: ReactNode
}

/** One line of a chat's settings. */
export function SettingRow(props: SettingRowProps) {
  const {label, icon, color, onPress, busy = false, children} = props
  // An explicit value wins, so a button can hide its chevron with false, and a plain row can show
  // one with true.
  const leadsOn = props.leadsOn ?? onPress !== undefined
  const {colors} = useAppTheme()
  const content = (
    <>
      {icon}
      <Text style={[styles.label, {color: color ?? colors.text}]}>{label}</Text>
      {children}
      {busy && <ActivityIndicator size="small" color={colors.secondaryText} />}
      {leadsOn && <ChevronRight size={14} color={colors.tertiaryText} />}
    </>
  )
  // Without onPress the row takes no presses itself and leaves them to the control it holds. Here
  // busy only adds the spinner; in the button below it also blocks presses.
  if (!onPress) return <View style={styles.row}>{content}</View>
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      aria-busy={busy}
      disabled={busy}
      onPress={onPress}
      style={({pressed}) => [styles.row, pressed && underFinger]}
    >
      {content}
    </Pressable>
  )
}

type SettingSwitchProps = {label: string; value: boolean; onChange: (value: boolean) => void}

export const SettingSwitch = (props: SettingSwitchProps) => (
  <SettingRow label={props.label}>
    <Toggle {...props} />
  </SettingRow>
)

/**
 * The label grows to push what follows to the end, and shrinks so that a long one can't push it
 * out.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
  label: {...type(16, '600'), flexGrow: 1, flexShrink: 1},
})
