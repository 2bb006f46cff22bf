import {useSyncExternalStore} from 'react'
import {shanghaiDay, shanghaiTime} from '@/api/schema/values/times'
import {serverNow} from '@/api/wire/server-clock'

function everyMinute(look: () => void) {
  const clock = setInterval(look, 60 * 1000)
  return () => clearInterval(clock)
}

/** The day in the village, as "2026-12-17". Who leaves the app open over night sees the next one come. */
export const useToday = () => useSyncExternalStore(everyMinute, () => shanghaiDay(serverNow()))

/** The village's time, as "2026-12-17T19:13". */
export const useThisMinute = () =>
  useSyncExternalStore(everyMinute, () => shanghaiTime(serverNow()).slice(0, 16))
