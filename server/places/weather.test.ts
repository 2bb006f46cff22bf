/*
 * Reads the weather through the app's own service from the local server, once for the day and then
 * once for each kind.
 */
import {mapWeatherEffect} from '@/features/land/weather/map-weather-effect'
import {weatherService} from '@/features/land/weather/weather-service'
import {useLocalServer} from '@/server/test-device/app'

useLocalServer()

test('the app reads the weather of the day, and can be shown every kind', async () => {
  const today = await weatherService.getWeather(37.6, 113.7)
  expect(today.forecast).toHaveLength(3)
  expect(today.airQuality).not.toBe('暂无')

  const ask = globalThis.fetch
  const effects = []
  for (const kind of ['clear', 'rain', 'snow', 'cloudy', 'fog', 'wind', 'storm']) {
    // Cloudy and wind share the code 2, so only the wind speed tells these two apart.
    globalThis.fetch = (address) => ask(`${String(address)}&weather=${kind}`)
    effects.push(mapWeatherEffect(await weatherService.getWeather(37.6, 113.7)))
  }
  globalThis.fetch = ask
  expect(effects).toEqual([0, 1, 2, 3, 4, 5, 6])
})
