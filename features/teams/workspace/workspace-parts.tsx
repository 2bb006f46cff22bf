/*
 * Small pieces that the workspace tabs share: a section heading, a progress bar and a sender's
 * circle. They keep no state and draw what they are given.
 */
import {StyleSheet, Text, View} from 'react-native'
import {TextButton} from '@/shell/controls/text-button'
import {radii, semanticColors, type, useAppTheme} from '@/shell/theme'
import type {WorkspaceMessage} from './samples'

type WorkspaceHeadingProps = {title: string; link?: string; onPress?: () => void}

/**
 * The link is a button when it has both a text and an onPress, otherwise plain text in the same
 * colour.
 */
export function WorkspaceHeading({title, link, onPress}: WorkspaceHeadingProps) {
  const {colors, scheme} = useAppTheme()
  const color = semanticColors.contract[scheme]
  return (
    <View style={styles.heading}>
      <Text role="heading" style={[type(18, '700'), styles.title, {color: colors.text}]}>
        {title}
      </Text>
      {onPress && link ? (
        <TextButton label={link} color={color} labelStyle={type(15, '600')} onPress={onPress} />
      ) : (
        <Text style={[type(15, '600'), {color}]}>{link}</Text>
      )}
    </View>
  )
}

type ProgressBarProps = {progress: number; color?: string; thin?: boolean}

/**
 * Progress is a percentage from 0 to 100 and becomes the bar's width as it is: 68 fills 68% of the
 * track, 0 leaves it empty.
 */
export function ProgressBar({
  progress,
  color = semanticColors.contract.light,
  thin = false,
}: ProgressBarProps) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.track, thin && styles.thin, {backgroundColor: colors.separator}]}>
      <View style={[styles.bar, {width: `${progress}%`, backgroundColor: color}]} />
    </View>
  )
}

/**
 * Spreading the name splits it by code points, so a rare character stored as two units is not cut
 * in half: '郝满仓' gives '郝'. The letter does not grow with the system's font size, because the
 * circle has a fixed size.
 */
export function SenderCircle({message: {sender, color}, size}: {message: WorkspaceMessage; size: number}) {
  return (
    <View
      style={[styles.circle, {width: size, height: size, borderRadius: size / 2, backgroundColor: color}]}
    >
      <Text allowFontScaling={false} style={[type(15, '700'), styles.letter]}>
        {[...sender][0]}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  heading: {minHeight: 44, flexDirection: 'row', alignItems: 'center'},
  title: {flex: 1},
  track: {height: 8, borderRadius: radii.round, overflow: 'hidden'},
  thin: {height: 5},
  bar: {height: '100%', borderRadius: radii.round},
  circle: {alignItems: 'center', justifyContent: 'center'},
  letter: {color: '#1F2937'},
})
