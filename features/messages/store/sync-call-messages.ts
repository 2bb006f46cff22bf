import {CALL_MESSAGE} from '@/api/schema/message'
import {useAuth} from '@/api/session'
import {mayPass} from '@/api/wire/error'
import {loadMessages} from './load-messages'
import {useMessages} from './messages-store'

/** The server writes its record of a call a moment after the call has ended. */
const WAITS_MS = [0, 300, 900, 1800]

/** Brings the record of a call into its conversation. Without a call id one look is enough. */
export async function syncCallMessages(conversationId: string, callId?: string) {
  const {setPageError} = useMessages.getState()
  const userId = useAuth.getState().user?.id
  const isGone = () => useAuth.getState().user?.id !== userId
  try {
    for (const wait of WAITS_MS) {
      if (wait) await new Promise((resolve) => setTimeout(resolve, wait))
      if (isGone()) return
      const messages = await loadMessages(conversationId)
      if (isGone()) return
      const isThere = messages.some(({clientMessageId}) => clientMessageId === `${CALL_MESSAGE}${callId}`)
      if (!callId || isThere) return setPageError(conversationId, null)
    }
    setPageError(conversationId, {line: '通话记录尚未同步，请重试。', mayPass: true})
  } catch (error) {
    const failure = {line: '通话记录同步失败，请重试。', mayPass: mayPass(error)}
    if (!isGone()) setPageError(conversationId, failure)
  }
}
