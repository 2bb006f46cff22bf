/*
 * Picks the pictures from the room's members and two switches, and keeps nothing between calls.
 */
import type {RoomMember} from '@/platform/calls/media-room'

export type CallPicture = {stream: MediaStream; isLocal: boolean; isScreen?: boolean}

const pictureOf = (stream: MediaStream | undefined, isLocal: boolean): CallPicture | undefined =>
  stream && {stream, isLocal}

/** Which picture of a video call goes where. */
export function callPictures(members: readonly RoomMember[], isCameraOn: boolean, isSwapped: boolean) {
  const others = members.filter(({isLocal}) => !isLocal)
  const me = members.find(({isLocal}) => isLocal)
  // The switch outweighs the room, which may still list a camera that has just been turned off.
  const local = isCameraOn ? pictureOf(me?.camera, true) : undefined
  const remote = pictureOf(others.find(({camera}) => camera)?.camera, false)
  // A shared screen goes into screen and only, never into large or small.
  const shared = others.find(({screen}) => screen)?.screen
  const screen = shared && {stream: shared, isLocal: false, isScreen: true}
  // One's own picture is large when it is alone, or when both are there and swapped.
  const isLocalLarge = Boolean(local) && (!remote || isSwapped)
  return {
    screen,
    remote,
    large: isLocalLarge ? local : remote,
    small: local && remote && (isLocalLarge ? remote : local),
    /** The one that the mini window has room for. */
    only: screen ?? remote ?? local,
  }
}
