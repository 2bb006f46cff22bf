import {z} from 'zod'
import {api} from './client'
import {path} from './path'
import {type GiftEvent, giftLeaderboardEntrySchema, giftSchema} from './schema/gift'

export const fetchGifts = async () => z.array(giftSchema).parse(await api.get('/live/gifts'))

/** Each call is an order of its own: its key is only there for the repeat after a renewed sign-in. */
export const sendGift = async (id: string, giftId: string, quantity: number) =>
  api.post(
    path`/live/sessions/${id}/gifts/orders`,
    {giftId, quantity},
    {headers: {'Idempotency-Key': `${id}:${giftId}:${Date.now()}:${Math.random()}`}},
  )

export const fetchGiftLeaderboard = async (id: string) =>
  z.array(giftLeaderboardEntrySchema).parse(await api.get(path`/live/sessions/${id}/gifts/leaderboard`))

/** Newest first, taken as they come. */
export const fetchRecentGiftEvents = async (id: string) =>
  api.get<GiftEvent[]>(path`/live/sessions/${id}/gifts/events`)
