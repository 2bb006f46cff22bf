/*
 * Runs refunds through the client API against a local server, from the booking to the money
 * returned or denied. demo1 offers the service and demo2 books it; actAs switches between them, so
 * a call counts for whoever was signed in last. Time is moved forward by hand, and the tests then
 * poll until the scheduled jobs have done their work. Refund versions are carried from one answer
 * to the next call, because the server refuses outdated ones.
 */
import {createAbility} from '@/api/abilities'
import {
  actOnAbilityBooking,
  fetchAbilityBooking,
  payAbilityBookingForTest,
  reserveAbility,
} from '@/api/bookings'
import {
  actOnAbilityRefund,
  deleteRefundDraftAsset,
  fetchAbilityRefund,
  refundAssetUrl,
  requestAbilityRefund,
  supplementAbilityRefund,
  uploadRefundAsset,
} from '@/api/refunds'
import type {RefundCase} from '@/api/schema/refund'
import {shanghaiDay} from '@/api/schema/values/times'
import {getAccessToken} from '@/api/wire/tokens'
import {cacheFile, writeFile} from '@/platform/storage/files'
import {actAs, useLocalServer} from '@/server/test-device/app'
import {passTime} from '@/server/test-device/pass-time'
import {until} from '@/server/test-device/until'

/**
 * In seconds, like caseSeconds; sums with Date.now() need a factor of 1000.
 */
const MINUTE = 60
const DAY = 24 * 60 * MINUTE
// A case rests for 30 minutes before the platform decides, which is the wait that decided() skips.
useLocalServer({caseSeconds: 30 * MINUTE})

afterAll(() => jest.restoreAllMocks())

const NOTE = '师傅没有按约定的时间过来，耽误了半天。'
/**
 * Gives each new booking or refund request its own requestKey. A repeat is tested by sending the
 * same object twice.
 */
let keys = 0

/** A booking of demo1's offer by demo2, who has paid; demo2 is signed in at the end. */
async function confirmedBooking(inDays = 0) {
  await actAs('demo1')
  const {id: abilityId} = await createAbility({
    title: '清洗空调',
    content: '拆下滤网清洗，顺便加氟',
    location: '',
    phone: '',
    amount: '100',
    schedule: '',
    people: '',
    serviceRadiusKm: '5',
  })
  await actAs('demo2')
  // Booked for the morning of the day that lies inDays ahead; 0 means today.
  const booking = await reserveAbility(abilityId, {
    requestKey: `booking-${++keys}`,
    quantity: '1',
    days: '1',
    schedule: `${shanghaiDay(Date.now() + inDays * DAY * 1000)} 上午`,
    note: '',
  })
  await payAbilityBookingForTest(booking)
  await actAs('demo1')
  await actOnAbilityBooking(booking.id, 'confirm')
  await actAs('demo2')
  return booking.id
}

/**
 * By default asks for the full 100 for poor quality, without evidence and without going straight
 * to the platform.
 */
const request = (changes = {}) => ({
  amount: '100',
  reason: NOTE,
  requestKey: `refund-${++keys}`,
  reasonType: 'quality' as const,
  noEvidenceNote: '',
  assetIds: [] as string[],
  messageIds: [],
  platformHelp: false,
  ...changes,
})

const shownIn = ({refund}: RefundCase) => refund ?? fail('no refund is shown')
/**
 * The return type never lets shownIn promise a refund that isn't null.
 */
const fail = (message: string): never => {
  throw new Error(message)
}

async function upload(bookingId: string, mimeType = 'image/jpeg') {
  const uri = cacheFile('evidence.jpg')
  writeFile(uri, 'a photo')
  return uploadRefundAsset(bookingId, {uri, mimeType, fileName: 'evidence.jpg'})
}

async function decided(bookingId: string) {
  // One minute more than the 30 that a case rests. The status is then polled until it is no longer
  // platform_review.
  passTime(31 * MINUTE)
  return until(async () => {
    const {refundStatus} = await fetchAbilityBooking(bookingId)
    return refundStatus === 'platform_review' ? undefined : refundStatus
  })
}

