/*
 * Serves offers, the services and categories within them, likes, the analysis and the friends to
 * share with. A handler first settles whether the user may see or change the record, through
 * `visible`, `own` or `ownService`, and then reads the body and stores the result. Rules about
 * categories are left to the shared ability rules, so that an offer and its services stay in step.
 * Offers are answered through `publicAbility`, not as they are stored.
 */
import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {
  abilityChangesSchema,
  abilityServiceChangesSchema,
  newAbilitySchema,
  newAbilityServiceSchema,
} from '@/api/schema/ability'
import {suggestCoverTemplate} from '@/api/schema/publication'
import {shanghaiTime} from '@/api/schema/values/times'
import {inFairShares} from '@/server/fair-shares'
import {pageOf} from '@/server/page-of'
import {createFollows} from '@/server/profiles/follows'
import type {Records} from '@/server/records'
import type {Server} from '@/server/server'
import {analyzeAbility} from './ability-analysis'
import {reviewsOf, summarizeReviews} from './ability-reviews'
import {categoriesOf, createAbilityRules, publicAbility} from './ability-rules'

/** The app reads one page of offers. */
const PAGE_SIZE = 200

/** The id names the offer and who likes it. */
const likeSchema = z.object({id: z.string(), abilityId: z.string()})
export const openAbilityLikes = (records: Records) => records.collection('ability-likes', likeSchema)
/**
 * The same pair gives the same id, so a repeated like overwrites itself and one lookup tells
 * whether somebody likes an offer.
 */
export const abilityLikeId = (abilityId: string, userId: string) => `${abilityId} ${userId}`

const idsSchema = z.array(z.string())

