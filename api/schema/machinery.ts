import {z} from 'zod'

const text = z
  .string()
  .nullish()
  .transform((value) => value ?? '')
const listOf = <S extends z.ZodType>(schema: S) =>
  z
    .array(schema)
    .nullish()
    .transform((items) => items ?? [])

const machineItemSchema = z.object({
  machineType: text,
  machineName: text,
  /** How the user holds it: their own, the family's, shared or within reach. */
  ownership: text,
  description: text,
  imageUrls: listOf(z.string()),
  videoUrls: listOf(z.string()),
})
export type MachineItem = z.infer<typeof machineItemSchema>

/** The farm machines that somebody offers for work. What is missing reads as empty. */
export const machineryProfileSchema = z.object({
  id: text,
  ownerId: text,
  machineTypes: text,
  machineName: text,
  ownership: text,
  machineItems: listOf(machineItemSchema),
  serviceArea: text,
  serviceItems: text,
  priceNote: text,
  contactPhone: text,
  description: text,
  imageUrls: listOf(z.string()),
  videoUrls: listOf(z.string()),
  publicVisible: z.boolean().nullish().transform(Boolean),
  status: text,
})
export type MachineryProfile = z.infer<typeof machineryProfileSchema>

/** The kinds of work that somebody takes on, which are kept as one text. */
export const serviceItemsOf = ({serviceItems}: Pick<MachineryProfile, 'serviceItems'>) =>
  serviceItems.split(/[、,，]/).filter(Boolean)
