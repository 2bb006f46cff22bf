/*
 * Derives from the parcels and the home village what the map needs to place things: centre,
 * visible parcels, overview bounds, name and ripple radius. The centre is found first, since
 * layout, bounds and ripple all start from it. A new `parcels` array counts as a change even with
 * equal contents.
 */
import {useMemo} from 'react'
import {projectMapPoint} from '@/api/schema/land/land-geometry'
import {layoutSchematicParcels, type ProjectedParcel} from '@/api/schema/land/land-layout'
import {type LandParcel, totals, type VillageLocation} from '@/api/schema/land/land-parcel'
import {overviewMapBounds} from './land-camera'
import {mapBounds, mapCenter} from './map-region'

/** The rings from the village reach over all land, and at least this far. */
const LEAST_RIPPLE = 650

/**
 * Distance to the farthest corner plus 120: a corner at 600 gives 720, while one at 500 gives 620
 * and is raised to 650.
 */
const rippleRadius = (parcels: ProjectedParcel[], centerX: number, centerY: number) =>
  parcels
    .flatMap(({projected}) => projected)
    .reduce((most, [x, y]) => Math.max(most, Math.hypot(x - centerX, y - centerY) + 120), LEAST_RIPPLE)

/** Where everything lies. It is kept by hand: the map is painted anew for every new layout. */
export const useLandLayout = (
  parcels: LandParcel[],
  homeVillage: VillageLocation | null | undefined,
  aspect: number,
) =>
  useMemo(() => {
    const center = mapCenter(parcels, homeVillage)
    const [centerX, centerY] = projectMapPoint(center)
    const laidOut = layoutSchematicParcels(parcels, [centerX, centerY], Boolean(homeVillage))
    // The index is taken before hidden parcels are dropped, so hiding one doesn't change the look
    // of the others.
    const visible = laidOut
      .map((item, index) => ({...item, look: item.parcel.layout?.slot ?? index}))
      .filter(({parcel}) => !parcel.mapHidden)
    return {
      center,
      centerX,
      centerY,
      visible,
      bounds: overviewMapBounds(mapBounds(center, visible), aspect),
      homeName: homeVillage?.village || parcels[0]?.location.village || '',
      ripple:
        visible.length > 0 && !totals(visible.map(({parcel}) => parcel)).allRented
          ? rippleRadius(visible, centerX, centerY)
          : undefined,
    }
  }, [parcels, homeVillage, aspect])

export type LandLayout = ReturnType<typeof useLandLayout>
