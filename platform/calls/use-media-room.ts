import {useEffect, useEffectEvent, useState, useSyncExternalStore} from 'react'
import type {RoomAccess, RoomView, MediaRoom, PictureOptions} from './media-room'

/** Rooms of the local server connect the devices with each other; all others are LiveKit's. */
const isPeerRoom = (address: string) => new URL(address).pathname.endsWith('/ws/room')

/** Answers at once with a room that is still connecting. */
async function joinMediaRoom(access: RoomAccess, picture: PictureOptions = {}): Promise<MediaRoom> {
  if (isPeerRoom(access.address)) return (await import('./media-room-peers')).joinPeerRoom(access, picture)
  return (await import('./media-room-livekit')).joinLiveKitRoom(access, picture)
}

const connecting: RoomView = {state: 'connecting', members: []}

/**
 * Is in a room for as long as the component is shown. Another token, or another attempt, enters anew. The picture's
 * options count on entering.
 */
export function useMediaRoom({address, token}: RoomAccess, attempt = 0, picture?: PictureOptions) {
  const join = useEffectEvent(() => joinMediaRoom({address, token}, picture))
  const [joined, setJoined] = useState<{room?: MediaRoom; failed?: RoomView}>({})

  useEffect(() => {
    let room: MediaRoom | undefined
    let isGone = false
    join().then(
      (created) => {
        if (isGone) return created.leave()
        room = created
        setJoined({room})
      },
      (error: unknown) =>
        !isGone && setJoined({failed: {...connecting, state: 'disconnected', ended: 'lost', error}}),
    )
    return () => {
      isGone = true
      room?.leave()
      setJoined({})
    }
  }, [address, token, attempt])

  const {room, failed = connecting} = joined
  const view = useSyncExternalStore(room?.subscribe ?? (() => () => {}), room?.view ?? (() => failed))
  return {room, ...view}
}
