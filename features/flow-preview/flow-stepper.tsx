/*
 * Draws the flow as a row of equal columns, where each column is a tab with a dot and a label, and
 * all but the last carry a line towards the next. It holds no state: the caller passes the current
 * step and hears the pressed key through onSelect. Colours follow from comparing each index with
 * the current position.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {useAppTheme} from '@/shell/theme'
import {type FlowStep, flowSteps, positionOf} from './flow-steps'

type FlowStepperProps = {current: FlowStep; onSelect: (step: FlowStep) => void}

export function FlowStepper({current, onSelect}: FlowStepperProps) {
  const {colors} = useAppTheme()
  const position = positionOf(current)
  const toneOf = (reached: boolean) => ({backgroundColor: reached ? colors.tint : colors.separator})
  return (
    <View accessibilityRole="tablist" style={styles.stepper}>
      {flowSteps.map(({key, label}, index) => (
        <Pressable
          key={key}
          accessibilityRole="tab"
          aria-selected={key === current}
          onPress={() => onSelect(key)}
          style={styles.column}
        >
          {index < flowSteps.length - 1 && <View style={[styles.line, toneOf(index < position)]} />}
          <View style={[styles.dot, toneOf(index <= position)]} />
          <Text
            maxFontSizeMultiplier={1.1}
            style={
              key === current
                ? [styles.label, styles.current, {color: colors.text}]
                : [styles.label, {color: colors.tertiaryText}]
            }
          >
            {label}
          </Text>
        </Pressable>
      ))}
    </View>
  )
}

const DOT = 12

const styles = StyleSheet.create({
  stepper: {flexDirection: 'row'},
  column: {flex: 1, minHeight: 48, paddingTop: 6, alignItems: 'center', gap: 8},
  dot: {width: DOT, height: DOT, borderRadius: DOT / 2},
  // From the middle of this column to the middle of the next.
  line: {position: 'absolute', top: 11, left: '50%', width: '100%', height: 2},
  label: {fontSize: 13, lineHeight: 18, fontWeight: '500'},
  current: {fontWeight: '700'},
})
