/** Where a room is, and what opens it. The pass also says whether its holder may be seen and heard. */
export type RoomAccess = {address: string; token: string}

export type CameraFormat = {facing: 'user' | 'environment'; width: number; height: number; frameRate: number}

export type RoomMember = {
  identity: string
  isLocal: boolean
  /** Whether sound and pictures can pass between us at present. Of oneself: whether they reach the server. */
  isReachable: boolean
  /** The first connection is still being made: nobody is lost yet. */
  isNew?: boolean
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

/** Whether a person simply did not want to share what the system asked for. */
export function isDeclined(error: unknown) {
  const {name, message} = (error ?? {}) as {name?: string; message?: string}
  // The phone's part has the name in place of the message.
  return [name, message].some((text) => text === 'NotAllowedError' || text === 'AbortError')
}
