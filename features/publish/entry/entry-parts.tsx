/*
 * Draws the heading, recording disc, status lines, sample text and tiles from which an entry page
 * is put together. The parts keep no state and handle no touches: text, icons and actions come in
 * as props, and colours come from the theme unless a caller passes its own.
 */
import type {ReactNode} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {radii, type, typography, useAppTheme} from '@/shell/theme'

/** What the page that asks for a need is made of. */
export function EntryHeading() {
  const {colors} = useAppTheme()
  return (
    <View style={styles.heading}>
      <Text role="heading" style={[type(28, '700'), styles.centred, {color: colors.text}]}>
        你需要找人做什么？
      </Text>
      <Text style={[type(17), styles.centred, {color: colors.secondaryText}]}>说说要做的事、时间和报酬</Text>
    </View>
  )
}

export const RecordDisc = ({color, children}: {color?: string; children: ReactNode}) => {
  const {colors} = useAppTheme()
  return <View style={[styles.disc, {backgroundColor: color ?? colors.primaryButton}]}>{children}</View>
}

/**
 * Only the state is a live region, so a screen reader speaks up when it changes but not at every
 * tick of the time beneath it.
 */
export function RecordLines({state, time, color}: {state: string; time: string; color?: string}) {
  const {colors} = useAppTheme()
  return (
    <View>
      <Text accessibilityLiveRegion="polite" style={[type(18, '600'), styles.centred, {color: colors.text}]}>
        {state}
      </Text>
      <Text style={[type(15), styles.centred, styles.time, {color: color ?? colors.secondaryText}]}>
        {time}
      </Text>
    </View>
  )
}

/**
 * The head row is at least 44 high, so the sample text starts at the same height with or without a
 * small action.
 */
export function EntrySample({text, action}: {text: string; action?: ReactNode}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.sample, {borderTopColor: colors.separator}]}>
      <View style={styles.sampleHead}>
        <Text style={[type(15, '600'), {color: colors.secondaryText}]}>参考示例</Text>
        {action}
      </View>
      <Text style={[typography.bodyLarge, {color: colors.text}]}>{text}</Text>
    </View>
  )
}

/**
 * It only draws; whoever places it has to wrap it in something that can be pressed.
 */
export function EntryTile({icon, label}: {icon: ReactNode; label: string}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.tile, {backgroundColor: colors.primaryButtonSoft}]}>
      {icon}
      <Text style={[type(17, '600'), styles.centred, {color: colors.text}]}>{label}</Text>
    </View>
  )
}

/**
 * Digits of equal width keep the centred time from shifting as it counts.
 */
const styles = StyleSheet.create({
  heading: {gap: 6},
  centred: {textAlign: 'center'},
  disc: {width: 104, height: 104, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
  time: {marginTop: 4, fontVariant: ['tabular-nums']},
  sample: {borderTopWidth: StyleSheet.hairlineWidth, paddingTop: 14, gap: 4},
  sampleHead: {minHeight: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  tile: {
    minHeight: 88,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    padding: 12,
    borderRadius: radii.card,
  },
})
