import {memo} from 'react'
import {View} from 'react-native'

/** What plays over the map: 0 nothing, 1 rain, 2 snow, 3 clouds, 4 fog, 5 wind, 6 a thunderstorm. */
export type MapEffect = 0 | 1 | 2 | 3 | 4 | 5 | 6

type MapWeatherProps = {
  dark?: boolean
  weather: MapEffect
  /** The map's size in points. */
  width: number
  height: number
}

/** The weather over the land. */
export const MapWeather = memo(function MapWeather({weather, width, height}: MapWeatherProps) {
  if (!weather || width <= 0 || height <= 0) return null
  return <View pointerEvents="none" style={{position: 'absolute', width, height}} />
})
