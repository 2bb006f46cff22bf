import {isGptBubbleColor, translucentBubbleColor} from '@/api/schema/bubble-palette'
import {
  type BubbleMaterial,
  bubbleStops,
  SENT_MESSAGE_FOREGROUND,
  sentMessageForeground,
  type Stops,
} from './bubble-metrics'

/** What the phone's owner chose for all chats. */
export type BubbleLook = {hasWallpaper: boolean; opacity: number; material: BubbleMaterial}

type Bubble = {
  /** In somebody's colour, not in the grey of what was received. */
  isColored: boolean
  isDark: boolean
  color?: string
  darkMaterial?: boolean
}

const DEEP_BLUE = '#173E76'

const grey = (tone: string, ...alphas: [number, number, number]) =>
  alphas.map((alpha) => `rgba(${tone},${alpha})`) as unknown as Stops
const threefold = (color: string): Stops => [color, color, color]

/** The colours of a bubble: three from top to bottom for one that is drawn in layers, `flat` for all others. */
export function bubbleFill(
  {isColored, isDark, color = 'blue', darkMaterial = false}: Bubble,
  look: BubbleLook,
) {
  const {hasWallpaper, opacity, material} = look
  const isPlain = isColored && (color === 'white' || color === 'black')
  const isDarkSurface = isPlain ? color === 'black' : isDark
  const stops = bubbleStops(color, isDark)
  // Clearer glass would lose its shape on a picture, and leave the words to whatever lies beneath.
  const glass = 0.4 + 0.5 * opacity
  const frosted = Math.max(0.72, opacity)
  // White words by day and dark ones at night would be lost on the wallpaper: their bubble has to carry them.
  const hasDarkWords =
    sentMessageForeground({bubbleColor: color, bubbleTextColor: 'auto'}, isDark) !== SENT_MESSAGE_FOREGROUND
  const carrying = hasDarkWords === isDark ? 0.7 + 0.3 * opacity : 0

  function chosenColors(): Stops {
    const [, middle] = stops
    if (material === 'solid')
      return stops.map((stop) => translucentBubbleColor(stop, opacity)) as unknown as Stops
    if (material === 'frosted') return threefold(translucentBubbleColor(middle, Math.max(frosted, carrying)))
    const [top, center, bottom] = [glass, glass * 0.82, glass * 0.68].map((alpha) =>
      translucentBubbleColor(middle, Math.max(alpha, carrying)),
    )
    return [top!, center!, bottom!]
  }
  function receivedColors(): Stops {
    if (darkMaterial && isDark) return threefold('rgba(0,0,0,0.72)')
    const plain = hasWallpaper ? Math.max(0.25, opacity - 0.1) : opacity
    const tone = isDark
      ? '48,48,51'
      : {solid: '224,231,233', frosted: '226,232,235', glass: '255,255,255'}[material]
    if (material === 'solid') return grey(tone, plain, plain, plain)
    if (material === 'frosted') return grey(tone, frosted, frosted, frosted)
    return grey(tone, glass, glass * 0.82, glass * 0.68)
  }

  const colors = isColored ? chosenColors() : receivedColors()
  const solid = isColored ? stops[1] : isDark ? '#303033' : '#E9E9EB'
  return {
    colors: isColored && isGptBubbleColor(color) ? threefold(DEEP_BLUE) : colors,
    flat: isColored && isGptBubbleColor(color) ? DEEP_BLUE : material === 'solid' ? solid : colors[1],
    stops,
    isDarkSurface,
    isTinted: isColored && !isPlain,
    isGlassy: material === 'glass' && !isDarkSurface,
  }
}
