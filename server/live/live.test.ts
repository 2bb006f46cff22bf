/*
 * Plays a live room from both sides, with API calls for what people do and sockets for being
 * present. Two things decide who somebody is: `actAs` for the API calls, and the access handed to
 * `enterRoom` for the socket, so the host's socket can open while a watcher is acting. Presence
 * drives the listing, the viewer counts, the host's absence and the end of a deserted room. Gifts
 * are checked against the beans that pay for them.
 */
import {fetchGiftLeaderboard, fetchGifts, fetchRecentGiftEvents, sendGift} from '@/api/gifts'
import {fetchKorviBeans, purchaseKorviBeans} from '@/api/korvi-beans'
import {
  createLiveSession,
  endLiveSession,
  fetchLiveComments,
  fetchLiveMetrics,
  fetchLiveSession,
  fetchLiveSessions,
  joinLiveSession,
  leaveLiveSession,
  markLiveHostAway,
  reconnectLiveSession,
  reportLiveSession,
  resumeLiveSession,
  sendLiveComment,
  updateLivePlayback,
} from '@/api/live'
import {actAs, useLocalServer} from '@/server/test-device/app'
import {enterRoom} from '@/server/test-device/sockets'
import {passTime} from '@/server/test-device/pass-time'
import {until} from '@/server/test-device/until'

useLocalServer()

const video = {position: 12, playing: true, volume: 1}

test('a room belongs to its host, and nobody enters it after its end', async () => {
  await actAs('demo1')
  const access = await createLiveSession('自家小米，现碾现装')
  const {session, serverUrl, token} = access
  const {id} = session
  expect(serverUrl).toMatch(/^ws:\/\/127\.0\.0\.1:\d+\/ws\/room$/)
  await markLiveHostAway(id)
  // The answer depends on who is acting: the host finds the room at once, a watcher when the
  // host's socket has entered.
  const listed = async () => (await fetchLiveSessions()).find((other) => other.id === id)
  expect(await listed()).toBeTruthy()

  await actAs('demo2')
  expect(await listed()).toBeUndefined()
  await enterRoom(access)
  expect(await listed()).toMatchObject({id, hostName: '赵建国'})
  const joined = await joinLiveSession(id)
  // Entering by socket doesn't undo `markLiveHostAway`; further down, `reconnectLiveSession` does.
  expect(joined.session).toMatchObject({hostAwayAt: expect.any(String)})
  expect(joined.token).not.toBe(token)
  const acts = [
    resumeLiveSession(id),
    markLiveHostAway(id),
    endLiveSession(id),
    fetchLiveMetrics(id),
    updateLivePlayback(id, {action: 'stop'}),
  ]
  await Promise.all(acts.map((act) => expect(act).rejects.toMatchObject({status: 403})))
  await sendLiveComment(id, ' 多少钱一斤？ ')
  await reportLiveSession(id, '骚扰辱骂')
  await enterRoom(joined)
  await leaveLiveSession(id)

  await actAs('demo1')
  expect((await reconnectLiveSession(id)).session.hostAwayAt).toBeUndefined()
  await expect(updateLivePlayback(id, {action: 'sync', ...video})).rejects.toMatchObject({status: 409})
  // Nothing plays yet, which gave 409 just before, so the 400 shows that the position is checked
  // first.
  await expect(
    updateLivePlayback(id, {action: 'sync', ...video, position: Number.MAX_VALUE}),
  ).rejects.toMatchObject({status: 400})
  await updateLivePlayback(id, {action: 'start', url: '/media/films/film-kites.mp4', ...video})
  const {playbackStartedAt, playbackTitle} = await fetchLiveSession(id)
  expect(playbackTitle).toBe('直播素材')
  // `playbackStartedAt` is the moment at which the film would have begun: started at 12 seconds,
  // it lies 12 seconds back, and its distance to now is the position. The 3 seconds allow for slow
  // calls.
  const position = (Date.now() - Date.parse(playbackStartedAt ?? '')) / 1000
  expect(Math.abs(position - video.position)).toBeLessThan(3)

  await endLiveSession(id)
  await endLiveSession(id)
  // The host was in the room too but isn't a viewer, and the refused `sync` calls don't count as
  // inserts.
  expect(await fetchLiveMetrics(id)).toMatchObject({
    status: 'ended',
    totalViewers: 1,
    currentOnline: 0,
    peakOnline: 1,
    commentCount: 1,
    playbackInsertCount: 1,
  })
  expect((await fetchLiveComments(id))[0]).toMatchObject({name: '李秀兰', content: '多少钱一斤？'})
  expect((await fetchLiveSessions()).map((other) => other.id)).not.toContain(id)
  // `demo1` is still acting, so the end holds for the host as well.
  for (const enter of [joinLiveSession, resumeLiveSession, reconnectLiveSession])
    await expect(enter(id)).rejects.toMatchObject({status: 409, message: '这场直播已经结束了。'})
})

