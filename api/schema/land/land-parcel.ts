import {z} from 'zod'
import {nullAsAbsent} from '@/api/schema/values/null-as-absent'
import {cropValueForSave} from './land-crops'
import {type Coordinate, generateLandPolygon, validCoordinate} from './land-geometry'

const coordinateSchema = z.custom<Coordinate>(validCoordinate)
const addressPart = z.string().max(120).regex(/\S/)

const village = {
  province: addressPart,
  city: addressPart,
  county: addressPart,
  town: addressPart,
  village: addressPart,
  latitude: z.number().min(-85).max(85),
  longitude: z.number().min(-180).max(180),
}
export type VillageLocation = z.infer<z.ZodObject<typeof village>>
export const villageLocationSchema: z.ZodType<VillageLocation> = z.looseObject(village)

export const isVillageLocation = (value: unknown): value is VillageLocation =>
  villageLocationSchema.safeParse(value).success

/** Where a parcel is drawn. Once it has a place, it never moves by itself. */
const layoutSchema = z.looseObject({
  version: z.literal(1),
  space: z.literal('web-mercator-z17-local'),
  anchor: coordinateSchema,
  /** The outline in world pixels from the anchor. */
  ring: z.array(z.tuple([z.number(), z.number()])),
  /** Measured land lies at its true place and takes none. */
  slot: nullAsAbsent(z.int().min(0)),
})
export type ParcelLayout = {
  version: 1
  space: 'web-mercator-z17-local'
  anchor: Coordinate
  ring: [x: number, y: number][]
  slot?: number
}

const area = nullAsAbsent(z.number().min(0))
const addressText = z
  .string()
  .nullish()
  .transform((text) => text ?? '')

const parcel = {
  id: z.string().min(1),
  userId: z.string(),
  name: z.string(),
  location: z.looseObject({
    ...village,
    province: addressText,
    city: addressText,
    county: addressText,
    town: addressText,
    village: addressText,
  }) as z.ZodType<VillageLocation>,
  villageCenter: nullAsAbsent(coordinateSchema),
  /** All areas are in mu. This is the own and the leased land together. */
  area: z.number().positive(),
  ownedArea: area,
  leasedArea: area,
  lessor: nullAsAbsent(z.string()),
  crop: z
    .string()
    .nullish()
    .transform((text) => text ?? ''),
  status: z
    .string()
    .nullish()
    .transform((text) => text ?? 'growing'),
  /** "estimated", "system_generated" or "surveyed". */
  boundarySource: z
    .string()
    .nullish()
    .transform((text) => text ?? 'estimated'),
  polygon: z.array(coordinateSchema),
  layout: nullAsAbsent(layoutSchema as z.ZodType<ParcelLayout>),
  description: nullAsAbsent(z.string()),
  mapHidden: nullAsAbsent(z.boolean()),
  /** A part of the own land. */
  rentedOutArea: area,
  tenant: z.unknown().optional(),
  rentEnd: z.unknown().optional(),
  /** The server's, once it has the parcel. */
  version: nullAsAbsent(z.int()),
}
export type LandParcel = z.infer<z.ZodObject<typeof parcel>>
/** Fields that are not listed stay with the parcel: it is the person's own land. */
export const landParcelSchema = z.looseObject(parcel) as z.ZodType<LandParcel>
/** As the server answers it. */
export const versionedParcelSchema = z.looseObject({...parcel, version: z.int()}) as z.ZodType<
  LandParcel & {version: number}
>

/** To a tenth of a mu, halves upward. */
export const roundArea = (value: number) => Math.floor(10 * value + 0.5) / 10

type Areas = Pick<LandParcel, 'area' | 'ownedArea' | 'leasedArea' | 'rentedOutArea'>

/** Who holds a parcel and who farms it, in mu. */
export function tenure(parcel: Areas) {
  const leased = parcel.leasedArea ?? 0
  const owned = parcel.ownedArea ?? parcel.area - leased
  const rented = parcel.rentedOutArea ?? 0
  return {owned, leased, rented, self: roundArea(owned - rented), operated: roundArea(parcel.area - rented)}
}

export function totals(parcels: readonly Areas[]) {
  const parts = parcels.map(tenure)
  const owned = roundArea(parts.reduce((sum, part) => sum + part.owned, 0))
  const operated = roundArea(parts.reduce((sum, part) => sum + part.operated, 0))
  const farmsNothing = parts.every(({leased, self}) => leased === 0 && self === 0)
  return {owned, operated, allRented: owned > 0 && operated === 0 && farmsNothing}
}

export type ParcelEdit = {name: string; area: number; crop: string; description?: string | null}

function fail(message: string): never {
  throw new Error(message)
}

/** Fails with a sentence for the person who edits. */
export function editLandParcel(parcel: LandParcel, edit: ParcelEdit): LandParcel {
  const description = (edit.description ?? parcel.description ?? '').trim()
  if (description.length > 200) fail('地块描述最多200个字')
  const name = edit.name.trim()
  if (!name || name.length > 40) fail('请填写区域名称，最多40个字')
  const crop = cropValueForSave(edit.crop)
  if (!crop || crop.length > 40) fail('请填写种植作物，最多40个字')
  if (!(edit.area >= 0.1 && edit.area <= 10000)) fail('地块面积需在0.1至10000亩之间')
  if (Math.abs(edit.area * 10 - Math.round(edit.area * 10)) > 0.000001) fail('亩数最多保留一位小数')
  const area = roundArea(edit.area)
  const {leased, rented} = tenure(parcel)
  const taken = roundArea(leased + rented)
  if (area < taken) fail(`总面积不能小于已有租用和出租面积之和（${taken}亩）`)
  const keepsOutline = area === parcel.area || parcel.boundarySource === 'surveyed'
  return {
    ...parcel,
    name,
    area,
    crop,
    description,
    ownedArea: roundArea(area - leased),
    polygon: keepsOutline ? parcel.polygon : generateLandPolygon(parcel.location, area, parcel.id),
  }
}
