import {updateLivePlayback} from '@/api/live'
import type {PlaybackChange} from '@/api/schema/live'

const REPORT_MS = 1500

/** What a host's phone tells the server about the film: one thing after the other, so that they arrive in their order. */
export function playbackLine(sessionId: string) {
  let last: Promise<unknown> = Promise.resolve()
  let waiting = 0
  let sentAt = 0
  let told = ''

  async function send(change: PlaybackChange) {
    waiting++
    const sent = last.then(() => updateLivePlayback(sessionId, change))
    last = sent.catch(() => {})
    try {
      await sent
      told = JSON.stringify({...change, action: 'sync'})
    } finally {
      waiting--
      sentAt = Date.now()
    }
  }

  return {
    send,
    /** What nobody has pressed goes only when it is news, and when nothing else is under way. */
    async report(change: PlaybackChange) {
      if (waiting || Date.now() - sentAt < REPORT_MS || told === JSON.stringify(change)) return false
      await send(change)
      return true
    },
  }
}
