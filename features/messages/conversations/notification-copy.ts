import type {UserNotification} from '@/api/schema/notification'

export type NotificationCopy = {
  body: string
  /** The rest is there for news of a booking. */
  serviceTitle?: string
  heading?: string
  actorRole?: string
  actor?: string
  hint?: string
  /** What was asked back, where the news is that the platform has taken over. */
  refundAmount?: string
  schedule?: string
}

/** What happened to the booking, and who did it. */
const bookingNews: Record<string, [status: string, actorRole: string]> = {
  预约已确认: ['已确认', '服务方'],
  服务方已确认收款: ['已收款', '服务方'],
  收到新的预约报名: ['新报名', '报名者'],
  报名者已确认服务完成: ['已完成', '报名者'],
  报名者已完成测试支付: ['已测试支付', '报名者'],
  预约已取消: ['已取消', '操作人'],
}
const REFUND_ASKED = '收到退款申请'
const REFUND_TAKEN_OVER = '退款超时已转平台'

const SEPARATOR = ' · '
/** "<service> · <date and time> · <detail>", as the server writes news of a booking. */
const bookingBody = /^(.+?) · (\d{4}-\d\d-\d\d[^·]*)(?:· (.*))?$/

function bookingParts(body: string) {
  const [, service, schedule, detail = ''] = bookingBody.exec(body) ?? []
  if (service) return {service, schedule, detail}
  const [first = '', ...rest] = body.split(SEPARATOR)
  return {service: first, schedule: undefined, detail: rest.join(SEPARATOR)}
}

const shortDate = (text: string) =>
  text.replace(/^\d{4}-(\d\d)-(\d\d)/, (_, month, day) => `${Number(month)}月${Number(day)}日`)

/** The day of a notification as it is written there, whatever the phone's own calendar says. */
export const notificationDate = (text: string) =>
  /^\d{4}-\d\d-\d\d/.test(text) ? shortDate(text.slice(0, 10)) : text

/** A notification in the words of its inbox. */
export function notificationCopy({type, title, body, actorName}: UserNotification): NotificationCopy {
  if (type !== 'ability_booking') return {body}
  const {service, schedule, detail} = bookingParts(body)
  const isRefund = title === REFUND_ASKED
  const serviceTitle = (isRefund && service.slice(service.lastIndexOf('：') + 1).trim()) || service
  if (!serviceTitle) return {body}
  const [status, actorRole] = bookingNews[title] ?? [title, '操作人']
  const isTakenOver = title === REFUND_TAKEN_OVER
  const refundAmount = /退款\s*[¥￥]?\s*([\d.]+)/.exec(detail)?.[1]
  const asked = refundAmount ? `退款 ¥${refundAmount}` : '请处理退款申请'
  return {
    body,
    serviceTitle,
    heading: `${serviceTitle}${SEPARATOR}${status}`,
    actorRole,
    actor: actorName ? `${actorRole}${SEPARATOR}${actorName}` : undefined,
    hint: isRefund ? asked : isTakenOver ? '' : detail,
    refundAmount: isTakenOver ? refundAmount : undefined,
    schedule: schedule && shortDate(schedule.trim()),
  }
}

/** A notification in one line. */
export function notificationPreview({type, title, body}: UserNotification) {
  if (type !== 'ability_booking') return body || title
  const service = /^(.+?) · \d{4}-\d\d-\d\d/.exec(body)?.[1]
  return service ? `${service}${SEPARATOR}${title}` : title
}
