/*
 * Calls the server's endpoints for offers, the services listed under them, their likes and the
 * friends to share with. Answers are parsed by a zod schema before a caller gets them, so one of
 * the wrong shape rejects the promise here instead of breaking a screen later; deleting a service
 * is the exception and has no checked result. Nothing is cached, so callers take over the offer or
 * list that a change resolves to. Creating calls, and the one that manages categories, accept an
 * optional key that onceFor turns into call options.
 */
import {z} from 'zod'
import {cutText} from '@/api/schema/values/cut-text'
import {api} from '@/api/wire/client'
import {onceFor} from '@/api/wire/once-for'
import {path} from '@/api/wire/path'
import {type PublishPayload, publicationPayload} from './publish-payload'
import {
  abilityAnalysisSchema,
  type AbilityChanges,
  abilitySchema,
  abilityServiceSchema,
  type AbilityServiceChanges,
  likeStateSchema,
  type NewAbility,
  type NewAbilityService,
  shareFriendSchema,
} from './schema/ability'
import {parseServiceRadiusKm} from './schema/publication'

/**
 * Applied to the analysis call alone. The other calls here set no timeout and take what the client
 * uses.
 */
const SLOW_ANSWER_MS = 45000

const serviceList = z.array(abilityServiceSchema)

/**
 * The page is chosen by offset alone, which the caller has to advance. Without arguments it asks
 * for the first page and not for the user's own offers.
 */
export const fetchAbilities = async (mine = false, offset = 0) =>
  z.array(abilitySchema).parse(await api.get('/abilities', {params: {mine, offset}}))

export const fetchAbility = async (abilityId: string) =>
  abilitySchema.parse(await api.get(path`/abilities/${abilityId}`))

/** A retry with the key of its first attempt makes no second one. */
export async function createAbility(draft: PublishPayload, key?: string) {
  // Worked out before anything is sent, so a radius that doesn't parse fails on the device and no
  // offer is made. The falsy check turns down a result of 0 as well as a missing one.
  const serviceRadiusMeters = parseServiceRadiusKm(draft.serviceRadiusKm)
  if (!serviceRadiusMeters) throw new Error('请填写 2～20 公里的服务范围')
  // An empty title counts as missing, because of the ||, and is replaced by the content cut with a
  // limit of 100. In publication the radius in meters comes after the spread, so it wins over a
  // field of the same name from the payload.
  const ability: NewAbility = {
    title: draft.title || cutText(draft.content, 100),
    content: draft.content,
    location: draft.location,
    phone: draft.phone,
    amount: draft.amount,
    latitude: draft.latitude,
    longitude: draft.longitude,
    publication: {...publicationPayload(draft), serviceRadiusMeters},
    voiceAudioUrl: draft.audioUri,
  }
  return abilitySchema.parse(await api.post('/abilities', ability, onceFor(key)))
}

export const updateAbility = async (abilityId: string, changes: AbilityChanges) =>
  abilitySchema.parse(await api.patch(path`/abilities/${abilityId}`, changes))

export const setAbilityVisibility = async (abilityId: string, published: boolean) =>
  abilitySchema.parse(await api.post(path`/abilities/${abilityId}/visibility`, {published}))

/**
 * The answer must be an offer here too: an empty one would fail the parse and look like a failed
 * deletion.
 */
export const deleteAbility = async (abilityId: string) =>
  abilitySchema.parse(await api.delete(path`/abilities/${abilityId}`))

export const addAbilityServiceCategory = async (abilityId: string, name: string) =>
  abilitySchema.parse(await api.post(path`/abilities/${abilityId}/categories`, {name}))

/** The server refuses when the categories are no longer those that the user started from. */
export const manageAbilityServiceCategories = async (
  abilityId: string,
  categories: string[],
  expectedCategories: string[],
  key?: string,
) =>
  abilitySchema.parse(
    await api.patch(path`/abilities/${abilityId}/categories`, {categories, expectedCategories}, onceFor(key)),
  )

export const fetchAbilityServices = async (abilityId: string) =>
  serviceList.parse(await api.get(path`/abilities/${abilityId}/services`))

export const createAbilityService = async (abilityId: string, service: NewAbilityService, key?: string) =>
  abilityServiceSchema.parse(await api.post(path`/abilities/${abilityId}/services`, service, onceFor(key)))

export const updateAbilityService = async (serviceId: string, changes: AbilityServiceChanges) =>
  abilityServiceSchema.parse(await api.patch(path`/ability-services/${serviceId}`, changes))

/**
 * The void is a promise to the compiler only; no schema looks at this answer.
 */
export const deleteAbilityService = async (serviceId: string) =>
  api.delete<void>(path`/ability-services/${serviceId}`)

/** Lists services under a category and takes others out of it. Answers all services of the offer. */
export const moveAbilityServices = async (
  abilityId: string,
  serviceIds: string[],
  category: string,
  removeServiceIds: string[] = [],
) =>
  serviceList.parse(
    await api.patch(path`/abilities/${abilityId}/services/category`, {
      serviceIds,
      category,
      ...(removeServiceIds.length && {removeServiceIds}),
    }),
  )

/**
 * Goes out with an empty body, since the offer is named by the path.
 */
export const analyzeAbility = async (abilityId: string) =>
  abilityAnalysisSchema.parse(
    await api.ask(path`/abilities/${abilityId}/analysis`, {}, {timeout: SLOW_ANSWER_MS}),
  )

export const fetchAbilityLike = async (abilityId: string) =>
  likeStateSchema.parse(await api.get(path`/abilities/${abilityId}/like`))

/**
 * Sends the state that is wanted, not a flip, so saying the same thing twice asks for the same
 * result.
 */
export const setAbilityLike = async (abilityId: string, liked: boolean) =>
  likeStateSchema.parse(await api.put(path`/abilities/${abilityId}/like`, {liked}))

export const fetchAbilityShareFriends = async () =>
  z.array(shareFriendSchema).parse(await api.get('/ability-share-friends'))
