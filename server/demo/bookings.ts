/*
 * Fills a demo server with bookings in many stages, each with its notices and, where there is one,
 * the history of its refund. For every entry seedBookings finds and prices the offer through
 * bookedIn, stores the booking, tells both sides through noticesOf and hands a refund to
 * seedRefund, which writes the outcome back to the booking. Bookings and refunds that still wait
 * for something get a timed job in the schedule, so the demo moves on by itself. The offers and
 * the accounts have to be stored beforehand, because the bookings are built from them.
 */
import type {AbilityBooking, BookingStatus, DayPart} from '@/api/schema/booking'
import {refundAmountCents, type RefundReason} from '@/api/schema/refund-rules'
import {yuanText} from '@/api/schema/settlement'
import {DAY_MS, shanghaiTime} from '@/api/schema/values/times'
import {openAbilities, openAbilityServices} from '@/server/abilities/ability-rules'
import type {Account} from '@/server/accounts/accounts'
import {createBookingNotices, openBookings, type StoredBooking} from '@/server/bookings/booking-records'
import {priced} from '@/server/bookings/booking-rules'
import {openNotifications} from '@/server/notifications/notifications'
import type {Records} from '@/server/records'
import {openRefunds, RESPONSE_MS, type StoredRefund} from '@/server/refunds/refund-records'
import {found} from '@/server/refusal'
import type {Server} from '@/server/server'
import {dayBefore, daysAgo} from './days'
import {personNamed} from './people'

/**
 * Days count in two directions here: on looks forward from today, so -3 is three days ago, while
 * made, asked and the steps in then count backward, so 3 is three days ago. The provider is not
 * named, since it follows from the offer.
 */
type DemoBooking = {
  by: string
  /** The title of the offer, or of one of its services. */
  what: string
  /**
   * Text rather than a number, as it is handed to priced in that form. Left out, it counts as '1'
   * in bookedIn, and so does days.
   */
  quantity?: string
  days?: string
  /** Days from today, and the part of the day. */
  on: [days: number, part: DayPart]
  note?: string
  /** When it was made, in days before today. */
  made: number
  status: BookingStatus
  payment: AbilityBooking['paymentStatus']
  /**
   * Leaving out then means that nobody has answered yet, and the refund is stored as pending. With
   * steps, the last one decides the status, so they must stand in the order in which they
   * happened.
   */
  refund?: {
    amount: string
    reasonType: RefundReason
    reason: string
    /** When it was asked for, in days before today. */
    asked: number
    /** What came of it, each so many days before today. */
    then?: [days: number, step: RefundStep, note: string][]
  }
}

/**
 * A step is what somebody does, not the state that follows: approve and support both lead to
 * approved, but the first is taken by the provider and the second by the platform.
 */
type RefundStep = 'approve' | 'reject' | 'escalate' | 'refund' | 'support' | 'deny'
/** Who takes a step, and what it makes of the refund. */
const refundSteps: Record<RefundStep, [actorRole: string, status: StoredRefund['status']]> = {
  approve: ['provider', 'approved'],
  reject: ['provider', 'rejected'],
  escalate: ['customer', 'platform_review'],
  refund: ['platform', 'refunded'],
  support: ['platform', 'approved'],
  deny: ['platform', 'denied'],
}
/**
 * The amount is written out by hand with two decimals, '140.00' beside a refund amount of '140'.
 * Change both together, or the note contradicts the refund.
 */
const returned = (amount: string) => `本次测试退款¥${amount}已完成，未发生真实资金划转`

