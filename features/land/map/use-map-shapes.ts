import {useMemo} from 'react'
import {featureShapes, groundShapes, parcelShapes, villageShapes} from './map-shapes'
import {parcelVisualTheme} from './parcel-visual-theme'
import type {LandLayout} from './use-land-layout'
import type {useRoadData} from './use-road-data'

type Drawn = {
  layout: LandLayout
  /** Of these parcels only, and without villages. */
  selectedParcelId: string | undefined
  draftParcelId: string | undefined
  villages: readonly {x: number; y: number}[]
  roads: Pick<ReturnType<typeof useRoadData>, 'features' | 'zoom'>
  dark: boolean
}

/** The land below the parcels, and the parcels. Kept by hand, each by itself: thousands of roads take their time. */
export function useMapShapes({layout, selectedParcelId, draftParcelId, villages, roads, dark}: Drawn) {
  const {centerX, centerY, bounds, visible} = layout
  const {x, y, width, height} = bounds
  const {features, zoom} = roads
  const empty = useMemo(
    () => groundShapes({x: x - centerX, y: y - centerY, width, height}, dark),
    [x, y, width, height, centerX, centerY, dark],
  )
  const roadsAndWater = useMemo(
    // What is closer than half a point of the screen is one line there.
    () => featureShapes(features ?? [], [centerX, centerY], dark, 2 ** (16 - zoom)),
    [features, zoom, centerX, centerY, dark],
  )
  const isOverview = selectedParcelId === undefined
  const below = useMemo(
    () => [
      ...empty,
      ...roadsAndWater,
      ...(isOverview
        ? villages.flatMap((village) => villageShapes([village.x - centerX, village.y - centerY], dark))
        : []),
    ],
    [empty, roadsAndWater, isOverview, villages, centerX, centerY, dark],
  )
  const parcels = useMemo(
    () =>
      visible
        .filter(({parcel}) => isOverview || parcel.id === selectedParcelId)
        .flatMap((item) => {
          const draft = item.parcel.id === draftParcelId ? {dark} : undefined
          return parcelShapes(item, [centerX, centerY], parcelVisualTheme(dark, item.look), draft)
        }),
    [visible, isOverview, selectedParcelId, draftParcelId, centerX, centerY, dark],
  )
  const all = useMemo(() => [...below, ...parcels], [below, parcels])
  return {below, parcels, all}
}
