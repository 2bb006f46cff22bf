import type {MapEffect} from '@/features/land/map/map-weather'
import type {WeatherReport} from './weather-service'

const STRONG_WIND_KMH = 40

const effects = {storm: 6, rain: 1, snow: 2, fog: 4} as const

/** What plays over the map in this weather. Wind shows only where nothing falls or hides the land. */
export function mapWeatherEffect(report?: Pick<WeatherReport, 'condition' | 'windSpeed'>): MapEffect {
  if (!report) return 0
  const {condition, windSpeed = 0} = report
  if (condition !== 'clear' && condition !== 'cloudy') return effects[condition]
  if (windSpeed >= STRONG_WIND_KMH) return 5
  return condition === 'cloudy' ? 3 : 0
}
