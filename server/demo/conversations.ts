/*
 * Fills the records with demo conversations: chats from a list first, then the talks that belong
 * to tasks, contracts and bookings, and at the end bubble colours for some of the people. Both
 * kinds of talk go through seedTalks, which stores the messages before it writes a bookmark for
 * each member, because the read position is counted from the stored messages. Jobs and abilities
 * are read from the same records, so they have to be there before this runs, or their talks and
 * offers are left out.
 */
import {BOOKING_CONVERSATION, CONTRACT_CONVERSATION, TASK_CONVERSATION} from '@/api/schema/conversation'
import {shanghaiTime} from '@/api/schema/values/times'
import {openAbilities} from '@/server/abilities/ability-rules'
import {openBookings} from '@/server/bookings/booking-records'
import {openBubbleStyles} from '@/server/conversations/bubble-styles'
import {bookmarkId, openBookmarks, openMessages} from '@/server/conversations/messages'
import {CHAT_CONVERSATION, openChats} from '@/server/conversations/threads'
import {openContracts} from '@/server/jobs/contract-rules'
import {openTasks} from '@/server/jobs/task-rules'
import type {Records} from '@/server/records'
import type {Server} from '@/server/server'
import {people, personNamed, spoken} from './people'
import {picture} from './pictures'
import pictures from './pictures/index.json'
import {chats, jobTalks, type Talk} from './talks'

const colors = {李秀兰: 'rose', 王德厚: 'pine', 陈静: 'purple', 刘根山: 'orange', 郭晓磊: '#34C759'}

/** Conversations with a history, some of it unread. */
export function seedConversations({records}: Server) {
  for (const [index, {title, members, talks, unread}] of chats.entries()) {
    const memberIds = members.map((name) => personNamed(name).id).sort()
    // Sorting the ids beforehand gives two people the same chat id in whichever order they are
    // named. A titled group takes its place in the list instead, so moving it there changes its
    // id.
    const id = title ? `group-${index}` : memberIds.join('_')
    openChats(records).put({id, title, memberIds, createdAt: talks[0]?.[0] ?? shanghaiTime()})
    seedTalks(records, CHAT_CONVERSATION + id, memberIds, talks, unread)
  }

  function seedJobTalk(conversationId: string, title: string, from: string, ...sides: string[]) {
    // Talks are found by the title of the job. A job whose title has no entry gets no messages and
    // no bookmarks.
    const lines = jobTalks[title]
    if (lines) seedTalks(records, conversationId, sides, [[from, ...lines]])
  }
  for (const {id, title, publisherId, runnerId, createdAt} of openTasks(records).all())
    if (runnerId) seedJobTalk(TASK_CONVERSATION + id, title, createdAt, publisherId, runnerId)
  for (const {id, title, publisherId, contractorId, createdAt} of openContracts(records).all())
    if (contractorId) seedJobTalk(CONTRACT_CONVERSATION + id, title, createdAt, publisherId, contractorId)
  for (const {id, title, publisherId, customerId, createdAt} of openBookings(records).all()) {
    const customer = people.find((person) => person.id === customerId)
    // The nickname is part of the key, so two customers who book the same offer can have different
    // talks.
    const key = `${customer?.nickname} ${title}`
    seedJobTalk(BOOKING_CONVERSATION + id, key, createdAt, publisherId, customerId)
  }

  for (const [name, bubbleColor] of Object.entries(colors)) {
    const {id} = personNamed(name)
    openBubbleStyles(records).put({id, userId: id, bubbleColor, bubbleTextColor: 'auto', revision: 1})
  }
}

const SECONDS_BETWEEN_LINES = 40

function seedTalks(
  records: Records,
  conversationId: string,
  memberIds: string[],
  talks: Talk[],
  unread: Record<string, number> = {},
) {
  const messages = openMessages(records, conversationId)
  for (const [from, ...lines] of talks)
    for (const [index, line] of lines.entries()) {
      const {speaker, words} = spoken(line)
      // A line such as "[scene-kites]" becomes a picture without text. Other words in brackets are
      // compared with the titles of abilities, and stay as they are if none fits.
      const scene = /^\[(scene-.+)\]$/.exec(words)?.[1]
      // The number in the id counts what is already stored, so it runs on from one talk to the
      // next. The time starts afresh with each talk: its third line comes 80 seconds after the
      // first.
      messages.put({
        id: `${conversationId}-${messages.all().length}`,
        senderId: speaker.id,
        text: scene ? '' : (offerText(records, words) ?? words),
        attachments: scene ? [attachment(scene)] : undefined,
        time: shanghaiTime(Date.parse(from) + index * SECONDS_BETWEEN_LINES * 1000),
      })
    }
  for (const userId of memberIds) {
    // Whoever is not named in unread has read everything. With 10 messages and 3 unread, read
    // becomes 7.
    const [, unreadCount = 0] = Object.entries(unread).find(([name]) => personNamed(name).id === userId) ?? []
    openBookmarks(records).put({
      id: bookmarkId(conversationId, userId),
      read: messages.all().length - unreadCount,
      cleared: 0,
      deletedIds: [],
      listed: true,
    })
  }
}

function offerText(records: Records, words: string) {
  const offer = openAbilities(records)
    .all()
    .find(({title}) => words === `[${title}]`)
  return offer && `[能力分享] ${offer.title}\n${offer.location}\ntolvane://abilities/${offer.id}`
}

function attachment(scene: string) {
  const name = `${scene}.jpg`
  const {width, height} = (pictures as Record<string, {width: number; height: number}>)[name] ?? {}
  return {id: name, type: 'image' as const, uri: picture(scene), name, mimeType: 'image/jpeg', width, height}
}
