/*
 * Fetches the weather for a point when its screen comes to the front, then every 15 minutes, when
 * the app becomes active, and when the line returns after a failure. Each `refresh` aborts the one
 * before it, and `request` tells which answer still counts. Results carry the place they were
 * asked for, so another point's weather is not shown.
 */
import {useFocusEffect} from 'expo-router'
import {useState} from 'react'
import {AppState} from 'react-native'
import type {Coordinate} from '@/api/schema/land/land-geometry'
import {onLineBack} from '@/api/wire/line-back'
import {type WeatherReport, weatherService} from './weather-service'

const REFRESH_MS = 15 * 60 * 1000
/**
 * After 12 seconds the request is aborted, which ends in the state `error`.
 */
const PATIENCE_MS = 12000

export type ParcelWeather = {state: 'unavailable' | 'loading' | 'ready' | 'error'; weather?: WeatherReport}

/** The weather at a point, kept fresh while its screen is in front. */
export function useParcelWeather(point?: Coordinate | null): ParcelWeather {
  const {latitude, longitude} = point ?? {}
  const place = `${latitude}:${longitude}`
  const [latest, setLatest] = useState<ParcelWeather & {place: string}>()

  useFocusEffect(() => {
    if (latitude === undefined || longitude === undefined) return
    let request: AbortController | undefined
    let patience: ReturnType<typeof setTimeout> | undefined
    let hasFailed = false
    const stop = () => {
      clearTimeout(patience)
      request?.abort()
    }

    async function refresh(lat: number, lon: number) {
      if (AppState.currentState !== 'active') return
      stop()
      hasFailed = false
      const current = (request = new AbortController())
      patience = setTimeout(() => current.abort(), PATIENCE_MS)
      setLatest({place, state: 'loading'})
      const answer = await weatherService
        .getWeather(lat, lon, current.signal)
        .then((weather): ParcelWeather => ({state: 'ready', weather}))
        .catch((): ParcelWeather => ({state: 'error'}))
      // An aborted request still settles, as an error, and must not overwrite its successor.
      if (request !== current) return
      clearTimeout(patience)
      hasFailed = answer.state === 'error'
      setLatest({place, ...answer})
    }

    void refresh(latitude, longitude)
    const timer = setInterval(() => void refresh(latitude, longitude), REFRESH_MS)
    const app = AppState.addEventListener('change', (state) => {
      if (state === 'active') void refresh(latitude, longitude)
      else stop()
    })
    const stopListening = onLineBack(() => {
      if (hasFailed) void refresh(latitude, longitude)
    })
    return () => {
      stop()
      stopListening()
      // Makes the request just aborted fail the comparison in `refresh`, so its error is not
      // stored after leaving.
      request = undefined
      clearInterval(timer)
      app.remove()
    }
  })

  if (!point) return {state: 'unavailable'}
  // After a change of point the old answer counts as loading.
  return latest?.place === place ? latest : {state: 'loading'}
}
