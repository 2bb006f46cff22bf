import type {AbilityBooking, BookingStatus, DayPart} from '@/api/schema/booking'
import type {RefundReason} from '@/api/schema/refund-rules'
import {openAbilities, openAbilityServices} from '@/server/abilities/ability-rules'
import type {Account} from '@/server/accounts/accounts'
import {createBookingNotices, openBookings, type StoredBooking} from '@/server/bookings/booking-records'
import {priced} from '@/server/bookings/booking-rules'
import {openNotifications} from '@/server/notifications/notifications'
import type {Records} from '@/server/records'
import {openRefunds} from '@/server/refunds/refund-records'
import {createRefundRules} from '@/server/refunds/refund-rules'
import {found} from '@/server/refusal'
import type {Server} from '@/server/server'
import {dayBefore, daysAgo} from './days'
import {personNamed} from './people'

type DemoBooking = {
  by: string
  /** The title of the offer, or of one of its services. */
  what: string
  quantity?: string
  days?: string
  /** Days from today, and the part of the day. */
  on: [days: number, part: DayPart]
  note?: string
  /** When it was made, in days before today. */
  made: number
  status: BookingStatus
  payment: AbilityBooking['paymentStatus']
  refund?: {amount: string; reasonType: RefundReason; reason: string; agreed?: string}
}

/** Oldest first. */
const bookings: DemoBooking[] = [
  {
    by: '孙翠萍',
    what: '掰玉米扛粮食',
    quantity: '3',
    on: [-24, '上午'],
    note: '四亩地，路口有棵大槐树。',
    made: 27,
    status: 'completed',
    payment: 'offline_paid',
  },
  {
    by: '王德厚',
    what: '八大碗一桌',
    on: [-15, '上午'],
    note: '老伴过生日，菜软和一点。',
    made: 20,
    status: 'completed',
    payment: 'offline_paid',
  },
  {
    by: '赵建国',
    what: '换灯具开关',
    on: [-11, '下午'],
    note: '场院那盏灯。',
    made: 12,
    status: 'completed',
    payment: 'paid',
  },
  {by: '赵建国', what: '换拉链', on: [-5, '晚上'], made: 8, status: 'canceled', payment: 'unpaid'},
  {
    by: '王德厚',
    what: '家里大扫除',
    quantity: '3',
    on: [-3, '上午'],
    note: '主要是厨房和窗户。',
    made: 6,
    status: 'completed',
    payment: 'offline_paid',
    refund: {
      amount: '35',
      reasonType: 'agreed',
      reason: '那天提前一个钟头走了，和美兰说好退一小时的钱。',
      agreed: '说好的，这两天见面给您。',
    },
  },
  {
    by: '赵建国',
    what: '旋耕播种跟机走',
    quantity: '12',
    on: [3, '上午'],
    note: '河边那块先耕，地还干着。',
    made: 4,
    status: 'confirmed',
    payment: 'offline_unpaid',
  },
  {
    by: '乔志强',
    what: '红白喜事掌勺',
    quantity: '8',
    on: [6, '上午'],
    note: '徒弟成家，八桌，有两桌不吃辣。',
    made: 3,
    status: 'confirmed',
    payment: 'offline_unpaid',
  },
  {
    by: '王德厚',
    what: '掰玉米扛粮食',
    quantity: '2',
    days: '1.5',
    on: [1, '上午'],
    note: '坡上两亩，我腿脚不利索，多担待。',
    made: 2,
    status: 'confirmed',
    payment: 'paid',
  },
  {
    by: '李秀兰',
    what: '清洗空调',
    on: [-1, '下午'],
    note: '客厅那台，有点异响。',
    made: 2,
    status: 'confirmed',
    payment: 'paid',
    refund: {
      amount: '40',
      reasonType: 'incomplete',
      reason: '滤网洗了，外机没有拆下来清，异响也还在，希望退一半。',
    },
  },
  {
    by: '张桂花',
    what: '修水管龙头',
    on: [1, '下午'],
    note: '厨房龙头关不严，滴答一夜。',
    made: 0.4,
    status: 'pending_confirmation',
    payment: 'offline_unpaid',
  },
  {
    by: '李秀兰',
    what: '粮食扛上房顶',
    on: [2, '下午'],
    note: '二十来袋，梯子我家有。',
    made: 0.25,
    status: 'pending_confirmation',
    payment: 'paid',
  },
  {
    by: '赵建国',
    what: '红白喜事掌勺',
    quantity: '6',
    on: [9, '上午'],
    note: '收完秋请帮忙的人吃顿饭。',
    made: 0.1,
    status: 'pending_payment',
    payment: 'unpaid',
  },
]

