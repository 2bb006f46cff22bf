/*
 * Checks the weather service against a faked `fetch`, and the choice of map effect against a small
 * table. `serve` sets the addresses and answers, then `ask` makes the request, so `serve` has to
 * come first.
 */
import {mapWeatherEffect} from './map-weather-effect'
import {weatherService} from './weather-service'

/**
 * The second day has no weather code and must be dropped, so one day is expected. Code 4 has no
 * words of its own and reads `阴`.
 */
const daily = {
  time: ['2027-01-01', '2027-01-02'],
  weather_code: [4, null],
  temperature_2m_max: [2.5, 3],
  temperature_2m_min: [-2.5, 1],
  precipitation_probability_max: [null, 10],
}
/**
 * Chosen for the rounding: -0.4 becomes 0 and 40.5 becomes 41.
 */
const now = {temperature_2m: -0.4, relative_humidity_2m: 40.5, weather_code: 3, wind_speed_10m: 39.9}
const answer = (body: unknown, ok = true) => ({ok, json: async () => body}) as Response

/**
 * Without `airQuality` the second request fails as if there were no signal.
 */
function serve(forecast: Response, airQuality?: number) {
  process.env.EXPO_PUBLIC_WEATHER_URL = 'https://weather.example'
  process.env.EXPO_PUBLIC_AIR_QUALITY_URL = 'https://air.example'
  globalThis.fetch = jest.fn(async (address) => {
    if (String(address).startsWith('https://weather.example/v1/forecast?latitude=37.41485&')) return forecast
    if (airQuality === undefined) throw new Error('no signal')
    return answer({current: {us_aqi: airQuality}})
  })
}
const ask = () => weatherService.getWeather(37.41485, 113.8)

test('the weather comes in whole degrees and in words, and the person stays unknown', async () => {
  serve(answer({current: now, daily}), 50.5)
  expect(await ask()).toMatchObject({
    temperature: 0,
    humidity: 41,
    conditionText: '多云',
    airQuality: '良',
    forecast: [{conditionText: '阴', temperatureMax: 3, temperatureMin: -2, precipitationProbability: 0}],
  })
  const [, options] = jest.mocked(fetch).mock.calls[0] ?? []
  // A header or credentials among the options would fail here.
  expect(options).toEqual({signal: undefined})
})

test('air that nobody measured takes nothing away, a forecast that can’t be used is told', async () => {
  serve(answer({current: now, daily}))
  expect(await ask()).toMatchObject({airQuality: '暂无'})
  serve(answer({current: now, daily}, false), 20)
  await expect(ask()).rejects.toThrow('天气服务暂时不可用')
  // Code 4 passes for a day but not for the present, and a temperature is required.
  for (const wrong of [{weather_code: 4}, {temperature_2m: null}]) {
    serve(answer({current: {...now, ...wrong}, daily}), 20)
    await expect(ask()).rejects.toThrow('天气数据暂不可用')
  }
})

// 40 is the first speed that counts as strong, and rain keeps its own effect even at 60.
test.each([
  ['rain', 60, 1],
  ['cloudy', 40, 5],
  ['cloudy', 39.9, 3],
  ['clear', 45, 5],
  ['clear', undefined, 0],
] as const)('%s with a wind of %s km/h plays effect %d', (condition, windSpeed, effect) =>
  expect(mapWeatherEffect({condition, windSpeed})).toBe(effect),
)
