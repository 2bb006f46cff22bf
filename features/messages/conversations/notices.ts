import type {Conversation} from '@/api/schema/conversation'
import type {UserNotification} from '@/api/schema/notification'
import {unreadNoticeCount} from '@/features/messages/store/messages-store'
import {notificationDate, notificationPreview} from './notification-copy'

/** Notifications that have an inbox of their own. All others are reactions of other users. */
export const noticeChannels = {
  service: {
    type: 'ability_booking',
    title: '服务通知',
    route: '/messages/service-notifications',
    icon: 'calendar',
    color: '#5279A8',
    soft: '#EDF3FA',
  },
  system: {
    type: 'system',
    title: '系统通知',
    route: '/messages/system-notifications',
    icon: 'bell.fill',
    color: '#6657B8',
    soft: '#F0EEFA',
  },
} as const
export type NoticeChannel = keyof typeof noticeChannels

const channels = Object.values(noticeChannels)

export const isInteraction = ({type}: UserNotification) => !channels.some((channel) => channel.type === type)

/** One channel as the messages tab lists it: by its latest notification. */
export type NoticeEntry = (typeof channels)[number] & {
  /** Changes with each new notification, so that a removed entry comes back. */
  id: string
  copy: string
  time: string
  unread: boolean
}

export function noticeEntries(notifications: UserNotification[], search = ''): NoticeEntry[] {
  const words = search.trim().toLowerCase()
  return channels.flatMap((channel) => {
    const own = notifications.filter(({type}) => type === channel.type)
    const latest = own[0]
    if (!latest) return []
    const copy = notificationPreview(latest)
    if (!`${channel.title} ${copy}`.toLowerCase().includes(words)) return []
    return {
      ...channel,
      id: `${channel.type}-${latest.id}`,
      copy,
      time: notificationDate(latest.createdAt),
      unread: own.some(({read}) => !read),
    }
  })
}

/** What waits for the user, over the whole tab. `notifications` are those that the user has not put away. */
export function unreadCount(conversations: Conversation[], notifications: UserNotification[]) {
  const unread = notifications.filter(({read}) => !read)
  const reactions = unread.filter(isInteraction).length
  return (
    conversations.reduce(
      (sum, {archived, hidden, unread: own = 0}) => sum + (archived || hidden ? 0 : own),
      0,
    ) +
    Math.min(reactions, unreadNoticeCount) +
    (unread.length - reactions)
  )
}
