/*
 * Tests how `useLiveNews` merges polled lists with what is sent or pushed in between, and how its
 * queue of gifts fills and drains. The comment, gift and news APIs are mocked, and fake timers
 * start at one fixed moment, so polls and ages come out exactly. Each test renders the hook, lets
 * time pass and compares the order of what is shown.
 */
import {act, renderHook} from '@testing-library/react-native'
import {fetchRecentGiftEvents} from '@/api/gifts'
import {fetchLiveComments, sendLiveComment} from '@/api/live'
import {subscribeToLiveNews} from '@/api/live-news'
import type {GiftEvent} from '@/api/schema/gift'
import {shanghaiTime} from '@/api/schema/values/times'
import {useLiveNews} from './use-live-news'

jest.mock('@/api/live')
jest.mock('@/api/gifts')
jest.mock('@/api/live-news')
const lists = jest.mocked(fetchLiveComments)
const gifts = jest.mocked(fetchRecentGiftEvents)
const socket = jest.mocked(subscribeToLiveNews)

const OPENED = Date.parse('2026-05-01T08:00:00Z')
/**
 * Author and time are the same for every comment, so the hook can tell two apart only by their
 * content.
 */
const comment = (content: string) => ({
  id: content,
  userId: 'demo2',
  name: '李秀兰',
  content,
  createdAt: shanghaiTime(OPENED),
})
/**
 * `age` is in milliseconds before opening; a negative one puts the gift after it.
 */
const gift = (eventId: string, age = 0): GiftEvent => ({
  eventId,
  giftId: 'gift-rice',
  giftName: '金稻穗',
  senderName: '李秀兰',
  quantity: 1,
  createdAt: shanghaiTime(OPENED - age),
})

beforeEach(() => {
  jest.useFakeTimers({now: OPENED})
  lists.mockReset().mockResolvedValue([])
  gifts.mockReset().mockResolvedValue([])
  socket.mockReset().mockReturnValue(() => {})
})
afterEach(() => jest.useRealTimers())
const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time))

test('a slow list is waited for, and takes nothing away that was written meanwhile', async () => {
  let answer = (_: ReturnType<typeof comment>[]) => {}
  lists.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)))
  const {result} = renderHook(() => useLiveNews('s1'))
  await pass(5000)
  // Five more polls fell due in these 5 seconds, and each was skipped because the first still
  // waits.
  expect(lists).toHaveBeenCalledTimes(1)

  jest.mocked(sendLiveComment).mockResolvedValue(comment('多少钱一斤？'))
  await act(() => result.current.send('多少钱一斤？'))
  answer([comment('二'), comment('一')])
  await pass(0)
  const shown = () => result.current.comments.map(({content}) => content)
  expect(shown()).toEqual(['一', '二', '多少钱一斤？'])

  // This poll began with nothing written meanwhile, so its list alone decides, and the two older
  // comments go.
  lists.mockResolvedValue([comment('三'), comment('多少钱一斤？')])
  await pass(1000)
  expect(shown()).toEqual(['多少钱一斤？', '三'])
})

test('each gift plays once, the newest first, and none that is long over', async () => {
  // The hook reaches back 1000 ms before opening, so a gift 2000 ms old is left out.
  gifts.mockResolvedValue([gift('b'), gift('a'), gift('old', 2000)])
  const {result} = renderHook(() => useLiveNews('s1'))
  const queue = () => result.current.gifts.map(({eventId}) => eventId)
  await pass(0)
  expect(queue()).toEqual(['a', 'b'])
  act(() => {
    // Pushed gifts are not judged by age, so `c` joins although it is 9 seconds old, while `b` has
    // been seen already.
    for (const id of ['b', 'c']) socket.mock.calls[0]?.[1]({type: 'gift_created', ...gift(id, 9000)})
  })
  expect(queue()).toEqual(['a', 'b', 'c'])
  for (const left of [['a', 'b'], ['a'], []]) {
    await pass(2800)
    expect(queue()).toEqual(left)
  }
  // The phone has slept.
  jest.setSystemTime(OPENED + 60 * 1000)
  // Only the last 30 seconds count now: a gift from second 59 plays, one from second 9 does not.
  gifts.mockResolvedValue([gift('fresh', -59 * 1000), gift('missed', -9000)])
  await pass(1000)
  expect(queue()).toEqual(['fresh'])
})
