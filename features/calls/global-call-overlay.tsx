import {lazy, Suspense} from 'react'
import {useCallOverlay} from './call-overlay'
import {loadCallRoom} from './load-call-room'

// It has come already when there is a call: see who loads it.
const CallRoom = lazy(async () => ({default: (await loadCallRoom()).CallRoom}))

/** The window of the one call, above every screen. */
export function GlobalCallOverlay() {
  const {call, peerName, avatarUrl} = useCallOverlay()
  if (!call?.serverUrl || !call.token) return null
  return (
    <Suspense fallback={null}>
      <CallRoom key={call.id} call={call} peerName={peerName} avatarUrl={avatarUrl} />
    </Suspense>
  )
}