/** Every state in which a booking can be, for the three who can sign in, on both sides. */
export function seedBookings(server: Server) {
  const {records, accounts} = server
  for (const [index, demo] of bookings.entries()) {
    const customer = personNamed(demo.by)
    const booking = openBookings(records).put({
      ...bookedIn(records, demo),
      id: `demo-booking-${index + 1}`,
      orderNo: `${dayBefore(demo.made).replaceAll('-', '')}${String(400217 + index * 3391)}`,
      customerId: customer.id,
      schedule: `${dayBefore(-demo.on[0])} ${demo.on[1]}`,
      note: demo.note ?? '',
      status: demo.status,
      paymentStatus: demo.payment,
      refundStatus: 'none',
      createdAt: daysAgo(demo.made),
      changedAt: daysAgo(demo.made * 0.97),
      completedAt: demo.status === 'completed' ? daysAgo(Math.max(0, -demo.on[0] - 0.5)) : undefined,
    })
    const publisher = found(accounts.get(booking.publisherId))
    seedNotifications(records, booking, customer, publisher)
    if (demo.refund) seedRefund(server, booking, customer, publisher, demo.refund)
  }
}

function bookedIn(records: Records, {what, quantity = '1', days = '1'}: DemoBooking) {
  const [service] = openAbilityServices(records).newest(({title}) => title === what)
  const [ability] = openAbilities(records).newest(
    ({id, title}) => id === service?.abilityId || title === what,
  )
  return priced(found(ability, what), service, {quantity, days})
}

const READ_AFTER_DAYS = 1

function seedNotifications(records: Records, booking: StoredBooking, customer: Account, publisher: Account) {
  const tellAt = (createdAt: string) =>
    createBookingNotices((userId, {title, body, targetId, actor}) => {
      openNotifications(records).put({
        id: `${booking.id}-notice-${userId}`,
        userId,
        type: 'ability_booking',
        title,
        body,
        targetId,
        actorId: actor?.id,
        actorName: actor?.nickname,
        read: createdAt < daysAgo(READ_AFTER_DAYS),
        createdAt,
      })
    })
  tellAt(booking.createdAt)(publisher.id, booking, '收到新的预约报名', '请核对后接受预约。', customer)
  if (booking.status === 'confirmed' || booking.status === 'completed')
    tellAt(booking.changedAt)(
      customer.id,
      booking,
      '预约已确认',
      '服务方已接受，请按约定时间等候。',
      publisher,
    )
}

function seedRefund(
  server: Server,
  booking: StoredBooking,
  customer: Account,
  publisher: Account,
  {agreed, ...asked}: NonNullable<DemoBooking['refund']>,
) {
  const {request, act} = createRefundRules(server)
  const rest = {requestKey: '', noEvidenceNote: '', assetIds: [], messageIds: [], platformHelp: false}
  request(customer, booking, {...asked, ...rest})
  const refund = found(openRefunds(server.records).newest()[0])
  if (agreed === undefined) return
  const {id: refundId, version} = refund
  act(publisher, booking, {action: 'approve', note: agreed, version, refundId, assetIds: []})
}
