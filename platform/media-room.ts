import {useEffect, useState, useSyncExternalStore} from 'react'

/** Where a room is, and what opens it. The pass also says whether its holder may be seen and heard. */
export type RoomAccess = {address: string; token: string}

export type CameraFormat = {facing: 'user' | 'environment'; width: number; height: number; frameRate: number}

export type RoomMember = {
  identity: string
  isLocal: boolean
  /** Whether their microphone is on. */
  microphone: boolean
  /** Pictures that are sent at present; a muted one is none. */
  camera?: MediaStream
  screen?: MediaStream
}

export type RoomView = {
  /** "disconnected" is for good: whoever wants to come back joins anew, with a new token. */
  state: 'connecting' | 'connected' | 'reconnecting' | 'disconnected'
  /** Oneself first. */
  members: readonly RoomMember[]
  /** Why the room could not be entered. */
  error?: unknown
}

/** A room in which people see and hear each other. */
export type MediaRoom = {
  view: () => RoomView
  subscribe: (onChange: () => void) => () => void
  setMicrophone: (on: boolean) => Promise<void>
  /** With a format the camera is on, also when it was on with another one; without it is off. */
  setCamera: (format: CameraFormat | undefined) => Promise<void>
  setScreen: (on: boolean) => Promise<void>
  leave: () => void
}

/** Rooms of the local server connect the devices with each other; all others are LiveKit's. */
const isPeerRoom = (address: string) => new URL(address).pathname.endsWith('/ws/room')

/** Answers at once with a room that is still connecting. */
export async function joinMediaRoom(access: RoomAccess): Promise<MediaRoom> {
  if (isPeerRoom(access.address)) return (await import('./media-room-peers')).joinPeerRoom(access)
  return (await import('./media-room-livekit')).joinLiveKitRoom(access)
}

const connecting: RoomView = {state: 'connecting', members: []}

/** Is in a room for as long as the component is shown. Another token, or another attempt, enters anew. */
export function useMediaRoom({address, token}: RoomAccess, attempt = 0) {
  const [joined, setJoined] = useState<{room?: MediaRoom; failed?: RoomView}>({})

  useEffect(() => {
    let room: MediaRoom | undefined
    let isGone = false
    joinMediaRoom({address, token}).then(
      (created) => {
        if (isGone) return created.leave()
        room = created
        setJoined({room})
      },
      (error: unknown) => !isGone && setJoined({failed: {...connecting, state: 'disconnected', error}}),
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

/** Whether a person simply did not want to share what the system asked for. */
export function isDeclined(error: unknown) {
  const {name, message} = (error ?? {}) as {name?: string; message?: string}
  // The phone's part has the name in place of the message.
  return [name, message].some((text) => text === 'NotAllowedError' || text === 'AbortError')
}
