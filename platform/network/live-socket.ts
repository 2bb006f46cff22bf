import {onWake} from '@/platform/network/wake'

/** The server says it every 25 seconds, and at once when it hears the same. */
const SIGN_OF_LIFE = '{"type":"alive"}'
const SILENCE_MS = 60 * 1000
const OPENING_MS = 15 * 1000
const ANSWER_MS = 5 * 1000

type Owner = {
  onOpen?: () => void
  onText: (text: string) => void
  /** Once, whoever ended it. */
  onClose: (end: {code?: number; reason?: string}) => void
}

/**
 * A socket that notices when its line is dead: after a dead zone or a pause in the pocket it would stay open for ever
 * and hear nothing. Opening another one is the owner's part.
 */
export function openLiveSocket(address: string, {onOpen, onText, onClose}: Owner) {
  const socket = new WebSocket(address)
  let isOver = false
  let limit: ReturnType<typeof setTimeout> | undefined = setTimeout(giveUp, OPENING_MS)
  const stopWaking = onWake(() => {
    send(SIGN_OF_LIFE)
    // Who never gave a sign of life won't answer this one.
    if (limit) expectWithin(ANSWER_MS)
  })

  /** What can't be sent at present is dropped. */
  function send(text: string) {
    if (socket.readyState === WebSocket.OPEN) socket.send(text)
  }

  function expectWithin(time: number) {
    clearTimeout(limit)
    limit = setTimeout(giveUp, time)
  }

  function end({code, reason}: {code?: number; reason?: string}) {
    if (isOver) return
    isOver = true
    clearTimeout(limit)
    stopWaking()
    // On a dead line the socket itself tells of its end only minutes later.
    socket.close()
    onClose({code, reason})
  }

  function giveUp() {
    end({reason: 'no sign of life'})
  }

  socket.onopen = () => {
    // A phone can't close a socket before it is open.
    if (isOver) return socket.close()
    // From here on the server's first sign of life sets the limit: not every server gives them.
    clearTimeout(limit)
    limit = undefined
    onOpen?.()
  }
  socket.onmessage = ({data}) => {
    if (isOver) return
    if (data === SIGN_OF_LIFE) expectWithin(SILENCE_MS)
    else onText(String(data))
  }
  socket.onerror = () => socket.close()
  socket.onclose = end

  return {
    send,
    close: () => end({code: 1000}),
  }
}

export type LiveSocket = ReturnType<typeof openLiveSocket>
