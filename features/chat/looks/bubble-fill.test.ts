/*
 * Pins the colours that bubbles get from their own colour, the time of day, the material and the
 * opacity, and the ink that stays readable on them.
 */
import {bubbleFill, type BubbleLook} from './bubble-fill'
import {sentMessageForeground} from './bubble-metrics'

/**
 * The opacity of 0.82 leaves no trace in the expected values, as `flat` is opaque for solid
 * bubbles.
 */
const standard: BubbleLook = {hasWallpaper: false, opacity: 0.82, material: 'solid'}
const glass = (opacity: number): BubbleLook => ({hasWallpaper: true, opacity, material: 'glass'})

// Dimming multiplies channels by 0.62: teal's 9, 156, 152 become 6, 97, 94. Glass has an alpha of
// 0.4 + 0.5 * opacity, so 0.52 gives 0.66, and its middle takes 0.82 of that. White words by day
// raise it to 0.7 + 0.3 * 0.5 = 0.85.
test.each([
  ['own colour', {isColored: true, isDark: false, color: 'teal'}, standard, '#099C98'],
  ['own colour in the dark', {isColored: true, isDark: true, color: 'teal'}, standard, '#06615e'],
  ['deep blue never changes', {isColored: true, isDark: true, color: '#173e76'}, glass(0.5), '#173E76'],
  ['single colours are not dimmed', {isColored: true, isDark: true, color: '#34C759'}, standard, '#34C759'],
  ['black is not dimmed', {isColored: true, isDark: true, color: 'black'}, standard, '#17191D'],
  ['received', {isColored: false, isDark: false}, standard, '#E9E9EB'],
  [
    'received on a picture',
    {isColored: false, isDark: false},
    glass(0.52),
    `rgba(255,255,255,${0.66 * 0.82})`,
  ],
  [
    'glass never vanishes',
    {isColored: false, isDark: false},
    glass(0.25),
    `rgba(255,255,255,${0.525 * 0.82})`,
  ],
  [
    'white words by day are carried',
    {isColored: true, isDark: false, color: 'teal'},
    glass(0.5),
    'rgba(9,156,152,0.85)',
  ],
  [
    'at night they need no more than glass',
    {isColored: true, isDark: true, color: 'teal'},
    glass(0.25),
    `rgba(6,97,94,${0.525 * 0.82})`,
  ],
  [
    'received at night',
    {isColored: false, isDark: true},
    {...glass(0.5), material: 'frosted'},
    'rgba(48,48,51,0.72)',
  ],
] as const)('%s', (_, bubble, look, flat) => {
  expect(bubbleFill(bubble, look).flat).toBe(flat)
})

const [pale, dark] = ['#FFFFFF', '#17303A']

// An explicit choice of ink is overruled as well when it would hardly show: white on white has a
// contrast of 1, below the least of 2.
test.each([
  ['white', 'white', false, dark],
  ['wine', 'dark', true, pale],
  ['#E9E9EB', 'white', true, dark],
  ['orange', 'white', false, pale],
  ['#34C759', 'auto', false, pale],
  ['blue', 'auto', true, dark],
] as const)('on %s, "%s" words can be read (at night: %s)', (bubbleColor, bubbleTextColor, isDark, ink) => {
  expect(sentMessageForeground({bubbleColor, bubbleTextColor}, isDark)).toBe(ink)
})
