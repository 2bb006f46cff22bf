import {z} from 'zod'
import {amountUnitSchema} from './publication'

export const bookingStatusSchema = z.enum([
  'pending_payment',
  'pending_confirmation',
  'confirmed',
  'completed',
  'canceled',
])
export type BookingStatus = z.infer<typeof bookingStatusSchema>

export const bookingSchema = z.object({
  orderNo: z.string().optional(),
  id: z.string(),
  abilityId: z.string(),
  serviceId: z.string().nullish(),
  customerId: z.string(),
  /** In lists alone. */
  customerName: z.string().optional(),
  publisherId: z.string(),
  title: z.string(),
  unit: amountUnitSchema,
  unitPrice: z.string(),
  quantity: z.string(),
  days: z.string(),
  amount: z.string(),
  schedule: z.string(),
  note: z.string(),
  status: bookingStatusSchema,
  paymentStatus: z.enum(['unpaid', 'paid', 'offline_unpaid', 'offline_paid']),
  createdAt: z.string(),
  refundStatus: z
    .enum([
      'none',
      'pending',
      'approved',
      'rejected',
      'platform_review',
      'refunded',
      'partially_refunded',
      'denied',
    ])
    .default('none'),
})
export type AbilityBooking = z.infer<typeof bookingSchema>

export const bookingListEntrySchema = z.object({
  id: z.string(),
  name: z
    .string()
    .nullable()
    .transform((name) => name || '用户'),
  avatarUrl: z.string().nullish(),
  schedule: z.string(),
  status: bookingStatusSchema,
  quantity: z.string(),
  days: z.string(),
  unit: amountUnitSchema,
  mine: z.boolean(),
  customerId: z.string().optional(),
  note: z.string().optional(),
})
export type BookingListEntry = z.infer<typeof bookingListEntrySchema>

export const bookingListPageSchema = z.object({
  items: z.array(bookingListEntrySchema),
  pendingBookings: z.number().optional(),
  totalPeople: z.number(),
  totalBookings: z.number(),
  /** The asking user publishes the offer. */
  owner: z.boolean(),
  hasMore: z.boolean(),
})
export type BookingListPage = z.infer<typeof bookingListPageSchema>

export const bookingManagementPageSchema = z.object({
  items: z.array(bookingListEntrySchema),
  total: z.number(),
  totalPeople: z.number(),
  counts: z.record(z.string(), z.number()),
  /** The bookings of this filter that can be confirmed together. */
  matchingPendingIds: z.array(z.string()),
  selectionLimitExceeded: z.boolean(),
  hasMore: z.boolean(),
})
export type BookingManagementPage = z.infer<typeof bookingManagementPageSchema>

export const bookingConfirmationSchema = z.object({confirmed: z.number(), alreadyConfirmed: z.number()})

/** A page of "/ability-bookings"; a shorter one is the last. */
export const BOOKING_PAGE_SIZE = 100

export const dayParts = ['上午', '下午', '晚上'] as const
export type DayPart = (typeof dayParts)[number]
const lastHours: Record<DayPart, string> = {上午: '12', 下午: '18', 晚上: '24'}

/** When the time of a booking is over: "2026-12-17T18" for "2026-12-17 下午". Such texts compare with times. */
export function endOfSchedule(schedule: string) {
  const [day, part] = schedule.split(' ')
  return `${day}T${lastHours[part as DayPart]}`
}

/** Whether a part of a day has passed, at a time as "2026-12-17T19:13". */
export const isOver = (day: string, part: DayPart, now: string) => endOfSchedule(`${day} ${part}`) <= now

const isSchedule = (text: string) => {
  const [day, part, ...rest] = text.split(' ')
  return z.iso.date().safeParse(day).success && dayParts.includes(part as DayPart) && rest.length === 0
}

export const bookingRequestSchema = z.object({
  requestKey: z.string(),
  quantity: z.string(),
  days: z.string(),
  /** The day and its part, as "2027-01-08 下午". */
  schedule: z.string().refine(isSchedule, '请选择预约的日期和时段。'),
  note: z.string().trim().max(500, '备注最多 500 个字。'),
  /** What the customer was shown. The price may have changed since. */
  total: z.string().optional(),
})
export type BookingRequest = z.infer<typeof bookingRequestSchema>

export const bookingActionSchema = z.enum(['confirm', 'received', 'complete', 'cancel'])
export type BookingAction = z.infer<typeof bookingActionSchema>
