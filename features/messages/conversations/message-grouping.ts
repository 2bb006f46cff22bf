/*
 * Works out, from a message and its neighbours, whether it opens or closes a group and whether the
 * time stands above it. Nothing is stored: each answer is computed afresh from the list and an
 * index, so the list has to be sorted with the oldest first.
 */
import type {ChatMessage} from '@/api/schema/message'
import {isSameDay, readTime} from '@/api/schema/values/times'

/**
 * Inclusive: messages exactly five minutes apart still belong together.
 */
export const MESSAGE_GROUP_WINDOW_MS = 5 * 60 * 1000
/**
 * Also inclusive: a gap of exactly fifteen minutes brings the divider.
 */
export const TIME_DIVIDER_WINDOW_MS = 15 * 60 * 1000

const LONGEST_MEDIA_RUN = 2

const hasMedia = (message?: ChatMessage) =>
  message?.attachments?.some(({type}) => type === 'image' || type === 'video') ?? false

/** Whether one author wrote the two shortly after each other. */
function belongTogether(earlier?: ChatMessage, later?: ChatMessage) {
  if (!earlier || !later || earlier.sender === 'system') return false
  // An unreadable time makes the gap NaN, which fails both comparisons below, so such a message
  // stands alone.
  const gap = readTime(later.time) - readTime(earlier.time)
  return (
    earlier.sender === later.sender &&
    earlier.senderName === later.senderName &&
    gap >= 0 &&
    gap <= MESSAGE_GROUP_WINDOW_MS
  )
}

/** How a message, in a list with the oldest first, stands to its neighbours. */
export function getMessageGrouping(messages: ChatMessage[], index: number) {
  const message = messages[index]
  if (!message || message.sender === 'system')
    return {startsGroup: true, endsGroup: true, showTimeDivider: false}
  const previous = messages[index - 1]
  const next = messages[index + 1]
  const isMedia = hasMedia(message)
  // Words join any neighbour, a picture only another picture.
  const joinsPrevious = belongTogether(previous, message) && (!isMedia || hasMedia(previous))
  const joinsNext = belongTogether(message, next) && (!isMedia || hasMedia(next))

  // Counts the message and those right before it that belong with it, stopping at 3, which is
  // enough to know that the limit is passed. Of four pictures a minute apart the runs are 1, 2, 3,
  // 3: the first two form a group, the others stand alone.
  let run = 1
  while (joinsPrevious && run <= LONGEST_MEDIA_RUN && belongTogether(messages[index - run], message)) run += 1

  const startsGroup = !(joinsPrevious && (!isMedia || run <= LONGEST_MEDIA_RUN))
  // Stricter than the line above: the second picture may still join the first, but has to close
  // the group.
  const endsGroup = !(joinsNext && (!isMedia || run < LONGEST_MEDIA_RUN))
  return {startsGroup, endsGroup, showTimeDivider: isDividerDue(message, previous, isMedia && startsGroup)}
}

function isDividerDue(message: ChatMessage, previous: ChatMessage | undefined, opensMedia: boolean) {
  const time = readTime(message.time)
  // A message whose time can't be read has none to show, even when it opens a group of pictures.
  if (Number.isNaN(time)) return false
  const before = readTime(previous?.time ?? '')
  return (
    opensMedia || Number.isNaN(before) || time - before >= TIME_DIVIDER_WINDOW_MS || !isSameDay(before, time)
  )
}
