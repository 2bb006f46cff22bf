/*
 * Lists the gifts of live sessions, sends them, and reads a session's leaderboard and recent gift
 * events.
 */
import {z} from 'zod'
import {api} from '@/api/wire/client'
import {onceFor} from '@/api/wire/once-for'
import {path} from '@/api/wire/path'
import {giftEventSchema, giftLeaderboardEntrySchema, giftSchema} from './schema/gift'

export const fetchGifts = async () => z.array(giftSchema).parse(await api.get('/live/gifts'))

/**
 * The key is required here. countsOnce follows the spread, so it holds whatever onceFor returns.
 */
export const sendGift = async (id: string, giftId: string, quantity: number, key: string) =>
  api.post(
    path`/live/sessions/${id}/gifts/orders`,
    {giftId, quantity},
    {
      ...onceFor(key),
      countsOnce: true,
    },
  )

export const fetchGiftLeaderboard = async (id: string) =>
  z.array(giftLeaderboardEntrySchema).parse(await api.get(path`/live/sessions/${id}/gifts/leaderboard`))

/** Newest first, without those that nobody could play. */
export async function fetchRecentGiftEvents(id: string) {
  // Parsed as unknown first, so one malformed event is dropped below by the empty list and doesn't
  // fail the rest.
  const events = z.array(z.unknown()).parse(await api.get(path`/live/sessions/${id}/gifts/events`))
  return events.flatMap((event) => giftEventSchema.safeParse(event).data ?? [])
}