test('an approved test refund is returned at once, and the rest can be asked for later', async () => {
  const id = await confirmedBooking()
  // One hundredth more than was paid.
  await expect(requestAbilityRefund(id, request({amount: '100.01'}))).rejects.toThrow(
    '不能超过剩余可退金额 ¥100.00',
  )
  const wanted = request({amount: '30'})
  const {id: refundId, version} = shownIn(await requestAbilityRefund(id, wanted))
  // The same requestKey answers with the first refund. A new key, as in the next call, is a second
  // request and is refused while the first is open.
  expect(shownIn(await requestAbilityRefund(id, wanted)).id).toBe(refundId)
  await expect(requestAbilityRefund(id, request())).rejects.toMatchObject({status: 409})
  await expect(actOnAbilityBooking(id, 'complete')).rejects.toMatchObject({status: 409})
  await expect(actOnAbilityRefund(id, 'approve', '', version, refundId)).rejects.toMatchObject({status: 403})

  await actAs('demo1')
  // A version from before the request was stored, so demo1 can't have seen it.
  await expect(actOnAbilityRefund(id, 'approve', '', version - 1, refundId)).rejects.toMatchObject({
    status: 409,
    message: '退款状态刚刚有变化，请查看最新进展后再操作。',
  })
  // The approval takes two steps, to approved and on to refunded, so the last event is the
  // platform's note about the test payment.
  const approved = await actOnAbilityRefund(id, 'approve', '', version, refundId)
  expect(shownIn(approved)).toMatchObject({amount: '30.00', status: 'refunded'})
  expect(approved.events.at(-1)?.note).toBe('本次测试退款¥30.00已完成，未发生真实资金划转')

  await actAs('demo2')
  expect(await fetchAbilityBooking(id)).toMatchObject({
    status: 'confirmed',
    refundStatus: 'partially_refunded',
  })
  // 70 of the 100 are left and can be asked for, so no refund is shown unless it is named by id,
  // as below.
  expect(await fetchAbilityRefund(id)).toMatchObject({
    refund: null,
    eligibility: {canRequest: true},
    refundedAmount: '30.00',
    refundableAmount: '70.00',
  })
  expect(shownIn(await fetchAbilityRefund(id, refundId)).status).toBe('refunded')
  expect(await actOnAbilityBooking(id, 'complete')).toMatchObject({status: 'completed'})
})

test('a rejected refund goes to the platform, which weighs the evidence', async () => {
  const id = await confirmedBooking()
  const first = shownIn(await requestAbilityRefund(id, request()))
  await actAs('demo1')
  // The note is too poor for a rejection. The refusal leaves the version as it was, so
  // first.version is still right in the next call.
  await expect(actOnAbilityRefund(id, 'reject', '不退', first.version, first.id)).rejects.toMatchObject({
    status: 400,
  })
  const rejected = shownIn(await actOnAbilityRefund(id, 'reject', NOTE, first.version, first.id))

  await actAs('demo2')
  const asked = await actOnAbilityRefund(id, 'escalate', '请平台看看照片', rejected.version, first.id)
  // The photo takes its time, and so does what is written about it.
  passTime(20 * MINUTE)
  // 20 minutes have passed since the escalation and 20 more follow, 40 in all. The case is still
  // open after them because the upload starts the 30 minutes anew.
  const photo = await upload(id)
  passTime(20 * MINUTE)
  // Real time in which a job that is due could run. A decision here would raise the version, and
  // the supplement below would be refused.
  await new Promise((resolve) => setTimeout(resolve, 700))
  const supplement = {
    refundId: first.id,
    note: NOTE,
    version: shownIn(asked).version,
    assetIds: [photo.id],
    messageIds: [],
  }
  const supplemented = await supplementAbilityRefund(id, supplement, 'supplement')
  expect(supplemented.evidence).toEqual([photo])
  // Repeated with the same key, it answers as before, although its version is outdated by now.
  expect(await supplementAbilityRefund(id, supplement, 'supplement')).toEqual(supplemented)
  const more = {...supplement, version: shownIn(supplemented).version, note: `${NOTE}响声还在。`}
  // The photo is sent a second time but is attached already, so it is skipped and not listed
  // twice.
  expect((await supplementAbilityRefund(id, more, 'more')).evidence).toEqual([photo])
  // The reason is quality and the customer has shown a photo, so the platform supports the refund
  // and the test payment goes back.
  expect(await decided(id)).toBe('refunded')
  // With the full amount returned the booking was canceled, so it can't be completed.
  await expect(actOnAbilityBooking(id, 'complete')).rejects.toMatchObject({status: 409})
})

test('both sides agreeing is no reason once the publisher has refused', async () => {
  const id = await confirmedBooking()
  const asked = shownIn(await requestAbilityRefund(id, request({reasonType: 'agreed'})))
  await actAs('demo1')
  const refused = shownIn(await actOnAbilityRefund(id, 'reject', NOTE, asked.version, asked.id))
  await actAs('demo2')
  await actOnAbilityRefund(id, 'escalate', '当时说好了', refused.version, asked.id)
  // The rejection counts as an answer, so the claimed agreement no longer speaks for itself, and
  // there is no photo to support it.
  expect(await decided(id)).toBe('denied')
})

