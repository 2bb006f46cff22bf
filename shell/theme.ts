import {useColorScheme} from 'react-native'

const light = {
  background: '#FFFFFF',
  chatBackground: '#FAFAFC',
  receivedMessageBackground: '#FFFFFF',
  surface: '#FFFFFF',
  elevated: '#F9FAFB',
  text: '#111827',
  secondaryText: '#6B7280',
  tertiaryText: '#9CA3AF',
  separator: '#E5E7EB',
  tint: '#111827',
  primaryButton: '#111827',
  primaryButtonText: '#FFFFFF',
  primaryButtonSoft: '#F3F4F6',
  primaryButtonSoftText: '#111827',
  destructive: '#FF3B30',
  /** Words in the red above could not be read in the sun. */
  destructiveText: '#D92D20',
  warning: '#FF9500',
  success: '#34C759',
}
export type ThemePalette = typeof light

const dark: ThemePalette = {
  background: '#000000',
  chatBackground: '#000000',
  receivedMessageBackground: '#1C1C1E',
  surface: '#111111',
  elevated: '#1C1C1E',
  text: '#F9FAFB',
  secondaryText: '#A1A1AA',
  tertiaryText: '#71717A',
  separator: '#27272A',
  tint: '#F9FAFB',
  primaryButton: '#F9FAFB',
  primaryButtonText: '#111827',
  primaryButtonSoft: '#27272A',
  primaryButtonSoftText: '#F9FAFB',
  destructive: '#FF453A',
  destructiveText: '#FF453A',
  warning: '#FF9F0A',
  success: '#30D158',
}
export const colors = {light, dark}

/** Accents by kind of content: the plain one for texts and icons, the soft one for what lies behind them. */
export const semanticColors = {
  task: {light: '#315E9A', dark: '#8CB8F5', lightSoft: '#EAF1FA', darkSoft: '#172033'},
  contract: {light: '#187B58', dark: '#55C99A', lightSoft: '#E6F5EE', darkSoft: '#132A22'},
  content: {light: '#6657B8', dark: '#B7A9FF', lightSoft: '#F0EEFA', darkSoft: '#242033'},
  completed: {light: '#C87812', dark: '#F2B765', lightSoft: '#FFF3DD', darkSoft: '#312516'},
  ai: {lightFill: '#34D399', lightStroke: '#000000', darkFill: '#059669', darkStroke: '#FFFFFF'},
}

export const typography = {
  pageTitle: {fontSize: 32, lineHeight: 40, fontWeight: '600'},
  sectionTitle: {fontSize: 22, lineHeight: 29, fontWeight: '600'},
  cardTitle: {fontSize: 17, lineHeight: 23, fontWeight: '600'},
  body: {fontSize: 15, lineHeight: 23, fontWeight: '400'},
  bodyLarge: {fontSize: 17, lineHeight: 26, fontWeight: '400'},
  caption: {fontSize: 12, lineHeight: 18, fontWeight: '400'},
  tab: {fontSize: 15, lineHeight: 20, fontWeight: '500'},
  tabSelected: {fontWeight: '600'},
} as const

/** The sizes of text, each with the height of its lines. */
const lineHeights = {
  11: 16,
  12: 17,
  13: 19,
  14: 20,
  15: 22,
  16: 23,
  17: 24,
  18: 25,
  20: 28,
  22: 30,
  24: 32,
  28: 36,
  32: 40,
}

/** Text of one size on the scale. Longer texts to read take `typography`, whose lines stand further apart. */
export const type = (
  size: keyof typeof lineHeights,
  weight: '400' | '500' | '600' | '700' | '800' = '400',
) => ({fontSize: size, lineHeight: lineHeights[size], fontWeight: weight})

/** Corners, from the smallest thing to the largest. What is round ends in half circles. */
export const radii = {badge: 8, control: 14, card: 18, panel: 22, sheet: 28, round: 999}

/** What is under a finger. */
export const pressed = {opacity: 0.55}

/** Barlow Semi Condensed, for amounts, prices and counters. */
export const numeralFont = {
  semibold: {fontFamily: 'BarlowSemiCondensed_600SemiBold', fontWeight: '600'},
  bold: {fontFamily: 'BarlowSemiCondensed_700Bold', fontWeight: '700'},
} as const

export const textSelectionColors = {
  light: {tint: '#50B88D', background: '#CDEEDC'},
  dark: {tint: '#9BC9FF', background: '#365A80'},
}

export function useAppTheme() {
  const isDark = useColorScheme() === 'dark'
  const scheme: 'light' | 'dark' = isDark ? 'dark' : 'light'
  return {scheme, isDark, colors: colors[scheme]}
}
