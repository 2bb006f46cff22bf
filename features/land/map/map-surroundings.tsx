/*
 * Draws the ground as react-native-svg elements: a filled rectangle, in the dark scheme a glow
 * over it, and faint lines on top. It takes no touches and has to stand inside the caller's Svg.
 */
import {memo} from 'react'
import {Defs, G, Path, RadialGradient, Rect, Stop} from 'react-native-svg'
import {landColors} from './land-colors'
import {groundGlow, groundLines} from './ground-shape'

/**
 * The memo compares bounds by identity, so a new object with equal numbers still draws again.
 */
type MapSurroundingsProps = {
  /** What to cover, in the drawing's own units around the village. */
  bounds: {x: number; y: number; width: number; height: number}
  dark: boolean
}

/** The empty land around a village. */
export const MapSurroundings = memo(function MapSurroundings({bounds, dark}: MapSurroundingsProps) {
  const colors = landColors(dark)
  // The gradient's percentages refer to the rectangle that it fills, so the glow stretches with
  // the bounds.
  return (
    <G pointerEvents="none">
      <Rect {...bounds} fill={colors.ground} />
      {dark && (
        <>
          <Defs>
            <RadialGradient id="land-glow" cx="38%" cy="28%" rx="85%" ry="85%" fx="38%" fy="28%">
              {groundGlow.stops.map(([offset, color]) => (
                <Stop key={offset} offset={offset} stopColor={color} />
              ))}
            </RadialGradient>
          </Defs>
          <Rect {...bounds} fill="url(#land-glow)" opacity={groundGlow.opacity} />
        </>
      )}
      {groundLines.map((line) => (
        <Path key={line} d={line} fill="none" stroke={colors.line} strokeWidth={2} opacity={0.2} />
      ))}
    </G>
  )
})
