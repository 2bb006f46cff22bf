import type {PropsWithChildren} from 'react'
import {StyleSheet, View, type ViewProps} from 'react-native'

// The browser's own animations: the library of the phone's would double the time until the first screen shows.
const still = matchMedia('(prefers-reduced-motion: reduce)').matches

export const Appearing = ({style, ...view}: ViewProps) => (
  <View style={[style, !still && styles.appearing]} {...view} />
)
export const Rising = ({style, ...view}: ViewProps) => (
  <View style={[style, !still && styles.rising]} {...view} />
)

/** Breathes slowly, or stands still for those who asked their device for less motion. */
export const Breathing = ({children}: PropsWithChildren) => (
  <View style={[StyleSheet.absoluteFill, still ? styles.still : styles.breathing]}>{children}</View>
)

// React Native's types know no keyframes.
const animations: Record<string, object> = {
  appearing: {animationKeyframes: {from: {opacity: 0}}, animationDuration: '280ms'},
  rising: {
    animationKeyframes: {from: {opacity: 0, transform: 'translateY(25px)'}},
    animationDuration: '300ms',
    animationDelay: '80ms',
    animationFillMode: 'backwards',
  },
  still: {opacity: 0.335, transform: 'scale(1.029)'},
  breathing: {
    animationKeyframes: {
      from: {opacity: 0.16, transform: 'scale(1.02)'},
      to: {opacity: 0.66, transform: 'scale(1.045)'},
    },
    animationDuration: '5200ms',
    animationTimingFunction: 'cubic-bezier(0.37, 0, 0.63, 1)',
    animationDirection: 'alternate',
    animationIterationCount: 'infinite',
  },
}

const styles = StyleSheet.create(animations)
