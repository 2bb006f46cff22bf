/*
 * Offers the kept villages at once and replaces them when the load is done. A retry, or the line
 * coming back after an error, raises `attempt`, which resets the state and starts the effect
 * again. The list is then narrowed by radius, bounds and name and projected to the world.
 */
import {useEffect, useMemo, useState} from 'react'
import {type Coordinate, projectMapPoint} from '@/api/schema/land/land-geometry'
import type {MapFeatureData, WorldRect} from '@/api/schema/land/map-features'
import {onLineBack} from '@/api/wire/line-back'
import {isInside, villagesWithinRadius} from './map-region'
import {loadNearbyVillages, readNearbyVillages} from './nearby-villages'

const TIMEOUT_MS = 40000

type Villages = {data?: MapFeatureData; status: 'loading' | 'ready' | 'error'; message: string}

/** Villages around the home village, without itself: at first those that were loaded before. */
export function useNearbyVillages(center: Coordinate, bounds: WorldRect, homeName: string) {
  // Taken apart so that a new `center` object with the same numbers doesn't start another load.
  const {latitude, longitude} = center
  const [attempt, setAttempt] = useState(0)
  const started = (): Villages => ({
    data: readNearbyVillages({latitude, longitude}),
    status: 'loading',
    message: '',
  })
  const [villages, setVillages] = useState(started)

  const key = `${latitude} ${longitude} ${attempt}`
  const [startedFor, setStartedFor] = useState(key)
  // Setting state while rendering makes React render again at once, so the villages of the former
  // centre are not shown for the new one.
  if (startedFor !== key) {
    setStartedFor(key)
    setVillages(started())
  }

  useEffect(() => {
    const abort = new AbortController()
    // The clean-up aborts as well, and its failure would look like a timeout. This flag keeps an
    // outdated load from writing its result or error over the next one.
    let isCurrent = true
    const timeout = setTimeout(() => abort.abort(), TIMEOUT_MS)
    loadNearbyVillages({latitude, longitude}, abort.signal)
      .then(
        (data) => isCurrent && setVillages({data, status: 'ready', message: ''}),
        (error: unknown) => {
          const reason = (error instanceof Error && error.message) || '周边村庄暂时加载失败'
          const message = abort.signal.aborted ? '村庄数据请求超时' : reason
          // The older villages stay on the map beside the error.
          if (isCurrent) setVillages(({data}) => ({data, status: 'error', message}))
        },
      )
      .finally(() => clearTimeout(timeout))
    return () => {
      isCurrent = false
      clearTimeout(timeout)
      abort.abort()
    }
  }, [latitude, longitude, attempt])

  const {data, status, message} = villages
  useEffect(() => {
    // Waits for the line only while there is an error; the new attempt sets the status back to
    // loading.
    if (status === 'error') return onLineBack(() => setAttempt((last) => last + 1))
  }, [status])
  const shown = useMemo(
    () =>
      villagesWithinRadius(data?.features ?? [], {latitude, longitude})
        .filter((village) => village.name !== homeName && isInside(bounds, village))
        .map((village) => {
          const [x, y] = projectMapPoint(village)
          return {...village, x, y}
        }),
    [data, latitude, longitude, homeName, bounds],
  )

  return {shown, status, message, license: data?.license, retry: () => setAttempt((last) => last + 1)}
}
