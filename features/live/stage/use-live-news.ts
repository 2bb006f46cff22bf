import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {fetchRecentGiftEvents} from '@/api/gifts'
import {fetchLiveComments, sendLiveComment} from '@/api/live'
import {subscribeToLiveNews} from '@/api/live-news'
import {refresh} from '@/api/queries/changed'
import type {GiftEvent} from '@/api/schema/gift'
import {type LiveComment, liveCommentSchema} from '@/api/schema/live'
import {readTime} from '@/api/schema/values/times'
import {sendOnce} from '@/api/send-once'
import {serverNow} from '@/api/wire/server-clock'

export type CommentEntry = Omit<LiveComment, 'id'> & {id?: string}

const POLL_MS = 1000
const MOST_COMMENTS = 20
const GIFT_MS = 2800
/** The server's times are whole seconds. */
const JUST_BEFORE_MS = 1000
/** Whoever comes back to the app would see minutes of gifts that were given while it slept. */
const LONG_AGO_MS = 30 * 1000

const isSame = (a: CommentEntry, b: CommentEntry) =>
  a.userId === b.userId && a.createdAt === b.createdAt && a.content === b.content

const withComment = (list: CommentEntry[], comment: CommentEntry) =>
  list.some((other) => isSame(other, comment)) ? list : [...list.slice(1 - MOST_COMMENTS), comment]

/** Does it now and every second, but never while the last time still waits: on a weak line they would pile up. */
function repeat(work: () => Promise<void>) {
  let isWaiting = false
  async function turn() {
    if (isWaiting) return
    isWaiting = true
    // The next turn tries again.
    await work().catch(() => {})
    isWaiting = false
  }
  void turn()
  const clock = setInterval(() => void turn(), POLL_MS)
  return () => clearInterval(clock)
}

/** What people write and give in a room: the comments, oldest first, and the gifts to play, newest last. */
export function useLiveNews(sessionId: string) {
  const [comments, setComments] = useState<CommentEntry[]>([])
  const [gifts, setGifts] = useState<GiftEvent[]>([])
  /** What came while a list was on its way: that list may not have it yet. */
  const late = useRef<CommentEntry[]>([])

  function show(comment: CommentEntry) {
    late.current.push(comment)
    setComments((list) => withComment(list, comment))
  }
  const hear = useEffectEvent(show)

  useEffect(() => {
    const openedAt = serverNow()
    const seen = new Set<string>()
    let isOpen = true

    /** Each once, by whichever way it comes first. */
    function play(events: GiftEvent[]) {
      const fresh = events.filter(({eventId}) => !seen.has(eventId))
      for (const {eventId} of fresh) seen.add(eventId)
      if (fresh.length) setGifts((queue) => [...queue.slice(-2), ...fresh])
    }

    async function loadComments() {
      late.current = []
      const newest = await fetchLiveComments(sessionId)
      if (!isOpen) return
      const list = late.current.reduce<CommentEntry[]>(withComment, newest.slice(0, MOST_COMMENTS).reverse())
      // The same list again must not draw the room anew each second.
      setComments((shown) =>
        shown.length === list.length && shown.every((comment, at) => isSame(comment, list[at]!))
          ? shown
          : list,
      )
    }

    async function loadGifts() {
      const newest = await fetchRecentGiftEvents(sessionId)
      if (!isOpen) return
      const since = Math.max(openedAt - JUST_BEFORE_MS, serverNow() - LONG_AGO_MS)
      play(newest.filter(({createdAt}) => readTime(createdAt) >= since).reverse())
    }

    const stops = [
      repeat(loadComments),
      repeat(loadGifts),
      subscribeToLiveNews(sessionId, (news) => {
        if (news.type === 'comment') hear(news)
        else if (news.type === 'gift_created') play([news])
        else void refresh(['live-assist-tasks'])
      }),
    ]
    return () => {
      isOpen = false
      for (const stop of stops) stop()
    }
  }, [sessionId])

  const newestGift = gifts.at(-1)?.eventId
  useEffect(() => {
    if (!newestGift) return
    const timer = setTimeout(
      () => setGifts((queue) => queue.filter(({eventId}) => eventId !== newestGift)),
      GIFT_MS,
    )
    return () => clearTimeout(timer)
  }, [newestGift])

  return {
    comments,
    gifts,
    /** Fails when it could not be sent. */
    async send(content: string) {
      const sent = await sendOnce(`live-comment ${sessionId}`, content, (content, key) =>
        sendLiveComment(sessionId, content, key),
      )
      const comment = liveCommentSchema.safeParse(sent).data
      if (comment) show(comment)
    },
  }
}
