import {useEffect, useEffectEvent, useState, useSyncExternalStore} from 'react'

/** Where a room is, and what opens it. The pass also says whether its holder may be seen and heard. */
export type RoomAccess = {address: string; token: string}

export type CameraFormat = {facing: 'user' | 'environment'; width: number; height: number; frameRate: number}

export type RoomMember = {
  identity: string
  isLocal: boolean
  /** Whether sound and pictures can pass between us at present. */
  isReachable: boolean
  /** Whether their microphone is on. */
  microphone: boolean
  /** Pictures that are sent at present; a muted one is none. */
  camera?: MediaStream
  screen?: MediaStream
}

export type RoomView = {
  /** "disconnected" is for good: whoever wants to come back joins anew. */
  state: 'connecting' | 'connected' | 'reconnecting' | 'disconnected'
  /** Why it is disconnected: only a lost room may be entered again. The same person can be in it once. */
  ended?: 'lost' | 'elsewhere' | 'over'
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
  /** Of the others, which is heard unless this says otherwise. */
  setSound: (on: boolean) => void
  /** With a format the camera is on, also when it was on with another one; without it is off. */
  setCamera: (format: CameraFormat | undefined) => Promise<void>
  setScreen: (on: boolean) => Promise<void>
  leave: () => void
}

/** How the camera's picture is sent. What is left out, the room decides. */
export type PictureOptions = {
  /** Bits a second, at most. */
  bitRate?: number
  /** Sends smaller pictures beside it, of which a LiveKit server gives those a share whose line is thin. */
  layers?: boolean
  /** What stays on a thin line, at the cost of the other. */
  degradationPreference?: 'maintain-resolution' | 'maintain-framerate'
}

/** Whoever may only watch is refused before a device opens. */
export const watchesOnly = () => new Error('Who only watches sends nothing')

/** Rooms of the local server connect the devices with each other; all others are LiveKit's. */
const isPeerRoom = (address: string) => new URL(address).pathname.endsWith('/ws/room')

/** Answers at once with a room that is still connecting. */
export async function joinMediaRoom(access: RoomAccess, picture: PictureOptions = {}): Promise<MediaRoom> {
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

/** Whether a person simply did not want to share what the system asked for. */
export function isDeclined(error: unknown) {
  const {name, message} = (error ?? {}) as {name?: string; message?: string}
  // The phone's part has the name in place of the message.
  return [name, message].some((text) => text === 'NotAllowedError' || text === 'AbortError')
}
