/*
 * Lays moving weather over the map: patches of air, sheets of rain or snow, and lightning.
 * MapWeather picks the parts for an effect. Each part builds its shapes once for a size and
 * scheme, puts them on a WeatherSheet and hands that to Drifting with a way to move along, so
 * motion needs no new shapes. A way gives place and opacity for a progress from 0 to 1.
 */
import {memo, useMemo} from 'react'
import {useReducedMotion} from 'react-native-reanimated'
import {useIsInFront} from '@/shell/pages/use-in-front'
import {useAppTheme} from '@/shell/theme'
import {wayAlong, wayThrough} from './way'
import {
  type Air,
  airs,
  driftOf,
  type Fall,
  falls,
  fallingShapes,
  lightningShapes,
  patchShapes,
  patchSize,
  sheetMargin,
} from './weather-shapes'
import {Drifting, WeatherSheet, WeatherStage} from './weather-sheet'

/** What plays over the map: 0 nothing, 1 rain, 2 snow, 3 clouds, 4 fog, 5 wind, 6 a thunderstorm. */
export type MapEffect = 0 | 1 | 2 | 3 | 4 | 5 | 6

type MapWeatherProps = {
  weather: MapEffect
  /** The map's size in points. */
  width: number
  height: number
}
type SceneProps = {dark: boolean; width: number; height: number; inUse: boolean}

/**
 * Rain has no entry and so no patches. Snow shares its clouds with effect 3, but in the dark they
 * get a strength of 0.3.
 */
const airOf: Partial<Record<MapEffect, Air>> = {2: 'cloudy', 3: 'cloudy', 4: 'fog', 5: 'wind', 6: 'storm'}

function fallsOf(weather: MapEffect, dark: boolean): Fall[] {
  if (weather === 1) return falls.rain
  if (weather === 6) return falls.storm
  if (weather === 2) return dark ? falls.darkSnow : falls.snow
  return []
}

/** The weather over the land. Who asked for less motion sees none. */
export const MapWeather = memo(function MapWeather({weather, width, height}: MapWeatherProps) {
  const {isDark: dark} = useAppTheme()
  const isStill = useReducedMotion()
  const inUse = useIsInFront()
  // This has to stay below the hooks, which React expects in the same order on every render.
  if (!weather || width <= 0 || height <= 0 || isStill) return null
  const scene = {dark, width, height, inUse}
  const air = airOf[weather]
  // The key gives each effect a new stage, so nothing of the last one's motion is carried over.
  return (
    <WeatherStage key={weather} width={width} height={height} opacity={dark ? 0.85 : 1}>
      {air &&
        Array.from({length: airs[air].patches}, (_, index) => (
          <AirPatch
            key={index}
            {...scene}
            air={air}
            index={index}
            strength={weather === 2 && dark ? 0.3 : 1}
          />
        ))}
      {fallsOf(weather, dark).map((fall, index) => (
        <FallingSheet key={index} {...scene} fall={fall} index={index} isRain={weather !== 2} />
      ))}
      {weather === 6 && <StormLightning {...scene} />}
    </WeatherStage>
  )
})

type FallingSheetProps = SceneProps & {fall: Fall; index: number; isRain: boolean}

function FallingSheet({dark, width, height, inUse, fall, index, isRain}: FallingSheetProps) {
  const drift = driftOf(isRain, height)
  const margin = sheetMargin(isRain, height)
  const shapes = useMemo(
    () => fallingShapes(fall, index, isRain, {width, height, dark}),
    [fall, index, isRain, width, height, dark],
  )
  // The sheet is twice as high as the map and sinks by one height: over a map of 800 it reaches
  // from -800 to 800 at first and from 0 to 1600 at the end, so the map stays covered. The margins
  // do the same sideways as long as the drift is no larger than a margin.
  const down = wayThrough([
    {at: 0, x: -margin, y: -height},
    {at: 1, x: drift - margin, y: 0},
  ])
  const falling = (
    <Drifting way={down} duration={fall.duration} inUse={inUse}>
      <WeatherSheet shapes={shapes} width={width + 2 * margin} height={2 * height} />
    </Drifting>
  )
  if (isRain) return falling
  // Snow also sways, by a second Drifting around the falling one. Sheet 0 goes 7 points to either
  // side in 6.5 seconds, sheet 2 goes 17 points in 10.3, so the sheets don't move as one.
  const aside = wayAlong((progress) => ({
    x: Math.sin(2 * Math.PI * progress + 1.7 * index) * (7 + 5 * index),
  }))
  return (
    <Drifting way={aside} duration={6500 + 1900 * index} inUse={inUse}>
      {falling}
    </Drifting>
  )
}

