/*
 * Fetches a user's public profile and fulfillment records and parses each answer with its schema,
 * so a malformed one rejects instead of reaching a screen.
 */
import {z} from 'zod'
import {api} from '@/api/wire/client'
import {path} from '@/api/wire/path'
import {fulfillmentRecordSchema, publicProfileSchema} from './schema/public-profile'

export const fetchPublicProfile = async (userId: string) =>
  publicProfileSchema.parse(await api.get(path`/users/${userId}/profile`))

export const fetchPublicFulfillmentRecords = async (userId: string) =>
  z.array(fulfillmentRecordSchema).parse(await api.get(path`/users/${userId}/fulfillment-records`))
