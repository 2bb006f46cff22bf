import {StyleSheet, View, type ViewProps} from 'react-native'

// By script it would be drawn anew sixty times a second, also while another tab of the app is shown.
const isStill = matchMedia('(prefers-reduced-motion: reduce)').matches

export const Breathing = ({style, ...view}: ViewProps) => (
  <View style={[style, !isStill && styles.breathing]} {...view} />
)

// React Native's types know no keyframes.
const animations: Record<string, object> = {
  breathing: {
    animationKeyframes: {from: {transform: 'scale(1)'}, to: {transform: 'scale(1.06)'}},
    animationDuration: '1100ms',
    animationTimingFunction: 'ease-in-out',
    animationDirection: 'alternate',
    animationIterationCount: 'infinite',
  },
}

const styles = StyleSheet.create(animations)
