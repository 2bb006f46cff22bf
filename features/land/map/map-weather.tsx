import {memo, useEffect, useMemo} from 'react'
import {
  cancelAnimation,
  type SharedValue,
  useDerivedValue,
  useReducedMotion,
  useSharedValue,
  withDelay,
  withRepeat,
  withSequence,
  withTiming,
} from 'react-native-reanimated'
import {useIsInFront} from '@/shell/pages/use-in-front'
import {useAppTheme} from '@/shell/theme'
import {useLoop} from './use-loop'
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
import {LoopingSheet, type LoopingSheetProps, WeatherSheet, WeatherStage} from './weather-sheet'

/** What plays over the map: 0 nothing, 1 rain, 2 snow, 3 clouds, 4 fog, 5 wind, 6 a thunderstorm. */
export type MapEffect = 0 | 1 | 2 | 3 | 4 | 5 | 6

type MapWeatherProps = {
  weather: MapEffect
  /** The map's size in points. */
  width: number
  height: number
}
type SceneProps = {dark: boolean; width: number; height: number; inUse: boolean}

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
  if (!weather || width <= 0 || height <= 0 || isStill) return null
  const scene = {dark, width, height, inUse}
  const air = airOf[weather]
  return (
    <WeatherStage key={weather} width={width} height={height} opacity={dark ? 0.85 : 1}>
      {air && <AirWeather {...scene} air={air} strength={weather === 2 && dark ? 0.3 : 1} />}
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
  const sheet = {
    shapes,
    width: width + 2 * margin,
    height: 2 * height,
    from: {x: -margin, y: -height},
    to: {x: drift - margin, y: 0},
    duration: fall.duration,
    inUse,
  }
  return isRain ? <LoopingSheet {...sheet} /> : <SwayingSheet {...sheet} index={index} />
}

function SwayingSheet({from, to, duration, inUse, index, ...sheet}: LoopingSheetProps & {index: number}) {
  const phase = useLoop(duration, inUse)
  const sway = useLoop(6500 + 1900 * index, inUse)
  const motion = useDerivedValue(() => ({
    x: from.x + Math.sin(2 * Math.PI * sway.get() + 1.7 * index) * (7 + 5 * index),
    y: from.y + phase.get() * (to.y - from.y),
    opacity: 1,
  }))
  return <WeatherSheet {...sheet} motion={motion} />
}

type AirWeatherProps = SceneProps & {air: Air; strength: number}

function AirWeather({air, inUse, ...scene}: AirWeatherProps) {
  const {patches, period} = airs[air]
  const phase = useLoop(period, inUse)
  return Array.from({length: patches}, (_, index) => (
    <AirPatch key={index} {...scene} air={air} index={index} phase={phase} />
  ))
}

/** The shade of a cloud reaches a little below its patch, and would end in a straight line there. */
const PATCH_REACH = 1.05

type AirPatchProps = Omit<AirWeatherProps, 'inUse'> & {index: number; phase: SharedValue<number>}

function AirPatch({dark, width, height, air, strength, index, phase}: AirPatchProps) {
  const size = patchSize(air, index, width, height)
  const {width: patchWidth, height: patchHeight} = size
  const motion = useDerivedValue(() => {
    const progress = (phase.get() * (1 + (index % 3)) + 0.317 * index) % 1
    const wave = 2 * Math.PI * progress
    if (air === 'wind' || air === 'storm') {
      const top = height * (0.12 + ((0.271 * index) % 0.72))
      const fade = Math.min(1, 6 * progress, 6 * (1 - progress))
      return {
        x: progress * (width + patchWidth) - patchWidth,
        y: top + Math.sin(wave) * (air === 'wind' ? 8 : 18),
        opacity: strength * fade * (air === 'wind' ? 0.6 : 0.5),
      }
    }
    const isFog = air === 'fog'
    const top = height * (isFog ? 0.155 : 0.2) * index - 0.18 * patchHeight
    return {
      x: isFog ? width * (0.12 * Math.sin(wave + 0.8 * index) - 0.6) : width * (0.22 * Math.sin(wave) - 0.4),
      y: top + (isFog ? 10 : 20) * Math.cos(wave + index),
      opacity:
        strength * (isFog ? 0.72 + 0.06 * Math.sin(wave + index) : 0.58 + 0.1 * Math.sin(wave + index)),
    }
  })
  const shapes = useMemo(
    () => patchShapes(air, index, {width: patchWidth, height: patchHeight}, dark),
    [air, index, patchWidth, patchHeight, dark],
  )
  return <WeatherSheet shapes={shapes} {...size} height={PATCH_REACH * patchHeight} motion={motion} />
}

function StormLightning({dark, width, height, inUse}: SceneProps) {
  const flash = useSharedValue(0)
  useEffect(() => {
    if (!inUse) return
    const flashes = withSequence(
      withDelay(8500, withTiming(0.65, {duration: 100})),
      withTiming(0, {duration: 550}),
      withDelay(4300, withTiming(0.4, {duration: 120})),
      withTiming(0, {duration: 650}),
    )
    flash.set(withRepeat(flashes, -1))
    return () => {
      cancelAnimation(flash)
      flash.set(0)
    }
  }, [flash, inUse])
  const size = {width: 0.42 * width, height: 0.28 * height}
  const motion = useDerivedValue(() => ({
    x: 0.5 * width,
    y: 0.08 * height,
    opacity: flash.get() * (dark ? 0.55 : 1),
  }))
  const shapes = useMemo(() => lightningShapes(0.42 * width, 0.28 * height), [width, height])
  return <WeatherSheet shapes={shapes} {...size} motion={motion} />
}
