import {generateLandPolygon} from '@/api/schema/land/land-geometry'
import {freezeParcelLayouts} from '@/api/schema/land/land-layout'
import type {LandParcel, VillageLocation} from '@/api/schema/land/land-parcel'

export const DRAFT_ID = 'new-parcel-preview'

/**
 * The parcel that is being entered, at the place that it will keep. The map shows neither its name nor its crop, and
 * would be painted anew with each letter.
 */
export function draftParcel(
  typedArea: string,
  homeVillage: VillageLocation,
  parcels: LandParcel[],
): LandParcel | undefined {
  const typed = Number(typedArea)
  const area = typed >= 0.1 && typed <= 10000 ? typed : 1
  const draft: LandParcel = {
    id: DRAFT_ID,
    userId: '',
    name: '新地块',
    location: homeVillage,
    villageCenter: homeVillage,
    area,
    ownedArea: area,
    crop: '',
    status: 'growing',
    boundarySource: 'estimated',
    polygon: generateLandPolygon(homeVillage, area, DRAFT_ID),
  }
  // What has no place takes none away.
  const placed = parcels.filter(({layout}) => layout)
  return freezeParcelLayouts([...placed, draft], homeVillage).at(-1)
}