test('a refund that nobody answers in time passes to the platform', async () => {
  const id = await confirmedBooking()
  // Puts the request after the booked morning. That makes the later denial final, which the check
  // of canRequest at the end relies on.
  passTime(DAY)
  await requestAbilityRefund(id, request({reasonType: 'personal'}))
  // Exactly the time that the publisher has for an answer.
  passTime(2 * DAY)
  await until(async () => (await fetchAbilityBooking(id)).refundStatus === 'platform_review')
  // No further wait for the provider is needed, as the two days since the request are over.
  // Personal reasons aren't supported even then.
  expect(await decided(id)).toBe('denied')
  const {refund, events, eligibility} = await fetchAbilityRefund(id)
  expect(refund?.status).toBe('denied')
  expect(events.map(({action}) => action)).toEqual(['request', 'timeout', 'deny'])
  expect(eligibility?.canRequest).toBe(false)
  // A denied refund leaves the booking confirmed, so the service can still be completed.
  expect(await actOnAbilityBooking(id, 'complete')).toMatchObject({status: 'completed'})
})

test('who is let down gets the money back, also when a refund was denied before the day', async () => {
  const id = await confirmedBooking(4)
  const wanted = {reasonType: 'not_provided' as const}
  const early = shownIn(await requestAbilityRefund(id, request(wanted)))
  await actOnAbilityRefund(id, 'escalate', '请平台处理', early.version, early.id)
  // The provider may not have looked at the phone yet.
  passTime(DAY)
  await new Promise((resolve) => setTimeout(resolve, 700))
  // The 30 minutes are long over, but the provider has had one day of two, so the verdict is to
  // wait.
  expect((await fetchAbilityBooking(id)).refundStatus).toBe('platform_review')
  passTime(DAY)
  // Two days are over without an answer, but the booked morning is still to come: nothing can have
  // been missed yet, and there is no photo.
  expect(await decided(id)).toBe('denied')
  // Until the booked time is over, the denial also blocks a new request.
  await expect(requestAbilityRefund(id, request(wanted))).rejects.toMatchObject({status: 409})

  // Makes more than five days since the booking, which was for four days ahead. The denial from
  // before that day no longer counts.
  passTime(3 * DAY)
  const late = shownIn(await requestAbilityRefund(id, request(wanted)))
  await actAs('demo1')
  const refused = shownIn(await actOnAbilityRefund(id, 'reject', NOTE, late.version, late.id))
  await actAs('demo2')
  await actOnAbilityRefund(id, 'escalate', '没有人来过', refused.version, late.id)
  // The provider refused but showed no photo, so the missed service is believed.
  expect(await decided(id)).toBe('refunded')
})

test('evidence is read by the two parties alone, and drafts by their uploader', async () => {
  const id = await confirmedBooking()
  await expect(upload(id, 'text/html')).rejects.toMatchObject({
    status: 400,
    message: '凭证只能是照片或视频。',
  })
  const photo = await upload(id)
  // Gives the type and content of a readable file, otherwise the HTTP status.
  const read = async (token = '') => {
    const answer = await fetch(refundAssetUrl(id, photo.id), {headers: {authorization: `Bearer ${token}`}})
    return answer.ok ? `${answer.headers.get('content-type')}: ${await answer.text()}` : answer.status
  }
  const readAs = async (account: 'demo1' | 'demo2' | 'demo3') => {
    await actAs(account)
    return read((await getAccessToken()) ?? '')
  }
  // The photo is still a draft, so the other party of the booking gets the same 404 as for a file
  // that doesn't exist.
  expect([await readAs('demo1'), await readAs('demo2')]).toEqual([404, 'image/jpeg: a photo'])
  const removed = await upload(id)
  await deleteRefundDraftAsset(id, removed.id)
  // A deleted draft can't be handed in. The refusal comes before the refund is stored, so the
  // request below isn't blocked by an open one.
  await expect(requestAbilityRefund(id, request({assetIds: [removed.id]}))).rejects.toMatchObject({
    status: 404,
  })
  await requestAbilityRefund(id, request({assetIds: [photo.id]}))
  // Handing it in has made the photo part of the case, and its uploader can't take it back.
  await expect(deleteRefundDraftAsset(id, photo.id)).rejects.toMatchObject({status: 409})
  // Once attached, the publisher can read it too. demo3 has no part in the booking and gets a 404;
  // without a token the answer is 401.
  expect([await readAs('demo1'), await readAs('demo3'), await read()]).toEqual([
    'image/jpeg: a photo',
    404,
    401,
  ])
})
