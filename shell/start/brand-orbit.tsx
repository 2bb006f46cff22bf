/*
 * Draws a still picture in a fixed 360 by 360 space: two tilted ellipses, a faint curve, and dots
 * on top. The list of dots is walked twice, first to define the gradients of each and then to draw
 * its circles, and the two passes meet through ids built from `useId` and the dot's name. A
 * renamed dot stays consistent, but two dots of one name would clash.
 */
import {useId} from 'react'
import {View} from 'react-native'
import Svg, {Circle, Defs, Ellipse, G, LinearGradient, Path, RadialGradient, Stop} from 'react-native-svg'

/**
 * Positions and radii are in units of the viewBox, so they grow and shrink with `size`. A `halo`
 * of 0 means that none is drawn.
 */
const dots = [
  {name: 'violet', x: 76, y: 85, color: '#7C6CF6', light: '#B9AEFF', radius: 7, halo: 24},
  {name: 'blue', x: 61, y: 262, color: '#4B8DF8', light: '#A6CBFF', radius: 5.5, halo: 0},
  {name: 'amber', x: 305, y: 205, color: '#F5A524', light: '#FFD58A', radius: 7, halo: 24},
]

/** The village in motion: two orbits with three lights, drawn behind the brand. */
export function BrandOrbit({size = 360, compact = false}: {size?: number; compact?: boolean}) {
  // Drawings on one page share their names.
  const id = useId()
  // Shrinks the dots and halos only, not the orbits or positions: a radius of 7 becomes 4.55 and a
  // halo of 24 becomes 15.6.
  const scale = compact ? 0.65 : 1
  // Hidden from screen readers, as it is mere decoration. Later shapes cover earlier ones, so each
  // halo has to come before its dot.
  return (
    <View aria-hidden>
      <Svg width={size} height={size} viewBox="0 0 360 360" fill="none">
        <Defs>
          <LinearGradient id={`${id}orbit`} x1="30" y1="70" x2="330" y2="290" gradientUnits="userSpaceOnUse">
            <Stop offset="0" stopColor="#8B7BFA" stopOpacity={0.85} />
            <Stop offset="0.52" stopColor="#4CC9E8" stopOpacity={0.55} />
            <Stop offset="1" stopColor="#F8B84E" stopOpacity={0.85} />
          </LinearGradient>
          {dots.map(({name, color, light}) => (
            <G key={name}>
              <RadialGradient id={`${id}${name}`} cx="38%" cy="34%" r="72%">
                <Stop offset="0" stopColor={light} />
                <Stop offset="1" stopColor={color} />
              </RadialGradient>
              <RadialGradient id={`${id}${name}-halo`} cx="50%" cy="50%" r="50%">
                <Stop offset="0" stopColor={color} stopOpacity={0.34} />
                <Stop offset="1" stopColor={color} stopOpacity={0} />
              </RadialGradient>
            </G>
          ))}
        </Defs>
        <Ellipse
          cx="180"
          cy="180"
          rx="147"
          ry="104"
          transform="rotate(-24 180 180)"
          stroke={`url(#${id}orbit)`}
          strokeWidth={1.3}
        />
        <Ellipse
          cx="180"
          cy="180"
          rx="142"
          ry="118"
          transform="rotate(34 180 180)"
          stroke={`url(#${id}orbit)`}
          strokeWidth={1}
          strokeOpacity={0.7}
        />
        <Path d="M64 226C104 296 250 304 302 236" stroke="#9DB4D8" strokeOpacity={0.28} strokeWidth={1} />
        {dots.map(({name, x, y, radius, halo}) => (
          <G key={name}>
            {halo > 0 && <Circle cx={x} cy={y} r={halo * scale} fill={`url(#${id}${name}-halo)`} />}
            <Circle cx={x} cy={y} r={radius * scale} fill={`url(#${id}${name})`} />
          </G>
        ))}
      </Svg>
    </View>
  )
}