/** Oldest first. */
const bookings: DemoBooking[] = [
  {
    by: '白月娥',
    what: '掰玉米装袋',
    on: [-26, '上午'],
    note: '院里那两分地。',
    made: 30,
    status: 'completed',
    payment: 'paid',
    refund: {
      amount: '150',
      reasonType: 'personal',
      reason: '后来孩子回来了，其实自己也能干完，想把钱要回来。',
      asked: 25,
      then: [
        [24.9, 'reject', '活是照说好的干完的，一袋没少，不能退。'],
        [24, 'escalate', '还是想请平台看看能不能退。'],
        [22, 'deny', '现有说明和凭证不足以支持退款'],
      ],
    },
  },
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
    what: '寿宴三桌',
    on: [-15, '上午'],
    note: '老伴过生日，菜软和一点。',
    made: 20,
    status: 'completed',
    payment: 'offline_paid',
  },
  {
    by: '赵建国',
    what: '苹果采摘分级',
    on: [-14, '上午'],
    note: '帮妹夫家摘，早熟的先摘。',
    made: 17,
    status: 'canceled',
    payment: 'paid',
    refund: {
      amount: '140',
      reasonType: 'agreed',
      reason: '连着下了三天雨，果园进不去人，和翠萍说好不摘了。',
      asked: 14,
      then: [
        [13.9, 'approve', '雨大，不怪你，钱退给你。'],
        [13.9, 'refund', returned('140.00')],
      ],
    },
  },
  {
    by: '陈静',
    what: '包饺子上门教',
    on: [-10, '晚上'],
    note: '带两个学生一起学。',
    made: 13,
    status: 'completed',
    payment: 'paid',
    refund: {
      amount: '15',
      reasonType: 'incomplete',
      reason: '说好教三种馅，那天只来得及教了两种。',
      asked: 9,
      then: [
        [8.9, 'approve', '是少教了一种，下回补上。'],
        [8.9, 'refund', returned('15.00')],
      ],
    },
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
    by: '赵建国',
    what: '院门灯一盏',
    on: [-6, '下午'],
    note: '装在大门东边，朝路。',
    made: 7.5,
    status: 'completed',
    payment: 'paid',
    refund: {
      amount: '40',
      reasonType: 'quality',
      reason: '灯不到十点就灭了，亮不到后半夜，想退一部分。',
      asked: 4,
      then: [[3.9, 'reject', '这几天阴，电池没晒满。连晴两天再看，还不行我来换。']],
    },
  },
  {
    by: '郭晓磊',
    what: '扬场收场',
    on: [-5, '上午'],
    note: '谷子三亩，场院在村口。',
    made: 7,
    status: 'completed',
    payment: 'offline_paid',
    refund: {
      amount: '50',
      reasonType: 'incomplete',
      reason: '扬了一半就收工了，剩下的我和我爸干到天黑。',
      asked: 3,
      then: [
        [2.9, 'reject', '那天起了大风，说好第二天接着干，你们自己收了。'],
        [1, 'escalate', '没有说过第二天再来，请平台看看聊天记录。'],
      ],
    },
  },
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
      asked: 2,
      then: [[1.9, 'approve', '说好的，这两天见面给您。']],
    },
  },
  {
    by: '赵建国',
    what: '秋粮拉运',
    on: [-3, '上午'],
    note: '四十袋玉米，拉到县城粮站。',
    made: 5,
    status: 'confirmed',
    payment: 'paid',
    refund: {
      amount: '150',
      reasonType: 'not_provided',
      reason: '等了一上午车没来，电话也没打通，后来找别人拉的。',
      // The two days for an answer are over when the village wakes up.
      asked: 2.01,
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
      asked: 0.3,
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

/** Every state in which a booking or a refund can be, for the three who can sign in, on both sides. */
export function seedBookings(server: Server) {
  const {records, accounts, schedule} = server
  for (const [index, demo] of bookings.entries()) {
    const customer = personNamed(demo.by)
    // The factor spreads the numbers so that they don't look consecutive: the first three are
    // 400217, 403608 and 406999. They keep six digits up to index 176, which gives 997033.
    const number = String(400217 + index * 3391)
    // The priced offer is spread first, so the fields below win over it. A booking made 30 days
    // ago changed 29.1 days ago, and a service done on day -26 was completed 25.5 days ago;
    // Math.max keeps a completion from lying in the future. refundStatus starts as none and is
    // replaced by seedRefund where there is a refund.
    const booking = openBookings(records).put({
      ...bookedIn(records, demo),
      // Lists show its last six characters.
      id: `demo-booking-${number}`,
      orderNo: dayBefore(demo.made).replaceAll('-', '') + number,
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
    // publisherId comes from the result of bookedIn; the demo entry itself doesn't say who offers
    // the service.
    const publisher = found(accounts.get(booking.publisherId))
    const tellAt = noticesOf(records, booking)
    tellAt(booking.createdAt, customer, publisher, '收到新的预约报名', '请核对后接受预约。')
    // Only these two states show that the provider has accepted. The notice carries changedAt,
    // shortly after the booking was made.
    if (booking.status === 'confirmed' || booking.status === 'completed')
      tellAt(booking.changedAt, publisher, customer, '预约已确认', '服务方已接受，请按约定时间等候。')
    // The notice repeats the stored amount and time, not the raw ones of the entry, so it agrees
    // with the refund. A confirmed booking with a refund gets no neighbour-answer job, because
    // from then on the refund decides what happens.
    if (demo.refund) {
      const {createdAt, amount} = seedRefund(server, booking, demo.refund)
      tellAt(createdAt, customer, publisher, '收到退款申请', `申请退款 ¥${amount}`)
    } else if (demo.status === 'confirmed')
      // On the day of the service, a neighbour as whom nobody signs in takes the money.
      schedule.add('neighbour-answer', booking.id, Date.now() + demo.on[0] * DAY_MS)
  }
}

/**
 * The title may belong to a service or to a whole offer. If no service has it, service stays
 * undefined, no id can equal its abilityId, and the offer is found by its own title.
 */
function bookedIn(records: Records, {what, quantity = '1', days = '1'}: DemoBooking) {
  const [service] = openAbilityServices(records).newest(({title}) => title === what)
  const [ability] = openAbilities(records).newest(
    ({id, title}) => id === service?.abilityId || title === what,
  )
  return priced(found(ability, what), service, {quantity, days})
}

/**
 * Notices older than this many days count as read, so only recent ones stand out.
 */
const READ_AFTER_DAYS = 1

/**
 * Takes its arguments in two rounds: the booking once, then the time, the two people and the words
 * for each notice.
 */
const noticesOf =
  (records: Records, booking: StoredBooking) =>
  (createdAt: string, actor: Account, reader: Account, heading: string, detail: string) => {
    // Stands in for the server's notify so that a notice can carry a time in the past and be read
    // already. The time is part of the id, so two notices of one booking need different times. The
    // comparison for read works on text and needs both times in the same format.
    const notify: Server['notify'] = (userId, {title, body, targetId}) => {
      openNotifications(records).put({
        id: `${booking.id}-notice-${createdAt}`,
        userId,
        type: 'ability_booking',
        title,
        body,
        targetId,
        actorId: actor.id,
        actorName: actor.nickname,
        read: createdAt < daysAgo(READ_AFTER_DAYS),
        createdAt,
      })
    }
    createBookingNotices({records, notify})(reader.id, booking, heading, detail, actor)
  }

/**
 * Stores the refund with its whole history, copies the outcome to the booking and returns the
 * stored refund, whose time and amount the caller needs for its notice.
 */
function seedRefund(
  {records, schedule}: Server,
  booking: StoredBooking,
  {amount, reasonType, reason, asked, then = []}: NonNullable<DemoBooking['refund']>,
) {
  const first = {actorRole: 'customer', action: 'request', note: reason, status: 'pending'}
  const steps = then.map(([days, action, note]) => {
    const [actorRole, status] = refundSteps[action]
    return {actorRole, action, note, status, createdAt: daysAgo(days)}
  })
  const last = then.at(-1)?.[1]
  const status = last ? refundSteps[last][1] : 'pending'
  // Counted from the request, not from now. If the window is two days, a request made 2.01 days
  // ago was due about 14 minutes ago, so its job is overdue as soon as it is added.
  const due = Date.parse(daysAgo(asked)) + RESPONSE_MS
  // The version equals the number of events: the request plus one for each step, so a refund that
  // was rejected, escalated and denied has version 4. An amount that refundAmountCents can't read
  // becomes 0.
  const refund = openRefunds(records).put({
    id: `${booking.id}-refund`,
    bookingId: booking.id,
    amount: yuanText(refundAmountCents(amount) ?? 0),
    reason,
    status,
    version: steps.length + 1,
    createdAt: daysAgo(asked),
    reasonType,
    responseDeadline: shanghaiTime(due),
    assetIds: [],
    events: [{...first, createdAt: daysAgo(asked)}, ...steps],
  })
  // Both amounts are compared as text, so they must be written in the same form; a missing decimal
  // would make a full refund look partial.
  const isPartial = status === 'refunded' && refund.amount !== booking.amount
  // Stores a changed copy. The object passed in keeps refundStatus none, so a caller that stored
  // it again would undo this.
  openBookings(records).put({...booking, refundStatus: isPartial ? 'partially_refunded' : status})
  if (status === 'pending') schedule.add('refund-deadline', refund.id, due)
  // The platform takes its time here, so that this state can be seen too.
  if (status === 'platform_review') schedule.add('refund-case', refund.id, Date.now() + DAY_MS)
  return refund
}