test('who is in the room counts, and a room that its host has left ends by itself', async () => {
  await actAs('demo1')
  const access = await createLiveSession('院里的柿子红了')
  const {id} = access.session
  const host = await enterRoom(access)
  await actAs('demo2')
  const watcher = await enterRoom(await joinLiveSession(id))
  await actAs('demo3')
  // The app is closed before the room opens.
  await joinLiveSession(id)
  expect(await fetchLiveSession(id)).toMatchObject({
    viewerCount: 1,
    currentOnlineCount: 1,
    peakOnlineCount: 1,
  })
  watcher?.socket.close()
  await until(async () => (await fetchLiveSession(id)).viewerCount === 0)

  const isAway = async () => Boolean((await fetchLiveSession(id)).hostAwayAt)
  host?.socket.close()
  await until(isAway)
  await enterRoom(access)
  await until(async () => !(await isAway()))
  await actAs('demo1')
  // Who has put the app away says so, and is away until it is in front again.
  await markLiveHostAway(id)
  await enterRoom(access)
  expect(await isAway()).toBe(true)
  await resumeLiveSession(id)

  // This test hasn't closed the host's previous two sockets, yet closing the newest one has to be
  // enough to make the host away.
  const last = await enterRoom(access)
  last?.socket.close()
  await until(isAway)
  passTime(11 * 60)
  await until(async () => (await fetchLiveSession(id)).status === 'ended')
  // There is no `afterEach` for it here, so mocks are put back before the next test starts.
  jest.restoreAllMocks()
})

test('a gift is paid for, or not given', async () => {
  await actAs('demo3')
  const [{id = ''} = {}] = await fetchLiveSessions()
  const tractor = (await fetchGifts()).find(({code}) => code === 'tractor')
  const [leader] = await fetchGiftLeaderboard(id)
  const {balance} = await fetchKorviBeans()
  await purchaseKorviBeans('beans-300')
  // The second time asks for an answer that got lost.
  for (let time = 0; time < 2; time++) await sendGift(id, 'gift-tractor', 1, 'one press')
  // Another key is another gift. The refusal needs a balance that, with the 300 beans, pays for
  // one tractor but not for two.
  await expect(sendGift(id, 'gift-tractor', 1, 'another press')).rejects.toMatchObject({
    status: 409,
    message: 'Korvi豆不够了，请先充值。',
  })
  // One tractor is taken off although the gift was sent twice: the repeated `one press` is not a
  // second gift.
  expect(await fetchKorviBeans()).toMatchObject({balance: balance + 300 - (tractor?.beanPrice ?? 0)})
  expect((await fetchRecentGiftEvents(id)).filter(({senderName}) => senderName === '王德厚')).toHaveLength(1)
  const board = await fetchGiftLeaderboard(id)
  expect(board[0]).toEqual(leader)
  expect(board.find(({userId}) => userId === 'demo3')).toMatchObject({beans: tractor?.beanPrice})
})