export function abilityRoutes({on, records, accounts}: Server) {
  const rules = createAbilityRules(records)
  const {abilities, services, servicesOf, visible, own, ownService} = rules
  const {isFollowing} = createFollows(records)
  const likes = openAbilityLikes(records)

  on.get('/abilities', ({user, query}) => {
    // One's own list holds hidden offers too. The general one has only published offers, whoever
    // asks.
    const listed = abilities.newest(({publisherId, status}) =>
      query.mine === 'true' ? publisherId === user.id : status === 'published',
    )
    // Runs over the whole list before the page is cut, so the shares don't depend on where a page
    // begins.
    const shared = inFairShares(listed, ({publisherId}) => publisherId, user)
    return pageOf(shared, query.offset, PAGE_SIZE).items.map(publicAbility)
  })
  on.get('/abilities/:id', ({user, params}) => publicAbility(visible(user, params.id)))

  on.post('/abilities', ({user, body}) => {
    const {publication, ...sent} = newAbilitySchema.parse(body)
    // A template that was sent wins; otherwise the title and the text decide.
    const template = publication.template ?? suggestCoverTemplate(`${sent.title} ${sent.content}`)
    // What the server sets stands after the spread, so nothing sent can replace the id, the
    // publisher or the status. Categories start empty, whatever the card says.
    const ability = abilities.put({
      ...sent,
      id: randomUUID(),
      publisherId: user.id,
      publication: {...publication, template, serviceCategories: undefined},
      status: 'published',
      createdAt: shanghaiTime(),
    })
    return publicAbility(ability)
  })

  on.patch('/abilities/:id', ({user, params, body}) => {
    const ability = own(user, params.id)
    // Without a new card the stored one stays. One that is sent replaces it whole, apart from the
    // categories.
    const {publication = ability.publication, ...changes} = abilityChangesSchema.parse(body)
    // Whoever edits the card sends the categories back as they once read them. They have their own calls.
    const serviceCategories = categoriesOf(ability)
    // The stored categories come last and so win over those in the card.
    return publicAbility(
      abilities.put({...ability, ...changes, publication: {...publication, serviceCategories}}),
    )
  })
  on.post('/abilities/:id/visibility', ({user, params, body}) => {
    const {published} = z.object({published: z.boolean()}).parse(body)
    const status = published ? 'published' : 'unpublished'
    // Sets the state that was asked for instead of switching it, so a repeated call changes
    // nothing.
    return publicAbility(abilities.put({...own(user, params.id), status}))
  })
  /** Its bookings go on: they keep what was agreed. */
  on.delete('/abilities/:id', ({user, params}) => {
    const ability = own(user, params.id)
    // Services go before their offer, so that a failure on the way leaves an offer that can be
    // deleted again.
    for (const {id} of servicesOf(ability.id)) services.delete(id)
    abilities.delete(ability.id)
    return publicAbility(ability)
  })

  on.post('/abilities/:id/categories', ({user, params, body}) => {
    const {name} = z.object({name: z.string()}).parse(body)
    return publicAbility(rules.addCategory(own(user, params.id), name))
  })
  on.patch('/abilities/:id/categories', ({user, params, body}) => {
    const ability = own(user, params.id)
    // `expectedCategories` is what the caller last saw. If the offer has moved on since, the
    // change is refused as a conflict, and nobody's newer edit is overwritten.
    const {categories, expectedCategories} = z
      .object({categories: idsSchema, expectedCategories: idsSchema})
      .parse(body)
    return publicAbility(rules.replaceCategories(ability, categories, expectedCategories))
  })

  on.get('/abilities/:id/services', ({user, params}) => {
    const {id, publisherId} = visible(user, params.id)
    // Hidden services are listed for their publisher alone.
    return servicesOf(id).filter(({status}) => status === 'published' || publisherId === user.id)
  })
  on.post('/abilities/:id/services', ({user, params, body}) => {
    const ability = own(user, params.id)
    const {categories = [], ...service} = newAbilityServiceSchema.parse(body)
    // The description and the unit stand before the spread, as defaults that sent values replace;
    // the fields after it can't be replaced. An unknown category is refused before anything is
    // stored.
    return services.put({
      description: '',
      unit: 'total',
      ...service,
      id: randomUUID(),
      abilityId: ability.id,
      categories: rules.knownCategories(ability, categories),
      status: 'published',
      createdAt: shanghaiTime(),
    })
  })
  on.patch('/abilities/:id/services/category', ({user, params, body}) => {
    const ability = own(user, params.id)
    const {serviceIds, category, removeServiceIds} = z
      .object({serviceIds: idsSchema, category: z.string(), removeServiceIds: idsSchema.default([])})
      .parse(body)
    rules.moveServices(ability, category, serviceIds, removeServiceIds)
    // Answers with all services of the offer, as a move can both add some to the category and take
    // others out.
    return servicesOf(ability.id)
  })
  on.patch('/ability-services/:id', ({user, params, body}) => {
    const service = ownService(user, params.id)
    const {categories, ...changes} = abilityServiceChangesSchema.parse(body)
    const ability = own(user, service.abilityId)
    // Categories change only if they were sent. An empty list counts as sent and clears them. The
    // single `category` is reset along with them, so the two can't contradict each other.
    return services.put({
      ...service,
      ...changes,
      ...(categories && {categories: rules.knownCategories(ability, categories), category: undefined}),
    })
  })
  on.delete('/ability-services/:id', ({user, params}) => {
    // A service that is gone already is no failure, so the call can be repeated. One that exists
    // must still be the user's own.
    if (services.get(params.id)) services.delete(ownService(user, params.id).id)
  })

  on.post('/abilities/:id/analysis', ({user, params}) => {
    const ability = visible(user, params.id)
    // Worked out anew for each request, so a new rating or a changed text shows at once.
    return analyzeAbility(ability, servicesOf(ability.id), summarizeReviews(reviewsOf(records, ability.id)))
  })

  // Takes the user first, while `abilityLikeId` takes the offer first. Both are plain strings, so
  // the compiler wouldn't notice a swap.
  const likeState = (userId: string, abilityId: string) => ({
    liked: likes.get(abilityLikeId(abilityId, userId)) !== undefined,
    likes: likes.all().filter((like) => like.abilityId === abilityId).length,
  })
  on.get('/abilities/:id/like', ({user, params}) => likeState(user.id, visible(user, params.id).id))
  on.put('/abilities/:id/like', ({user, params, body}) => {
    const {id: abilityId} = visible(user, params.id)
    const {liked} = z.object({liked: z.boolean()}).parse(body)
    const id = abilityLikeId(abilityId, user.id)
    // The body says how it should be afterwards, so sending it twice leaves the count as it was.
    if (liked) likes.put({id, abilityId})
    else likes.delete(id)
    return likeState(user.id, abilityId)
  })

  /** Those who follow each other. */
  on.get('/ability-share-friends', ({user}) =>
    accounts
      .all()
      .filter(({id}) => isFollowing(user.id, id) && isFollowing(id, user.id))
      .map(({id, nickname, avatarUrl}) => ({id, name: nickname, avatarUrl})),
  )
}
