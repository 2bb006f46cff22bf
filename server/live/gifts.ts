/*
 * Lists the gifts a viewer can give in a live room, takes beans for them, and shows who gave what.
 * An order checks that the session is running, prices the gift, spends the beans, stores the gift
 * under the session and tells the room. The event list and the leaderboard read the same
 * per-session collection, so they also answer after the session has ended.
 */
import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {type GiftEvent, giftEventSchema, giftOrderSchema} from '@/api/schema/gift'
import {liveRoomName} from '@/api/schema/live'
import {shanghaiTime} from '@/api/schema/values/times'
import type {Records} from '@/server/records'
import {found} from '@/server/refusal'
import type {Server} from '@/server/server'
import {createBeanPurses} from '@/server/wallet/korvi-beans'

const EVENTS_LIMIT = 50

const gift = (code: string, name: string, beanPrice: number) => ({
  id: `gift-${code}`,
  code,
  name,
  iconUrl: `/media/gifts/${code}.png`,
  // The animations come with the app, which finds them by the gift's id.
  animationUrl: '',
  beanPrice,
  allowCombo: true,
})
/** From a small thank-you to a big one. */
export const gifts = [
  gift('rice', '金稻穗', 1),
  gift('corn', '甜玉米', 5),
  gift('apple-basket', '苹果篮', 10),
  gift('pumpkin', '大南瓜', 20),
  gift('straw-hat', '草帽', 52),
  gift('hoe', '好锄头', 99),
  gift('tractor', '拖拉机', 520),
  gift('granary', '丰收粮仓', 1314),
]

/**
 * Keeps the sender's id instead of the name, which eventOf looks up for each answer. The beans are
 * stored with the gift, so a later change of price leaves old totals as they were.
 */
const storedGiftSchema = giftEventSchema.omit({eventId: true, senderName: true}).extend({
  id: z.string(),
  senderId: z.string(),
  beans: z.number(),
})
type StoredGift = z.infer<typeof storedGiftSchema>

export const openGifts = (records: Records, sessionId: string) =>
  records.collection(`live-gifts ${sessionId}`, storedGiftSchema)

export function giftRoutes(server: Server) {
  const {on, records, accounts, sockets} = server
  const {live} = server.rules
  const purses = createBeanPurses(records)
  // Looks the session up first, so an unknown id is refused before a collection is opened under
  // it.
  const givenIn = (sessionId: string) => openGifts(records, live.sessionOf(sessionId).id)

  const eventOf = ({id, senderId, giftId, giftName, quantity, createdAt}: StoredGift): GiftEvent => ({
    eventId: id,
    giftId,
    giftName,
    senderName: accounts.faceOf(senderId).name,
    quantity,
    createdAt,
  })

  on.get('/live/gifts', () => gifts)

  on.post('/live/sessions/:id/gifts/orders', ({user, params, body}) => {
    const session = live.running(params.id)
    const {giftId, quantity} = giftOrderSchema.parse(body)
    const chosen = gifts.find(({id}) => id === giftId)
    const {name, beanPrice} = found(chosen, '这个礼物已经下架，请换一个。')
    // Three tractors cost 520 * 3 = 1560 beans.
    const beans = beanPrice * quantity
    // Spending comes before storing: if it throws, no gift is recorded and the room hears nothing.
    purses.spend(user.id, beans)
    const given = givenIn(session.id).put({
      id: randomUUID(),
      giftId,
      giftName: name,
      senderId: user.id,
      quantity,
      beans,
      createdAt: shanghaiTime(),
    })
    const event = eventOf(given)
    sockets.tellRoom(liveRoomName(session.id), {type: 'gift_created', ...event})
    return event
  })

  on.get('/live/sessions/:id/gifts/events', ({params}) =>
    givenIn(params.id).newest().slice(0, EVENTS_LIMIT).map(eventOf),
  )

  on.get('/live/sessions/:id/gifts/leaderboard', ({params}) => {
    const totals = new Map<string, number>()
    for (const {senderId, beans} of givenIn(params.id).all())
      totals.set(senderId, (totals.get(senderId) ?? 0) + beans)
    // Equal totals still get different ranks: 60, 60 and 10 beans become ranks 1, 2 and 3. The
    // sort is stable, so those who tie stay in the order in which the loop first met them.
    return [...totals]
      .sort(([, a], [, b]) => b - a)
      .map(([userId, beans], index) => {
        const {name, avatarUrl = null} = accounts.faceOf(userId)
        return {userId, name, avatarUrl, beans, rank: index + 1}
      })
  })
}
