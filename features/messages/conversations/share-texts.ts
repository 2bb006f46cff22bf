import {shortened} from '@/api/schema/values/cut-text'

export type AbilityShare = {title: string; location: string; id: string}
export type BookingShare = {title: string; schedule: string; amount: string; id: string}

// Texts of this form lie in stored messages: their links keep the scheme that they were written with.
const abilityShare = /^\[能力分享\] ([^\n]+)\n([^\n]*)\ntolvane:\/\/abilities\/([\w-]+)$/
const bookingShare = /^\[预约卡片\] ([^\n]+)\n([^\n]+)\n¥([^\n]+)\ntolvane:\/\/ability-bookings\/([\w-]+)$/

const oneLine = (text: string) => text.replace(/[\r\n]+/g, ' ').trim()

/** A service offer as a message. It always has three lines. */
export const abilityShareText = ({title, location, id}: AbilityShare) =>
  [`[能力分享] ${oneLine(title)}`, oneLine(location), `tolvane://abilities/${encodeURIComponent(id)}`].join(
    '\n',
  )

/** A booking as a message. It always has four lines. */
export const bookingShareText = ({title, schedule, amount, id}: BookingShare) =>
  [
    `[预约卡片] ${oneLine(title)}`,
    oneLine(schedule) || '时间待确认',
    `¥${oneLine(amount)}`,
    `tolvane://ability-bookings/${encodeURIComponent(id)}`,
  ].join('\n')

const EXCERPT_LENGTH = 80

/** A post as a message, which chats show as an ordinary text. */
export function activityShareText({
  id,
  name,
  title,
  body,
}: {
  id: string
  name: string
  title: string
  body: string
}) {
  return [
    `[动态] ${name}`,
    shortened(oneLine(title || body), EXCERPT_LENGTH),
    `tolvane://activity/${encodeURIComponent(id)}`,
  ]
    .filter(Boolean)
    .join('\n')
}

/** A service offer that was sent as a message. */
export function parseAbilityShare(text: string): AbilityShare | undefined {
  const [, title = '', location = '', id = ''] = abilityShare.exec(text) ?? []
  return id ? {title, location, id} : undefined
}

/** A booking that was sent as a message. */
export function parseBookingShare(text: string): BookingShare | undefined {
  const [, title = '', schedule = '', amount = '', id = ''] = bookingShare.exec(text) ?? []
  return id ? {title, schedule, amount, id} : undefined
}
