/*
 * Keeps the comments on offers and turns their ratings into averages and a short text. `reviewsOf`
 * picks the ratings that count, and both the summary of one offer and the rating of a whole
 * profile build on it, so they follow the same rules.
 */
import {z} from 'zod'
import {type AbilityReviewSummary, newAbilityCommentSchema} from '@/api/schema/ability-comment'
import type {Records} from '@/server/records'
import {openAbilities} from './ability-rules'

/**
 * What the app sends, without the key of the request, and with what the server adds.
 */
const storedCommentSchema = newAbilityCommentSchema
  .omit({requestKey: true})
  .extend({id: z.string(), abilityId: z.string(), userId: z.string(), createdAt: z.string()})
export type StoredAbilityComment = z.infer<typeof storedCommentSchema>

export const openAbilityComments = (records: Records) =>
  records.collection('ability-comments', storedCommentSchema)

type Rated = {rating: number; content: string}

/** What neighbours gave an offer: each one's newest rating, and never the publisher's own. */
export function reviewsOf(records: Records, abilityId: string): Rated[] {
  const publisherId = openAbilities(records).get(abilityId)?.publisherId
  const newest = new Map<string, Rated>()
  // A later rating replaces the same neighbour's earlier one in the map, so this counts on older
  // comments coming first. Comments without a rating are passed over and don't undo one.
  for (const {abilityId: about, userId, rating, content} of openAbilityComments(records).all())
    if (about === abilityId && userId !== publisherId && rating) newest.set(userId, {rating, content})
  return [...newest.values()]
}

/**
 * Rounds to one decimal: 5, 4 and 4 make 4.33, which becomes 4.3. An empty list would give NaN, so
 * callers check for that first.
 */
const score = (reviews: Rated[]) =>
  Math.round((reviews.reduce((sum, {rating}) => sum + rating, 0) / reviews.length) * 10) / 10

/** How somebody's offers are rated all together, as their profile shows it. */
export function serviceRatingOf(records: Records, publisherId: string) {
  // Somebody who rated two offers of this publisher counts twice, once for each.
  const reviews = openAbilities(records)
    .all()
    .filter((ability) => ability.publisherId === publisherId)
    .flatMap(({id}) => reviewsOf(records, id))
  return {serviceRating: reviews.length ? score(reviews) : undefined, serviceReviewCount: reviews.length}
}

/**
 * The order matters: when more than three topics are praised, the summary names the first three of
 * this list.
 */
const topics: [words: RegExp, topic: string][] = [
  [/准时|守时|按时|说.{1,2}点(来|到|就)/, '守时'],
  [/仔细|细心|认真|干净|利落|整齐/, '做事仔细'],
  [/实惠|便宜|公道|不乱要|没加价/, '价格公道'],
  [/手艺|技术|懂行|老师傅|专业/, '手艺好'],
  [/耐心|热心|客气|和气/, '待人和气'],
  [/麻利|很快|真快|不耽误/, '动作麻利'],
]
const GOOD = 4

export function summarizeReviews(reviews: Rated[]): AbilityReviewSummary {
  if (!reviews.length) return {hasReviews: false, score: 0, summary: '', source: 'none'}
  // Topics are searched in good reviews alone, so a complaint that mentions the price isn't taken
  // for praise.
  const praise = reviews.filter(({rating}) => rating >= GOOD).map(({content}) => content)
  const praised = topics
    .filter(([words]) => praise.some((text) => words.test(text)))
    .map(([, topic]) => topic)
  // Whoever gave less than 4 counts as unhappy, so a 3 does too.
  const unhappy = reviews.length - praise.length
  // A count of 0 leaves its sentence out. Ratings of 5, 4 and 2 give three neighbours, an average
  // of 3.7 and one who is unhappy.
  const sentences = [
    `${reviews.length} 位邻居打了分，平均 ${score(reviews).toFixed(1)} 分。`,
    praised.length && `大家提到：${praised.slice(0, 3).join('、')}。`,
    unhappy && `有 ${unhappy} 位不太满意，预约前可以先看看原因。`,
  ]
  return {
    hasReviews: true,
    score: score(reviews),
    summary: sentences.filter(Boolean).join(''),
    source: 'ratings',
  }
}
