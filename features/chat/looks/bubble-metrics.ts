/*
 * Holds the measures of message bubbles and works out their corners, colours and ink. The ink
 * depends on the colours: it is tested against the middle stop as `bubbleStops` returns it, so a
 * change to the dimming can also flip the colour of the words.
 */
import {contrastOf, isReferenceBubbleColor, resolveBubblePalette} from '@/api/schema/bubble-palette'
import type {BubbleChoice} from '@/api/schema/bubble-style'
import {channelsOf, hexOf} from '@/api/schema/values/hex-color'

export type BubbleShape = 'imessage' | 'rounded' | 'capsule' | 'compact'
export type BubbleMaterial = 'glass' | 'solid' | 'frosted'

export const MESSAGE_BUBBLE_RADIUS = 22
export const SOFT_MESSAGE_BUBBLE_RADIUS = 24
const COMPACT_RADIUS = 14
const TAIL_CORNER = 2

export const MESSAGE_AVATAR_SIZE = 32
export const MESSAGE_AVATAR_GAP = 8

export const messageBody = {fontSize: 18, lineHeight: 29, fontWeight: '400'} as const

/** The corners of a bubble. A "rounded" one has a sharp corner on its sender's side. */
export function bubbleCorners(shape: BubbleShape, mine: boolean) {
  const borderRadius =
    shape === 'capsule'
      ? SOFT_MESSAGE_BUBBLE_RADIUS
      : shape === 'compact'
        ? COMPACT_RADIUS
        : MESSAGE_BUBBLE_RADIUS
  // For other shapes this is false, and spreading false adds nothing.
  const tail =
    shape === 'rounded' &&
    (mine ? {borderBottomRightRadius: TAIL_CORNER} : {borderBottomLeftRadius: TAIL_CORNER})
  return {borderRadius, borderCurve: 'continuous', ...tail} as const
}

export const BUBBLE_TEXT_COLORS = [
  {id: 'auto', name: '自动'},
  {id: 'white', name: '白色'},
  {id: 'dark', name: '深色'},
] as const

export const RECEIVED_MESSAGE_FOREGROUND = '#000000'
export const SENT_MESSAGE_FOREGROUND = '#FFFFFF'
const DARK_ON_SENT = '#17303A'
/**
 * With 'auto', these start out with dark ink; other colours start with white.
 */
const paleColors = ['white', 'blue', '#E9E9EB']

export type Stops = readonly [string, string, string]

/** The colours of a bubble from top to bottom. In the dark they shine less. */
export function bubbleStops(color: string, isDark: boolean): Stops {
  const {stops} = resolveBubblePalette(color)
  const isAlwaysSame = color === 'white' || color === 'black' || isReferenceBubbleColor(color)
  if (!isDark || isAlwaysSame) return stops
  // A channel of 200 drops to 124. The cast is needed because `map` loses the length of the tuple,
  // which stays three.
  return stops.map((hex) => hexOf(channelsOf(hex).map((channel) => channel * 0.62))) as unknown as Stops
}

/** Below this, words are lost on their bubble, for everybody who has the message. */
const LEAST_CONTRAST = 2

export function sentMessageForeground({bubbleColor, bubbleTextColor}: BubbleChoice, isDark: boolean) {
  const isDarkInk =
    bubbleTextColor === 'dark' || (bubbleTextColor === 'auto' && paleColors.includes(bubbleColor))
  const inks = [DARK_ON_SENT, SENT_MESSAGE_FOREGROUND]
  // The preferred ink comes first, the other one is its replacement. Reversing in place is
  // harmless, as the array is made anew for each call.
  const [ink, other] = isDarkInk ? inks : inks.reverse()
  // The replacement is taken without a test of its own contrast.
  return contrastOf(ink!, bubbleStops(bubbleColor, isDark)[1]) < LEAST_CONTRAST ? other! : ink!
}

export const receivedMessageForeground = (isDark: boolean) =>
  isDark ? '#F2F4F8' : RECEIVED_MESSAGE_FOREGROUND
