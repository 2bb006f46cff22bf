/*
 * Asks two services for the forecast and the air quality of a point and turns the answers into one
 * report with Chinese words and whole numbers. The forecast is required: a bad status or an
 * unexpected shape throws a sentence. The air quality is extra, and any failure there becomes
 * `暂无`. Zod schemas check both answers before a value is used.
 */
import {z} from 'zod'
import {nullAsAbsent} from '@/api/schema/values/null-as-absent'
import {requireApiUrl} from '@/api/wire/environment'

type WeatherCondition = 'clear' | 'cloudy' | 'fog' | 'rain' | 'snow' | 'storm'

/** The weather services' codes, with the words for them. */
const kinds: {codes: number[]; condition: WeatherCondition; text: string}[] = [
  {codes: [0], condition: 'clear', text: '晴'},
  {codes: [1, 2, 3], condition: 'cloudy', text: '多云'},
  {codes: [45, 48], condition: 'fog', text: '有雾'},
  {codes: [51, 53, 55, 56, 57, 61, 63, 65, 66, 67, 80, 81, 82], condition: 'rain', text: '有雨'},
  {codes: [71, 73, 75, 77, 85, 86], condition: 'snow', text: '有雪'},
  {codes: [95, 96, 99], condition: 'storm', text: '雷雨'},
]
/**
 * Undefined for a code that is not listed; the schema below relies on that.
 */
const kindOf = (code: number) => kinds.find(({codes}) => codes.includes(code))

export function describeWeatherCode(code: number): {condition: WeatherCondition; text: string} {
  // The fallback serves the daily forecast, since an unlisted code for the present has already
  // been refused by the schema.
  const {condition, text} = kindOf(code) ?? {condition: 'cloudy', text: '阴'}
  return {condition, text}
}

/** The words for the American index, each up to its number. */
const airWords: [upTo: number, word: string][] = [
  [50, '优'],
  [100, '良'],
  [150, '轻度污染'],
  [200, '中度污染'],
]
/**
 * Takes the first bound that is not exceeded, so `airWords` must stay in rising order: 50 is `优`,
 * 50.5 is `良`, 201 is `较差`.
 */
const describeAirQuality = (index?: number) =>
  index === undefined ? '暂无' : (airWords.find(([upTo]) => index <= upTo)?.[1] ?? '较差')

/**
 * Gaps are allowed, so one missing value costs a day and not the whole forecast.
 */
const numbers = z.array(z.number().nullable())
/**
 * The present needs a temperature and a known code, while humidity and wind may be missing.
 */
const forecastSchema = z.object({
  current: z.object({
    temperature_2m: z.number(),
    weather_code: z.number().refine((code) => Boolean(kindOf(code))),
    relative_humidity_2m: nullAsAbsent(z.number()),
    wind_speed_10m: nullAsAbsent(z.number()),
  }),
  daily: z.object({
    time: z.array(z.string()),
    weather_code: numbers,
    temperature_2m_max: numbers,
    temperature_2m_min: numbers,
    precipitation_probability_max: numbers,
  }),
})
const airQualitySchema = z.object({current: z.object({us_aqi: nullAsAbsent(z.number())})})

/** Halves upward, below zero too. */
const round = (value: number) => Math.floor(value + 0.5)

/**
 * The daily lists run in parallel: position `day` in each belongs to the same date. Returning an
 * empty list from `flatMap` leaves that day out.
 */
function daysOf({time, ...daily}: z.infer<typeof forecastSchema>['daily']) {
  return time.flatMap((date, day) => {
    const [weatherCode, max, min] = [
      daily.weather_code[day],
      daily.temperature_2m_max[day],
      daily.temperature_2m_min[day],
    ]
    // `== null` also catches undefined, which a list shorter than `time` gives. A temperature of 0
    // passes. A missing chance of rain does not drop the day but counts as 0.
    if (weatherCode == null || max == null || min == null) return []
    const {condition, text} = describeWeatherCode(weatherCode)
    return {
      date,
      weatherCode,
      condition,
      conditionText: text,
      temperatureMax: round(max),
      temperatureMin: round(min),
      precipitationProbability: round(daily.precipitation_probability_max[day] ?? 0),
    }
  })
}

/** Unless other services are named, the local server makes the weather up. People dry grain by it, so it must say so. */
export const isSampleWeather = () => !process.env.EXPO_PUBLIC_WEATHER_URL
const forecastSite = () => process.env.EXPO_PUBLIC_WEATHER_URL || new URL(requireApiUrl()).origin
const airQualitySite = () => process.env.EXPO_PUBLIC_AIR_QUALITY_URL || new URL(requireApiUrl()).origin

/**
 * Both requests start together and share the signal. An abort rejects the whole call through the
 * forecast, although the air request swallows its own error.
 */
async function getWeather(latitude: number, longitude: number, signal?: AbortSignal) {
  const place = `latitude=${latitude}&longitude=${longitude}&timezone=auto`
  // Our own client would show the person's sign-in to strangers.
  const [answer, airQuality] = await Promise.all([
    fetch(
      `${forecastSite()}/v1/forecast?${place}&current=temperature_2m,relative_humidity_2m,weather_code,wind_speed_10m` +
        '&wind_speed_unit=kmh&daily=weather_code,temperature_2m_max,temperature_2m_min,precipitation_probability_max' +
        '&forecast_days=3',
      {signal},
    ),
    fetch(`${airQualitySite()}/v1/air-quality?${place}&current=us_aqi`, {signal})
      .then((air) => air.json())
      .catch(() => undefined),
  ])
  // Checked before the body is read, so an error page is not parsed as a forecast.
  if (!answer.ok) throw new Error('天气服务暂时不可用')
  const forecast = forecastSchema.safeParse(await answer.json())
  if (!forecast.success) throw new Error('天气数据暂不可用')
  const {current, daily} = forecast.data
  const {condition, text} = describeWeatherCode(current.weather_code)
  return {
    temperature: round(current.temperature_2m),
    /** In km/h. */
    windSpeed: current.wind_speed_10m,
    /** In percent. */
    humidity: current.relative_humidity_2m && round(current.relative_humidity_2m),
    weatherCode: current.weather_code,
    condition,
    conditionText: text,
    airQuality: describeAirQuality(airQualitySchema.safeParse(airQuality).data?.current.us_aqi),
    fetchedAt: new Date().toISOString(),
    /** Today first. */
    forecast: daysOf(daily),
  }
}
/**
 * Derived from the return value, so a field added above reaches the screens' types by itself.
 */
export type WeatherReport = Awaited<ReturnType<typeof getWeather>>

export const weatherService = {getWeather}