type AirPatchProps = SceneProps & {air: Air; index: number; strength: number}

/** The shade of a cloud reaches a little below its patch, and would end in a straight line there. */
const PATCH_REACH = 1.05

function AirPatch({dark, width, height, inUse, air, index, strength}: AirPatchProps) {
  const size = patchSize(air, index, width, height)
  // Depends on the two numbers and not on the size object, so an equal size doesn't build the
  // shapes again.
  const shapes = useMemo(
    () => patchShapes(air, index, {width: size.width, height: size.height}, dark),
    [air, index, size.width, size.height, dark],
  )
  // Patches are spread by their index: 0, 1 and 2 take the whole period, a half and a third of it.
  // Starts are spread too, index 4 at 1.268 % 1 = 0.268 of its way.
  return (
    <Drifting
      way={patchWay(air, index, strength, width, height)}
      duration={airs[air].period / (1 + (index % 3))}
      startAt={(0.317 * index) % 1}
      inUse={inUse}
    >
      <WeatherSheet shapes={shapes} width={size.width} height={PATCH_REACH * size.height} />
    </Drifting>
  )
}

/** Gusts and storm clouds cross the map, the others sway in their place. */
function patchWay(air: Air, index: number, strength: number, width: number, height: number) {
  const patch = patchSize(air, index, width, height)
  const isFog = air === 'fog'
  if (air === 'wind' || air === 'storm') {
    // Keeps the height of the path between 0.12 and 0.84 of the map: index 3 gives 0.12 + 0.093 =
    // 0.213.
    const top = height * (0.12 + ((0.271 * index) % 0.72))
    // The patch starts just left of the map and ends just right of it. It also fades in over the
    // first sixth of the way and out over the last, so its return to the start is not seen.
    return wayAlong((progress) => ({
      x: progress * (width + patch.width) - patch.width,
      y: top + Math.sin(2 * Math.PI * progress) * (air === 'wind' ? 8 : 18),
      opacity: strength * Math.min(1, 6 * progress, 6 * (1 - progress)) * (air === 'wind' ? 0.6 : 0.5),
    }))
  }
  const top = height * (isFog ? 0.155 : 0.2) * index - 0.18 * patch.height
  return wayAlong((progress) => {
    // Place and opacity hang on whole turns of a wave, so the end of the way meets its start
    // without a jump.
    const wave = 2 * Math.PI * progress
    return {
      x: isFog ? width * (0.12 * Math.sin(wave + 0.8 * index) - 0.6) : width * (0.22 * Math.sin(wave) - 0.4),
      y: top + (isFog ? 10 : 20) * Math.cos(wave + index),
      opacity:
        strength * (isFog ? 0.72 + 0.06 * Math.sin(wave + index) : 0.58 + 0.1 * Math.sin(wave + index)),
    }
  })
}

/**
 * Length of one round in milliseconds. The times in flashes run from 0 to this and are divided by
 * it: 8600 becomes about 0.605.
 */
const LIGHTNING_MS = 14220
/** When the sky is how bright: two flashes, the second one weaker. */
const flashes = [
  [0, 0],
  [8500, 0],
  [8600, 0.65],
  [9150, 0],
  [13450, 0],
  [13570, 0.4],
  [LIGHTNING_MS, 0],
] as const

function StormLightning({dark, width, height, inUse}: SceneProps) {
  const size = {width: 0.42 * width, height: 0.28 * height}
  // Repeats the factors of size, because that object is new on every render and would defeat the
  // memo. Change both together.
  const shapes = useMemo(() => lightningShapes(0.42 * width, 0.28 * height), [width, height])
  // The place is the same at every point of the way, so the bolt stands still and only its opacity
  // changes.
  const way = wayThrough(
    flashes.map(([ms, brightness]) => ({
      at: ms / LIGHTNING_MS,
      x: 0.5 * width,
      y: 0.08 * height,
      opacity: brightness * (dark ? 0.55 : 1),
    })),
  )
  return (
    <Drifting way={way} duration={LIGHTNING_MS} inUse={inUse}>
      <WeatherSheet shapes={shapes} {...size} />
    </Drifting>
  )
}
