/*
 * Gives two accounts a home village and one of them a set of sample parcels. Villages are looked
 * up by name in the county's places, and the short field descriptions are filled out to complete
 * parcels around the home's coordinates. The home is saved first, then the parcels one by one
 * through the same land object. Parcel ids come from the position in the list, so reordering the
 * fields changes which id a field gets.
 */
import {type Coordinate, generateLandPolygon, offsetParcelCenter} from '@/api/schema/land/land-geometry'
import {freezeParcelLayouts} from '@/api/schema/land/land-layout'
import type {LandParcel, VillageLocation} from '@/api/schema/land/land-parcel'
import {openLand} from '@/server/land/land-records'
import {countyPlaces} from '@/server/places/county'
import {found} from '@/server/refusal'
import type {Server} from '@/server/server'
import {personNamed} from './people'

function villageNamed(name: string): VillageLocation {
  // Only the name is compared, so the first place wins if two share it. The fixed province, city
  // and county below fit because the search covers this county's places alone.
  const {town, latitude, longitude} = found(
    countyPlaces.find((place) => place.name === name),
    name,
  )
  return {province: '山西省', city: '晋中市', county: '昔阳县', town, village: name, latitude, longitude}
}

/**
 * Name, area and crop are required. Whatever else a field states replaces the default that
 * parcelsAt would give it.
 */
type Field = Pick<LandParcel, 'name' | 'area' | 'crop'> & Partial<LandParcel>

const fields: Field[] = [
  {name: '东河滩', area: 12, crop: '玉米', description: '挨着松溪河，三轮车能开到地头。'},
  {name: '南坡梯田', area: 5.5, leasedArea: 5.5, lessor: '马福顺', crop: '谷子'},
  {name: '村西水浇地', area: 6, rentedOutArea: 6, tenant: '刘根山', rentEnd: '2027-10-31', crop: '大豆'},
  {
    name: '北沟口',
    area: 10,
    leasedArea: 4,
    lessor: '张桂花',
    rentedOutArea: 2,
    tenant: '孙翠萍',
    rentEnd: '2026-12-31',
    crop: '玉米，马铃薯',
  },
  {name: '旧场院', area: 1.2, crop: '休耕', mapHidden: true},
  {
    name: '坡顶苹果园',
    area: 3.8,
    crop: '苹果',
    boundarySource: 'surveyed',
    description: '去年请人量过，西边以水渠为界。',
    polygon: [
      {latitude: 37.59631, longitude: 113.688511},
      {latitude: 37.596352, longitude: 113.689183},
      {latitude: 37.596146, longitude: 113.689237},
      {latitude: 37.595982, longitude: 113.689185},
      {latitude: 37.595916, longitude: 113.688563},
    ],
  },
  {name: '屋后菜园', area: 0.1, crop: '白菜、萝卜'},
  {name: '大梁上', area: 60, leasedArea: 60, lessor: '河湾村委会', crop: '高粱'},
]

/**
 * Averages the corners, not the enclosed area. The five corners of the orchard give about
 * 37.596141, 113.688936. An empty polygon would divide by zero and give NaN.
 */
const middleOf = (polygon: Coordinate[]): Coordinate => ({
  latitude: polygon.reduce((sum, {latitude}) => sum + latitude, 0) / polygon.length,
  longitude: polygon.reduce((sum, {longitude}) => sum + longitude, 0) / polygon.length,
})

function parcelsAt(home: VillageLocation, userId: string) {
  const parcels = fields.map((field, index): LandParcel => {
    const id = `demo-land-${index + 1}`
    const center = field.polygon ? middleOf(field.polygon) : offsetParcelCenter(home, index, id)
    // The field is spread last so that its own values win: the orchard keeps its measured polygon
    // and 'surveyed', while the others stay 'estimated'. The location takes the parcel's centre
    // over the home's coordinates, which live on in villageCenter. Owned area is the total less
    // what is leased in, so 10 with 4 leased gives 6; the 2 rented out are not taken off.
    return {
      id,
      userId,
      location: {...home, ...center},
      villageCenter: {latitude: home.latitude, longitude: home.longitude},
      ownedArea: field.area - (field.leasedArea ?? 0),
      leasedArea: 0,
      status: 'growing',
      boundarySource: 'estimated',
      polygon: generateLandPolygon(center, field.area, id),
      ...field,
    }
  })
  // Layouts are worked out for the whole list together, before any parcel is saved.
  return freezeParcelLayouts(parcels, home)
}

/** One has land of every kind, one a village without any, and the third begins from nothing. */
export function seedLand({records}: Server) {
  const begin = (name: string, village: string) => {
    const user = personNamed(name)
    const home = villageNamed(village)
    const land = openLand(records, user)
    land.saveHome(home, {mutationId: 'demo', expectedVersion: 0})
    return {land, home, user}
  }
  const {land, home, user} = begin('赵建国', '河湾村')
  for (const parcel of parcelsAt(home, user.id)) land.save(parcel, {mutationId: 'demo', expectedVersion: 0})
  begin('李秀兰', '西大街村')
}
