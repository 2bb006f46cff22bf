import {useAuth} from '@/api/session'
import {useCallOverlay} from './call-overlay'
import {useIncomingCall} from './incoming-call'

const isInCall = () => Boolean(useIncomingCall.getState().prompt || useCallOverlay.getState().call)

/**
 * Tells what a call has broken off, once it is over: at once it would lie over the buttons that answer. Without a call
 * there is nothing to tell.
 */
export function afterCall(tell: () => void) {
  if (!isInCall()) return
  const userId = useAuth.getState().user?.id
  const stops = [useIncomingCall.subscribe(look), useCallOverlay.subscribe(look)]
  function look() {
    if (isInCall()) return
    for (const stop of stops) stop()
    if (useAuth.getState().user?.id === userId) tell()
  }
}
