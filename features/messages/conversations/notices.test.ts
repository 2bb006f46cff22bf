/*
 * Checks how raw notifications become words, dates, channel entries and the unread total. The
 * notifications come from one factory that starts with an unread booking notice, so a test names
 * just what differs. The copy of bookings is tested by a table of titles and bodies, and the rest
 * by small lists whose order matters.
 */
import type {Conversation} from '@/api/schema/conversation'
import type {UserNotification} from '@/api/schema/notification'
import {noticeEntries, unreadCount} from './notices'
import {notificationCopy, notificationDate, notificationPreview} from './notification-copy'

/**
 * `changes` is spread last and so wins over the defaults.
 */
const notice = (changes: Partial<UserNotification>): UserNotification => ({
  id: '1',
  type: 'ability_booking',
  title: '预约已确认',
  body: '',
  read: false,
  createdAt: '2026-05-03T00:10:00+08:00',
  ...changes,
})

test.each([
  [
    '预约已确认',
    '修水管 · 上门 · 2026-05-03 09:00-11:00 · 请准时 · 带工具',
    {
      heading: '修水管 · 上门 · 已确认',
      schedule: '5月3日 09:00-11:00',
      hint: '请准时 · 带工具',
      actor: '服务方 · 老王',
    },
  ],
  ['收到新的预约报名', '修水管 · 2026-05-03', {heading: '修水管 · 新报名', schedule: '5月3日', hint: ''}],
  [
    '收到退款申请',
    '退款：修水管 · 2026-05-03 · 申请退款 ￥ 35.5',
    {serviceTitle: '修水管', heading: '修水管 · 收到退款申请', hint: '退款 ¥35.5'},
  ],
  ['收到退款申请', '修水管 · 没有金额', {hint: '请处理退款申请', schedule: undefined}],
  ['退款超时已转平台', '修水管 · 2026-05-03 · 退款 ¥30.00', {hint: '', refundAmount: '30.00'}],
  ['退款超时已转平台', '修水管 · 2026-05-03 · 平台处理中', {hint: '', refundAmount: undefined}],
  ['已改期', '修水管', {heading: '修水管 · 已改期', hint: '', actorRole: '操作人'}],
])('%s: %s', (title, body, expected) => {
  // toMatchObject compares just the fields that a row names, so a row may leave the others out. A
  // field written as undefined is still compared.
  expect(notificationCopy(notice({title, body, actorName: '老王'}))).toMatchObject({body, ...expected})
})

test('writes a notification in one line, and its day as it stands there', () => {
  expect(notificationPreview(notice({body: '修水管 · 2026-05-03 09:00 · 好'}))).toBe('修水管 · 预约已确认')
  // Without a date behind the service the body is not taken for news of a booking, and the title
  // stands alone.
  expect(notificationPreview(notice({body: '别的'}))).toBe('预约已确认')
  expect(notificationPreview(notice({type: 'system', body: ''}))).toBe('预约已确认')
  // By +08:00 this moment is already 4 May. The first ten characters of the text are read and no
  // Date is made, so it stays 3 May in whatever zone the test runs.
  expect(notificationDate('2026-05-03T23:30:00Z')).toBe('5月3日')
  expect(notificationDate('刚刚')).toBe('刚刚')
})

test('lists a channel by its latest notification, and finds it by name and content', () => {
  const notices = [notice({id: '2', read: true}), notice({id: '1'}), notice({type: 'like'})]
  // The first notification of the type supplies the id, hence the 2, although it is read. `unread`
  // looks at all of them and finds number 1. The like belongs to no channel, and a channel without
  // notifications gives no entry.
  expect(noticeEntries(notices)).toMatchObject([{id: 'ability_booking-2', unread: true, time: '5月3日'}])
  expect(noticeEntries(notices, ' 已确认 ')).toHaveLength(1)
  expect(noticeEntries(notices, '系统')).toHaveLength(0)
})

test('counts what waits for the user', () => {
  const conversations = [{unread: 3}, {unread: 5, archived: true}, {unread: 2, hidden: true}, {}]
  const types = ['like', 'like', 'follow', 'comment', 'system', 'ability_booking']
  const notices = [...types.map((type) => notice({type})), notice({read: true})]
  // The first conversation gives 3, the archived and the hidden one nothing, and the empty one
  // counts as 0. Of six unread notices two belong to channels and count in full. That makes 5, so
  // the four reactions must be cut to 2 by unreadNoticeCount.
  expect(unreadCount(conversations as Conversation[], notices)).toBe(7)
})
