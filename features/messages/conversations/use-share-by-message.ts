import {useRef, useState} from 'react'
import {postMessage} from '@/api/messages'
import {newId} from '@/api/schema/values/new-id'
import {useMessages} from '@/features/messages/store/messages-store'
import {useAction} from '@/shell/controls/use-action'

type ShareByMessage = {
  text: string
  /** Where somebody who was chosen reads it. */
  conversationWith: (chosenId: string) => string | Promise<string>
  /** Everybody has got it. */
  onSent: (count: number) => void
}

/** Sends a text to those who are chosen, once to each. Who did not get it stays chosen. */
export function useShareByMessage({text, conversationWith, onSent}: ShareByMessage) {
  const [chosen, setChosen] = useState<string[]>([])
  const [failedCount, setFailedCount] = useState(0)
  /** A message that may have arrived must go out under its old id, or the friend would get it twice. */
  const messageIds = useRef(new Map<string, string>())

  async function sendTo(chosenId: string) {
    const conversationId = await conversationWith(chosenId)
    const id = messageIds.current.get(chosenId) ?? newId('share')
    messageIds.current.set(chosenId, id)
    const message = {id, clientMessageId: id, sender: 'self' as const, text, time: '刚刚'}
    useMessages.getState().receiveMessage(conversationId, await postMessage(conversationId, message))
  }
  const {busy, run} = useAction('分享失败', async () => {
    setFailedCount(0)
    const failed: string[] = []
    for (const id of chosen)
      try {
        await sendTo(id)
      } catch (error) {
        console.warn('[share] not sent', error)
        failed.push(id)
      }
    setChosen(failed)
    setFailedCount(failed.length)
    if (!failed.length) onSent(chosen.length)
  })

  return {
    chosen,
    failedCount,
    busy,
    send: run,
    toggle: (id: string) =>
      setChosen(chosen.includes(id) ? chosen.filter((other) => other !== id) : [...chosen, id]),
    clear: () => setChosen([]),
  }
}
