/*
 * Carries out what is chosen for messages of a chat: copying, deleting and forwarding. The work
 * goes to the platform or to the messages store, and failures come back to the user as dialogs, so
 * callers need not catch them.
 */
import type {ChatMessage} from '@/api/schema/message'
import {isForwardable} from '@/features/messages/store/merge-messages'
import {useMessages} from '@/features/messages/store/messages-store'
import {copyText} from '@/platform/share'
import {showDialog, tellFailure} from '@/shell/windows/dialog'
import type {ForwardMode} from './forward-picker'
import {messageLine} from './message-quotes'

export const copyFromChat = (text: string) =>
  void copyText(text).catch((error: unknown) => tellFailure('复制失败', error, '请重试。'))

/** Asks first, and names a single message: it may be hidden behind its menu. A failure is told once. */
export function deleteFromChat(
  conversationId: string,
  messages: ChatMessage[],
  title: string,
  onStart: () => void,
) {
  async function run() {
    // Runs once deletion is confirmed and before the first message goes; cancelling never gets
    // here.
    onStart()
    const {deleteMessage} = useMessages.getState()
    // All deletions start together and one that fails does not stop the others. Of several
    // failures only the first in the order of the messages is told.
    const outcomes = await Promise.allSettled(messages.map(({id}) => deleteMessage(conversationId, id)))
    const failure = outcomes.find(({status}) => status === 'rejected')
    if (failure) tellFailure('删除失败', (failure as PromiseRejectedResult).reason)
  }
  const [only, ...others] = messages
  const named = only && !others.length ? `“${messageLine(only)}”\n` : ''
  showDialog(title, `${named}删除后无法恢复。`, [
    {text: '取消', style: 'cancel'},
    {text: '删除', style: 'destructive', onPress: () => void run()},
  ])
}

export function canForwardAll(messages: ChatMessage[]) {
  // Not a silent test: it shows the dialog itself when one message does not fit. An empty list
  // passes.
  const isFit = messages.every((message) => isForwardable(message) && !message.mergedMessages?.length)
  if (!isFit) showDialog('无法转发', '请取消选择通话记录、已合并记录、发送中或发送失败的消息。')
  return isFit
}

/** Answers whether everything is on its way. */
export function forwardFromChat(
  conversationId: string,
  messages: ChatMessage[],
  targetIds: string[],
  mode: ForwardMode,
) {
  const {forwardMessage, forwardMergedMessages} = useMessages.getState()
  const ids = messages.map(({id}) => id)
  try {
    for (const targetId of targetIds) {
      // Merged, each target gets one call with all ids; otherwise one call for each message, in
      // their order. A throw ends both loops, and the calls made before it are not undone here.
      if (mode === 'merged') forwardMergedMessages(targetId, conversationId, ids)
      else for (const message of messages) forwardMessage(targetId, message)
    }
    return true
  } catch (error) {
    tellFailure('转发失败', error, '请重试。')
    return false
  }
}
