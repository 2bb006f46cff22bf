import {updateLivePlayback} from '@/api/live'
import type {PlaybackChange} from '@/api/schema/live'
import {createQueue} from '@/platform/queue'

const REPORT_MS = 1500

/** What a host's phone tells the server about the film: one thing after the other, so that they arrive in their order. */
export function playbackLine(sessionId: string) {
  const inOrder = createQueue()
  let waiting = 0
  let sentAt = 0
  let told = ''

  async function send(change: PlaybackChange) {
    waiting++
    try {
      await inOrder(() => updateLivePlayback(sessionId, change))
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
