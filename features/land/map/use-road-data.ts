/*
 * Follows the camera and loads features once it rests. A change of cell cancels the running load
 * and starts a new wait; then the load is skipped if the last answer still covers the view.
 * Otherwise the kept copy is shown, pages are laid over it, and the complete answer replaces both.
 */
import {useEffect, useRef, useState} from 'react'
import {type SharedValue, useAnimatedReaction} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import {type PlanePoint, unprojectMapPoint} from '@/api/schema/land/land-geometry'
import {
  type Bbox,
  featureDataBounds,
  type MapFeature,
  type MapFeatureData,
} from '@/api/schema/land/map-features'
import {onLineBack} from '@/api/wire/line-back'
import {type LandCamera, VIEW_WIDTH} from './land-camera'
import {isFresh, loadRoadData, readRoadData} from './road-data'

const REST_MS = 300
/** The map asks for this much more than is seen on every side. */
const MARGIN = 0.15

/**
 * `Loaded` is what gets drawn and may be partial or old. `Shown` holds a complete answer only, as
 * the cover check relies on it.
 */
type Loaded = {features: MapFeature[]; zoom: number}
type Shown = {data: MapFeatureData; zoom: number}

/** What part of the map a camera means. It changes in steps, so that small moves load nothing. */
function cellOf({x, y, scale}: LandCamera) {
  'worklet'
  // Four steps to each doubling of the scale. Scale 1 gives step 0 and cells of 64 world units,
  // scale 2 gives step 4 and cells of 32, so a cell stays about equally large on the screen.
  const step = Math.round(4 * Math.log2(scale))
  const size = 64 / 2 ** (step / 4)
  return `${Math.floor(x / size)} ${Math.floor(y / size)} ${step}`
}

function areaOf({x, y, scale}: LandCamera, unit: number, height: number) {
  const [viewWidth, viewHeight] = [VIEW_WIDTH / scale, height / unit / scale]
  const corner = (side: number): PlanePoint => [x + side * viewWidth, y + side * viewHeight]
  const northWest = unprojectMapPoint(corner(-MARGIN))
  const southEast = unprojectMapPoint(corner(1 + MARGIN))
  // West, south, east, north. World y grows southward, so the corner with the smaller y has the
  // higher latitude.
  const bbox = [northWest.longitude, southEast.latitude, southEast.longitude, northWest.latitude]
  return {
    bbox: bbox.map((degrees) => Number(degrees.toFixed(4))) as Bbox,
    zoom: Math.max(8, Math.min(20, Math.round(17 + Math.log2(scale * unit)))),
  }
}

/** Whether all that is seen was loaded for this zoom a moment ago. */
function isCovered({data, zoom}: Shown, camera: LandCamera, unit: number, height: number) {
  const {x, y, width, height: south} = featureDataBounds(data)
  return (
    isFresh(data) &&
    zoom === areaOf(camera, unit, height).zoom &&
    camera.x >= x &&
    camera.y >= y &&
    camera.x + VIEW_WIDTH / camera.scale <= x + width &&
    camera.y + height / unit / camera.scale <= y + south
  )
}

/** What has come so far, over what was there. */
function withOlder(newer: MapFeature[], older: MapFeature[]) {
  // Where both have a feature, the newer one wins.
  const ids = new Set(newer.map(({id}) => id))
  return [...newer, ...older.filter(({id}) => !ids.has(id))]
}

/** Roads and water for where the camera rests. What is shown stays until there is something better. */
export function useRoadData(camera: SharedValue<LandCamera>, unit: number, height: number, center: string) {
  const [loaded, setLoaded] = useState<Loaded>()
  const [error, setError] = useState('')
  const shown = useRef<Shown>(undefined)
  const running = useRef<{timer: ReturnType<typeof setTimeout>; abort: AbortController}>(undefined)

  function stop() {
    clearTimeout(running.current?.timer)
    running.current?.abort.abort()
  }
  async function load({signal}: AbortController) {
    if (shown.current && isCovered(shown.current, camera.get(), unit, height)) return
    // Until this load is complete nothing counts as covering the view, so one that fails or is
    // cancelled is not mistaken for a finished one.
    shown.current = undefined
    const {bbox, zoom} = areaOf(camera.get(), unit, height)
    // Null says that the disk was already read; undefined would make loadRoadData read it again.
    const kept = readRoadData(bbox, zoom) ?? null
    if (kept) setLoaded({features: kept.features, zoom})
    setError('')
    try {
      const showPage = ({features}: MapFeatureData) => {
        if (!signal.aborted)
          setLoaded((last) => ({features: withOlder(features, last?.features ?? []), zoom}))
      }
      const data = await loadRoadData(bbox, zoom, signal, showPage, kept)
      // A load that was replaced meanwhile must not overwrite the newer state.
      if (signal.aborted) return
      shown.current = {data, zoom}
      setLoaded({features: data.features, zoom})
    } catch (failure) {
      if (!signal.aborted) setError((failure instanceof Error && failure.message) || '道路水系加载失败')
    }
  }
  function schedule() {
    stop()
    const abort = new AbortController()
    running.current = {abort, timer: setTimeout(() => void load(abort), REST_MS)}
  }

  useAnimatedReaction(
    () => cellOf(camera.get()),
    (cell, last) => {
      // The first run has no last cell and is passed over: the effect below starts the first load.
      if (last !== null && cell !== last) scheduleOnRN(schedule)
    },
  )
  // Lets the effects call the newest `schedule` without running at each render. The effect that
  // renews it must stand before the one that calls it, as effects run in order.
  const restart = useRef(schedule)
  useEffect(() => {
    restart.current = schedule
  })
  useEffect(() => {
    restart.current()
    return () => {
      // A new centre or view size, like leaving the map, cancels the load and drops the features,
      // so old roads don't remain around another centre.
      clearTimeout(running.current?.timer)
      running.current?.abort.abort()
      shown.current = undefined
      setLoaded(undefined)
    }
  }, [center, unit, height])
  useEffect(() => {
    if (error) return onLineBack(() => restart.current())
  }, [error])

  return {features: loaded?.features, zoom: loaded?.zoom ?? 17, error, retry: schedule}
}
