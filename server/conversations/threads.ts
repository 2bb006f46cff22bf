import {z} from 'zod'
import {BOOKING_CONVERSATION, CONTRACT_CONVERSATION, TASK_CONVERSATION} from '@/api/schema/conversation'
import type {Account} from '@/server/accounts/accounts'
import {openBookings} from '@/server/bookings/booking-records'
import {openContracts} from '@/server/jobs/contract-rules'
import {openTasks} from '@/server/jobs/task-rules'
import type {Collection, Records} from '@/server/records'
import {found, refuse} from '@/server/refusal'
import {bookingSubject, contractSubject, type Subject, taskSubject} from './subjects'

export type Thread = Subject & {id: string}

/** Chats that neighbours have for their own sake. */
const chatSchema = z.object({
  id: z.string(),
  /** Only groups have a name of their own. */
  title: z.string().optional(),
  memberIds: z.array(z.string()).min(2),
  createdAt: z.string(),
})
export const openChats = (records: Records) => records.collection('chats', chatSchema)

export const CHAT_CONVERSATION = 'chat-'

const chatSubject = ({title, memberIds, createdAt}: z.infer<typeof chatSchema>): Subject => ({
  kind: title ? 'group' : 'direct',
  memberIds,
  changedAt: createdAt,
  listed: false,
  details: () => (title ? {title, person: title, personId: undefined, avatarUrl: undefined} : {}),
})

/** The conversations about one kind of record. The id of each is that of its record, after the prefix. */
function threadsAbout<T extends {id: string}>(
  prefix: string,
  records: Collection<T>,
  subjectOf: (record: T) => Subject | undefined,
) {
  function threadOf(record: T): Thread | undefined {
    const subject = subjectOf(record)
    return subject && {...subject, id: prefix + record.id}
  }
  return {
    all: () => records.all().flatMap((record) => threadOf(record) ?? []),
    find(id: string) {
      const record = id.startsWith(prefix) ? records.get(id.slice(prefix.length)) : undefined
      return record && threadOf(record)
    },
  }
}

/** All conversations. Jobs and bookings keep their state; here it is only put into words. */
export function createThreads(records: Records) {
  const kinds = [
    threadsAbout(CHAT_CONVERSATION, openChats(records), chatSubject),
    threadsAbout(TASK_CONVERSATION, openTasks(records), taskSubject),
    threadsAbout(CONTRACT_CONVERSATION, openContracts(records), contractSubject),
    threadsAbout(BOOKING_CONVERSATION, openBookings(records), bookingSubject),
  ]
  const threadsOf = (userId: string) =>
    kinds.flatMap((kind) => kind.all()).filter(({memberIds}) => memberIds.includes(userId))

  return {
    threadsOf,

    threadOf(user: Account, id: string) {
      const thread = found(kinds.map((kind) => kind.find(id)).find(Boolean), '没有找到这个会话。')
      if (!thread.memberIds.includes(user.id)) refuse(403, '你不在这个会话里。')
      return thread
    },

    /** A user and everybody with whom they have a conversation. */
    circleOf: (userId: string) => new Set([userId, ...threadsOf(userId).flatMap(({memberIds}) => memberIds)]),
  }
}
