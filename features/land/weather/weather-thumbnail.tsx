/*
 * Draws a small SVG landscape under a sky, with one weather effect laid over it. The shapes of the
 * land stay the same, while the effect and the dark flag choose the colours and what falls, drifts
 * or shines above. SVG paints in document order, so each element covers those before it: sky,
 * land, clouds, then drops and lightning. Repeated shapes are computed from constant lists without
 * chance, so a thumbnail looks the same at each render.
 */
import {useId} from 'react'
import Svg, {Circle, Defs, Ellipse, G, LinearGradient, Path, Rect, Stop} from 'react-native-svg'
import type {MapEffect} from '@/features/land/map/map-weather'

/**
 * The paths below are written in coordinates of this size, so changing the numbers alone would
 * crop the picture or leave it bare at the edges instead of scaling it.
 */
export const THUMBNAIL = {width: 104, height: 148}

const upTo = (count: number) => Array.from({length: count}, (_, index) => index)
/**
 * Shared by rain and snow. Rain sets four rows of six: index 8 is column 2 of row 1 and starts at
 * x 44, y 84. Snow scatters by remainders: the same index lands at x 9, y 29.
 */
const falling = upTo(24)
const fogHeights = [52, 75, 100, 123]
const gustHeights = [36, 61, 87]

function landColors(effect: MapEffect, dark: boolean) {
  if (effect === 2)
    return dark
      ? {hills: '#7d8e9d', near: '#91a1af', far: '#8796a4', path: '#a9b6c1'}
      : {hills: '#f2f6f7', near: '#ffffff', far: '#e8eff1', path: '#cfdadd'}
  return dark
    ? {hills: '#33493f', near: '#4b6150', far: '#40584a', path: '#6d7a66'}
    : {hills: '#9dbb9a', near: '#c9d893', far: '#a9c88f', path: '#eee7cb'}
}

type WeatherThumbnailProps = {
  effect: MapEffect
  /** The sky's colour at the top. */
  sky: string
  dark: boolean
}

/** A small picture of one kind of weather over the fields. */
export function WeatherThumbnail({effect, sky, dark}: WeatherThumbnailProps) {
  // Each instance has its own gradient id, as thumbnails with different skies would otherwise
  // refer to the same one where ids belong to a whole document, as on the web.
  const skyId = useId()
  const {hills, near, far, path} = landColors(effect, dark)
  const isStorm = effect === 6
  // Dark mode outranks the storm here, while for the cloud the storm outranks dark mode.
  const haze = dark ? '#52616a' : isStorm ? '#9ba9b0' : '#f1f4ec'
  const cloud = isStorm ? '#36424f' : dark ? '#8b99a3' : '#f7faf9'
  const light = dark ? '#dbe6ec' : '#ffffff'
  return (
    <Svg {...THUMBNAIL} viewBox={`0 0 ${THUMBNAIL.width} ${THUMBNAIL.height}`} aria-hidden>
      <Defs>
        <LinearGradient id={skyId} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor={sky} />
          <Stop offset="1" stopColor={haze} />
        </LinearGradient>
      </Defs>
      <Rect {...THUMBNAIL} fill={`url(#${skyId})`} />
      <Path d="M0 104 Q20 88 42 101 T80 98 T104 94 V148 H0 Z" fill={hills} />
      <Path d="M0 116 L48 110 L40 148 H0 Z" fill={near} />
      <Path d="M54 110 L104 106 V148 H58 Z" fill={far} />
      <Path d="M51 108 L49 148 M0 129 L45 126 M56 128 L104 124" stroke={path} strokeWidth={2.5} />
      {effect === 0 && (
        <>
          <Circle cx={74} cy={35} r={20} fill="#ffd76a" opacity={0.25} />
          <Circle cx={74} cy={35} r={11} fill="#ffcf55" />
        </>
      )}
      {(effect === 1 || effect === 3 || isStorm) && (
        <G fill={cloud}>
          <Ellipse cx={47} cy={44} rx={35} ry={13} />
          <Ellipse cx={38} cy={34} rx={18} ry={15} />
          <Ellipse cx={82} cy={68} rx={27} ry={8} opacity={0.5} />
        </G>
      )}
      {(effect === 1 || isStorm) && (
        <Path
          d={falling.map((i) => `M${10 + 17 * (i % 6)} ${64 + 20 * Math.floor(i / 6)} l-4 10`).join(' ')}
          stroke={dark || isStorm ? '#c6dbe8' : '#5d8296'}
          strokeWidth={1.2}
          opacity={0.8}
        />
      )}
      {isStorm && <Path d="M64 40 L47 72 H59 L43 107 L78 65 H63 L75 40 Z" fill="#ffd95c" />}
      {effect === 2 &&
        falling.map((i) => (
          <Circle
            key={i}
            cx={7 + ((23 * i) % 91)}
            cy={15 + ((17 * i) % 122)}
            r={i % 3 ? 1.2 : 2}
            fill={light}
          />
        ))}
      {effect === 4 && (
        <Path
          d={fogHeights.map((y) => `M-8 ${y} Q25 ${y - 9} 58 ${y} T114 ${y}`).join(' ')}
          fill="none"
          stroke={dark ? '#a3b1b8' : '#f6f8f5'}
          strokeWidth={12}
          opacity={0.65}
        />
      )}
      {effect === 5 && (
        <Path
          d={gustHeights.map((y) => `M9 ${y} Q37 ${y - 13} 65 ${y} T99 ${y - 4}`).join(' ')}
          fill="none"
          stroke={light}
          strokeWidth={2}
          strokeLinecap="round"
        />
      )}
    </Svg>
  )
}
