import {environment} from '@/api/wire/environment'
import {type LiveSocket, openLiveSocket} from '@/platform/network/live-socket'
import {fetchTicket} from './realtime'
import {liveRoomName} from './schema/live'
import {type LiveNews, liveNewsSchema} from './schema/live-news'

/** A room's socket stands beside the one for messages. */
export function liveNewsAddress(messages: string, sessionId: string, ticket: string) {
  const address = messages.replace(/\/ws\/messages(\?.*)?$/, '/ws/live-comments')
  const query = `ticket=${encodeURIComponent(ticket)}&room=${encodeURIComponent(liveRoomName(sessionId))}`
  return `${address}${address.includes('?') ? '&' : '?'}${query}`
}

function newsOf(text: string): LiveNews | undefined {
  try {
    return liveNewsSchema.safeParse(JSON.parse(text)).data
  } catch {
    return undefined
  }
}

/**
 * Hears at once what happens in a room. It is a shortcut only: whoever listens also asks for the lists, so a socket
 * that never opens or has closed costs a second, and is not opened again. Answers how to stop.
 */
export function subscribeToLiveNews(sessionId: string, onNews: (news: LiveNews) => void) {
  const messages = environment.websocketUrl
  if (!messages) return () => {}
  let stopped = false
  let socket: LiveSocket | undefined

  async function open(messages: string) {
    const ticket = await fetchTicket()
    if (stopped) return
    socket = openLiveSocket(liveNewsAddress(messages, sessionId, ticket), {
      onText(text) {
        const news = newsOf(text)
        if (news) onNews(news)
      },
      onClose: () => {},
    })
  }

  open(messages).catch((error: unknown) => console.warn('[live] no news by socket', error))
  return () => {
    stopped = true
    socket?.close()
  }
}
