import {createCall, hangupCall} from '@/api/calls'
import type {CallType} from '@/api/schema/call'
import type {Conversation} from '@/api/schema/conversation'
import {ApiError} from '@/api/wire/error'
import {failureText} from '@/api/wire/failure-text'
import {failureTitle, showDialog} from '@/shell/windows/dialog'
import {useCallOverlay} from './call-overlay'
import {finishHangups, tellHangup} from './hang-up'
import {loadCallRoom} from './load-call-room'
import {useOnAir} from './on-air'

/** Calls the other person of a conversation. Tells by itself when that does not work. */
export async function placeCall(
  {id, personId, person, avatarUrl}: Pick<Conversation, 'id' | 'personId' | 'person' | 'avatarUrl'>,
  type: CallType,
  /** An answer can take ten seconds. Whoever has gone on meanwhile wants no camera over what they do. */
  isWanted: () => boolean,
) {
  if (useCallOverlay.getState().call) return showDialog('正在通话中', '请先结束当前通话。')
  if (useOnAir.getState().isHosting) return showDialog('正在直播中', '请先结束直播，再打电话。')
  if (!personId) return showDialog('无法通话', '找不到对方用户')
  try {
    // Nobody must ring for a call whose window can't open here.
    await loadCallRoom()
    await finishHangups()
    if (!isWanted()) return
    const call = await createCall(id, personId, type)
    if (!isWanted()) return void tellHangup(call.id)
    if (!call.serverUrl || !call.token) {
      void hangupCall(call.id).catch(() => {})
      throw new Error('暂时不能通话，请稍后重试。')
    }
    useCallOverlay.getState().open(call, person, avatarUrl)
  } catch (error) {
    const status = type === 'voice' && error instanceof ApiError && error.status
    showDialog(
      failureTitle('发起失败', error),
      failureText(error, '请稍后重试') + (status ? `（HTTP ${status}）` : ''),
    )
  }
}
