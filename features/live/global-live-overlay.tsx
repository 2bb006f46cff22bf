import {lazy} from 'react'
import {Apart} from '@/shell/windows/apart'
import {showDialog} from '@/shell/windows/dialog'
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
    <Apart key={`${role}:${connection.session.id}`} onFailure={giveUp}>
      <LiveStage connection={connection} role={role} />
    </Apart>
  )
}

function giveUp() {
  useLiveOverlay.getState().close()
  showDialog('直播间出了点问题', '画面已经关闭，请重新进入直播间。')
}
