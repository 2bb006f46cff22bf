import {useSyncExternalStore} from 'react'
import {shanghaiDay, shanghaiTime} from '@/api/schema/values/times'
import {serverNow} from '@/api/wire/server-clock'

/** Who looks at the one clock. Every row of a list does. */
const looks = new Set<() => void>()
let clock: ReturnType<typeof setInterval> | undefined

function everyMinute(look: () => void) {
  looks.add(look)
  clock ??= setInterval(() => looks.forEach((lookAgain) => lookAgain()), 60 * 1000)
  return () => {
    looks.delete(look)
    if (looks.size) return
    clearInterval(clock)
    clock = undefined
  }
}

/** The day in the village, as "2026-12-17". Who leaves the app open over night sees the next one come. */
export const useToday = () => useSyncExternalStore(everyMinute, () => shanghaiDay(serverNow()))

/** The village's time, as "2026-12-17T19:13". */
export const useThisMinute = () =>
  useSyncExternalStore(everyMinute, () => shanghaiTime(serverNow()).slice(0, 16))
