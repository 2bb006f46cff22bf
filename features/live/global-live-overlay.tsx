import {lazy, Suspense} from 'react'
import {useLiveOverlay} from './live-overlay'
import {loadLiveRoom} from './load-live-room'

// It has come already when there is a room: see who opens one.
const LiveStage = lazy(async () => ({default: (await loadLiveRoom()).LiveStage}))

/** The one live room, above every screen. Another session, or another part in the same one, is another room. */
export function GlobalLiveOverlay() {
  const connection = useLiveOverlay((state) => state.connection)
  const role = useLiveOverlay((state) => state.role)
  if (!connection || !role) return null
  return (
    <Suspense fallback={null}>
      <LiveStage key={`${role}:${connection.session.id}`} connection={connection} role={role} />
    </Suspense>
  )
}
