import {useEffect, useEffectEvent, useState} from 'react'
import type {LiveConnection} from '@/api/schema/live'
import {type LiveRole, useLiveOverlay} from '@/features/live/live-overlay'
import {expectNextPage} from '@/platform/screen/back'
import {useClosePage} from '@/shell/pages/use-go-back'

/** Opens a room above every screen. This one makes way when the room can be seen, so that nothing flashes up between. */
export function useOpenRoom() {
  const [id, setId] = useState<string>()
  const isInTheWay = useLiveOverlay(
    ({shownId, minimized, connection}) => id !== undefined && (shownId === id || minimized || !connection),
  )
  // Not as a press does: a second tap on the room's card must not keep this page.
  const makeWay = useEffectEvent(useClosePage())
  useEffect(() => {
    // The page beneath is drawn only when the room is on the screen: it can take a second.
    if (isInTheWay) requestAnimationFrame(() => setTimeout(makeWay))
  }, [isInTheWay])

  return (connection: LiveConnection, role: LiveRole) => {
    expectNextPage()
    useLiveOverlay.getState().open(connection, role)
    setId(connection.session.id)
  }
}
