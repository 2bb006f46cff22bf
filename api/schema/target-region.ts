import {z} from 'zod'

const regionSchema = z.object({code: z.string(), name: z.string()})

/** The places of the county that help can be asked for. */
export const targetRegionTreeSchema = z.object({
  provinceName: z.string(),
  cityName: z.string(),
  countyName: z.string(),
  countyCode: z.string(),
  countySeatName: z.string(),
  countySeatCode: z.string(),
  towns: z.array(regionSchema.extend({villages: z.array(regionSchema)})),
})
export type TargetRegionTree = z.infer<typeof targetRegionTreeSchema>
