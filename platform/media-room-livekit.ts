/*
 * Presents a LiveKit room as the app's MediaRoom. Room events, a failed connection and a camera
 * change all lead to update, which builds a whole new view from the participants and then calls
 * the subscribers. Sound goes its own way: a subscribed audio track gets a player, and the
 * function that stops it waits in sounds until the track goes or the room is left.
 */
import {
  ConnectionState,
  LocalVideoTrack,
  type Participant,
  type RemoteTrack,
  Room,
  RoomEvent,
  setLogLevel,
  Track,
} from 'livekit-client'
import {playSound} from './media-device'
import type {MediaRoom, RoomAccess, RoomMember, RoomView} from './media-room'

setLogLevel('warn')

const states = {
  [ConnectionState.Connecting]: 'connecting',
  [ConnectionState.Connected]: 'connected',
  [ConnectionState.Reconnecting]: 'reconnecting',
  [ConnectionState.SignalReconnecting]: 'reconnecting',
  [ConnectionState.Disconnected]: 'disconnected',
} as const

/** After each of these somebody may look different. */
const CHANGES = [
  RoomEvent.ConnectionStateChanged,
  RoomEvent.ParticipantConnected,
  RoomEvent.ParticipantDisconnected,
  RoomEvent.TrackSubscribed,
  RoomEvent.TrackUnsubscribed,
  RoomEvent.TrackMuted,
  RoomEvent.TrackUnmuted,
  RoomEvent.LocalTrackPublished,
  RoomEvent.LocalTrackUnpublished,
] as const

/** Views must get the same stream for as long as it is the same track. */
const streams = new WeakMap<MediaStreamTrack, MediaStream>()

function streamFrom(track: MediaStreamTrack) {
  const stream = streams.get(track) ?? new MediaStream([track])
  streams.set(track, stream)
  return stream
}

function memberOf(participant: Participant): RoomMember {
  const streamOf = (source: Track.Source) => {
    // Without a publication isMuted counts as true, so a camera that was never on and a muted one
    // both give no stream.
    const {track, isMuted = true} = participant.getTrackPublication(source) ?? {}
    return track && !isMuted ? streamFrom(track.mediaStreamTrack) : undefined
  }
  return {
    identity: participant.identity,
    isLocal: participant.isLocal,
    microphone: participant.isMicrophoneEnabled,
    camera: streamOf(Track.Source.Camera),
    screen: streamOf(Track.Source.ScreenShare),
  }
}

/** A room of a LiveKit server. */
export function joinLiveKitRoom({address, token}: RoomAccess): MediaRoom {
  const room = new Room()
  const me = room.localParticipant
  const listeners = new Set<() => void>()
  const sounds = new Map<RemoteTrack, () => void>()
  let view: RoomView = {state: 'connecting', members: []}

  function update(error?: unknown) {
    const members = [me, ...room.remoteParticipants.values()].map(memberOf)
    // Replaced, not changed in place: useSyncExternalStore compares views by identity and would
    // miss a change inside the old object.
    view = {state: states[room.state], members, error}
    for (const listener of listeners) listener()
  }
  // The wrapper drops the event's arguments, or else the first of them would be taken for an
  // error.
  for (const change of CHANGES) room.on(change, () => update())

  room.on(RoomEvent.TrackSubscribed, (track) => {
    // Pictures need no player here, since views take their streams from the members.
    if (track.kind === Track.Kind.Audio) sounds.set(track, playSound(streamFrom(track.mediaStreamTrack)))
  })
  room.on(RoomEvent.TrackUnsubscribed, (track) => {
    sounds.get(track)?.()
    sounds.delete(track)
  })

  // Not awaited, so the caller gets the room while it still connects. A failure does not throw but
  // shows up as the view's error.
  room.connect(address, token).catch(update)

  return {
    view: () => view,
    subscribe(onChange) {
      listeners.add(onChange)
      return () => void listeners.delete(onChange)
    },
    setMicrophone: async (on) => void (await me.setMicrophoneEnabled(on)),
    async setCamera(format) {
      const options = format && {facingMode: format.facing, resolution: format}
      const track = me.getTrackPublication(Track.Source.Camera)?.track
      // Enabling a camera that is already on would not apply the new format, so its track is
      // restarted. Without a format options is undefined, and the other branch turns the camera
      // off.
      if (options && me.isCameraEnabled && track instanceof LocalVideoTrack) await track.restartTrack(options)
      else await me.setCameraEnabled(Boolean(options), options)
      // A restart puts a new MediaStreamTrack under the same publication, which none of CHANGES
      // reports. Without this, views would keep the stream of the ended one.
      update()
    },
    setScreen: async (on) => void (await me.setScreenShareEnabled(on, {audio: false})),
    leave() {
      for (const stopSound of sounds.values()) stopSound()
      void room.disconnect()
    },
  }
}
