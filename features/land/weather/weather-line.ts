/*
 * Puts the weather, or the lack of it, into one short line.
 */
import {SEPARATOR, unbroken} from '@/features/land/unbroken'
import {mapWeatherEffect} from './map-weather-effect'
import type {ParcelWeather} from './use-parcel-weather'
import {isSampleWeather} from './weather-service'

/** Today's weather in a few words. */
export function weatherLine({weather, state}: ParcelWeather) {
  if (!weather) return state === 'loading' ? '正在获取天气…' : '天气暂不可用'
  const {conditionText, temperature} = weather
  // 5 is the effect for strong wind. The temperature then moves behind the wind: `多云`, `大风 12°`
  // instead of `多云 12°`.
  const isWindy = mapWeatherEffect(weather) === 5
  const parts = isWindy ? [conditionText, `大风 ${temperature}°`] : [`${conditionText} ${temperature}°`]
  return [isSampleWeather() ? '示例天气' : '今日', ...parts.map(unbroken)].join(SEPARATOR)
}
