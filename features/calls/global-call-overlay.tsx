import {lazy} from 'react'
import {Apart} from '@/shell/windows/apart'
import {useCallOverlay} from './call-overlay'
import {tellHangup} from './hang-up'
import {loadCallRoom} from './load-call-room'
import {tellInCall} from './tell-in-call'

// It has come already when there is a call: see who loads it.
const CallRoom = lazy(async () => ({default: (await loadCallRoom()).CallRoom}))

/** The window of the one call, above every screen. */
export function GlobalCallOverlay() {
  const {call, peerName, avatarUrl} = useCallOverlay()
  if (!call?.serverUrl || !call.token) return null
  return (
    <Apart key={call.id} onFailure={() => giveUp(call.id)}>
      <CallRoom call={call} peerName={peerName} avatarUrl={avatarUrl} />
    </Apart>
  )
}

/** The other side must not go on talking to nobody. */
function giveUp(callId: string) {
  useCallOverlay.getState().close(callId)
  void tellHangup(callId)
  tellInCall('通话出了点问题', '通话已经挂断，请再打一次。')
}
