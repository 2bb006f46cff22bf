import {type Context, Hono} from 'hono'
import {cors} from 'hono/cors'
import {createHash} from 'node:crypto'
import {DAY_MS, shanghaiDay, shanghaiTime} from '@/api/schema/values/times'

type Weather = 'clear' | 'cloudy' | 'fog' | 'wind' | 'rain' | 'storm' | 'snow'

const codes: Record<Weather, number> = {clear: 0, cloudy: 2, wind: 2, fog: 45, rain: 63, snow: 73, storm: 95}

const winter: Weather[] = ['clear', 'clear', 'clear', 'cloudy', 'cloudy', 'fog', 'wind', 'snow', 'snow']
const spring: Weather[] = ['clear', 'clear', 'clear', 'cloudy', 'cloudy', 'wind', 'wind', 'rain']
const summer: Weather[] = ['clear', 'clear', 'cloudy', 'cloudy', 'rain', 'rain', 'rain', 'storm']
const autumn: Weather[] = ['clear', 'clear', 'clear', 'cloudy', 'cloudy', 'fog', 'rain', 'wind']

/** What each month of the county is like, from January on: its usual night and day, and what its days bring. */
const months: [night: number, day: number, days: Weather[]][] = [
  [-12, 2, winter],
  [-9, 5, winter],
  [-2, 12, spring],
  [5, 20, spring],
  [10, 25, spring],
  [15, 28, summer],
  [18, 28, summer],
  [16, 27, summer],
  [11, 23, autumn],
  [4, 17, autumn],
  [-4, 9, autumn],
  [-10, 3, winter],
]

/** Everybody has the same weather on the same day. */
function weatherOn(date: string, wish?: string) {
  const [first = 0, second = 0, third = 0] = createHash('sha256').update(date).digest()
  const [night, day, usual] = months[Number(date.slice(5, 7)) - 1] ?? [0, 0, spring]
  const weather = (wish && wish in codes ? wish : usual[first % usual.length]) as Weather
  const falls = weather === 'rain' || weather === 'snow' || weather === 'storm'
  const shift = (second % 7) - 3
  return {
    code: codes[weather],
    min: night + shift,
    max: day + shift - (falls ? 5 : 0),
    wind: weather === 'wind' ? 46 : weather === 'storm' ? 32 : 4 + (third % 12),
    humidity: falls || weather === 'fog' ? 90 : 40 + (third % 25),
    precipitation: falls ? 85 : third % 20,
    air: weather === 'fog' ? 140 : 35 + (second % 60),
  }
}

function forecast(context: Context) {
  // Whoever tries the app out may wish for a kind of weather.
  const wish = context.req.query('weather')
  const now = Date.now()
  const dates = [0, 1, 2].map((later) => shanghaiDay(now + later * DAY_MS))
  const today = weatherOn(shanghaiDay(now), wish)
  const days = [today, ...dates.slice(1).map((date) => weatherOn(date))]
  // Warmest at three in the afternoon.
  const warmth = (1 + Math.cos(((Number(shanghaiTime(now).slice(11, 13)) - 15) / 12) * Math.PI)) / 2
  return context.json({
    current: {
      temperature_2m: Math.round((today.min + (today.max - today.min) * warmth) * 10) / 10,
      relative_humidity_2m: today.humidity,
      weather_code: today.code,
      wind_speed_10m: today.wind,
    },
    daily: {
      time: dates,
      weather_code: days.map(({code}) => code),
      temperature_2m_max: days.map(({max}) => max),
      temperature_2m_min: days.map(({min}) => min),
      precipitation_probability_max: days.map(({precipitation}) => precipitation),
    },
  })
}

/** Made up by season and day, and open to all as a weather service is. */
export const weather = () =>
  new Hono()
    .use(cors())
    .get('/forecast', forecast)
    .get('/air-quality', (context) => context.json({current: {us_aqi: weatherOn(shanghaiDay()).air}}))
