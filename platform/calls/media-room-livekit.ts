import {
  ConnectionQuality,
  ConnectionState,
  DisconnectReason,
  LocalVideoTrack,
  type Participant,
  type RemoteTrack,
  Room,
  RoomEvent,
  setLogLevel,
  Track,
  VideoPresets,
} from 'livekit-client'
import {playSound} from './media-device'
import {
  type MediaRoom,
  type PictureOptions,
  type RoomAccess,
  type RoomMember,
  type RoomView,
  watchesOnly,
} from './media-room'

setLogLevel('warn')

const states = {
  [ConnectionState.Connecting]: 'connecting',
  [ConnectionState.Connected]: 'connected',
  [ConnectionState.Reconnecting]: 'reconnecting',
  [ConnectionState.SignalReconnecting]: 'reconnecting',
  [ConnectionState.Disconnected]: 'disconnected',
} as const

/** Everything else is a lost connection. */
const endings: {[reason in DisconnectReason]?: RoomView['ended']} = {
  [DisconnectReason.DUPLICATE_IDENTITY]: 'elsewhere',
  [DisconnectReason.PARTICIPANT_REMOVED]: 'over',
  [DisconnectReason.ROOM_DELETED]: 'over',
  [DisconnectReason.ROOM_CLOSED]: 'over',
}

/** After each of these somebody may look different. */
const CHANGES = [
  RoomEvent.ConnectionStateChanged,
  RoomEvent.ParticipantConnected,
  RoomEvent.ParticipantDisconnected,
  RoomEvent.ConnectionQualityChanged,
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
    const {track, isMuted = true} = participant.getTrackPublication(source) ?? {}
    return track && !isMuted ? streamFrom(track.mediaStreamTrack) : undefined
  }
  return {
    identity: participant.identity,
    isLocal: participant.isLocal,
    isReachable: participant.connectionQuality !== ConnectionQuality.Lost,
    microphone: participant.isMicrophoneEnabled,
    camera: streamOf(Track.Source.Camera),
    screen: streamOf(Track.Source.ScreenShare),
  }
}

/** A room of a LiveKit server. */
export function joinLiveKitRoom({address, token}: RoomAccess, picture: PictureOptions): MediaRoom {
  const {bitRate, layers, degradationPreference} = picture
  const room = new Room({
    dynacast: layers,
    publishDefaults: {
      ...(bitRate && {videoEncoding: {maxBitrate: bitRate}}),
      ...(layers && {videoSimulcastLayers: [VideoPresets.h180, VideoPresets.h360]}),
      ...(degradationPreference && {degradationPreference}),
    },
  })
  const me = room.localParticipant
  const listeners = new Set<() => void>()
  const sounds = new Map<RemoteTrack, () => void>()
  let hearsOthers = true
  let ended: RoomView['ended']
  let view: RoomView = {state: 'connecting', members: []}

  function update(error?: unknown) {
    const members = [me, ...room.remoteParticipants.values()].map(memberOf)
    const state = states[room.state]
    view = {state, ended: state === 'disconnected' ? (ended ?? 'lost') : undefined, members, error}
    for (const listener of listeners) listener()
  }
  for (const change of CHANGES) room.on(change, () => update())

  room.on(RoomEvent.Disconnected, (reason) => {
    ended = reason === undefined ? undefined : endings[reason]
    update()
  })
  room.on(RoomEvent.TrackSubscribed, (track) => {
    if (track.kind !== Track.Kind.Audio) return
    track.mediaStreamTrack.enabled = hearsOthers
    sounds.set(track, playSound(streamFrom(track.mediaStreamTrack)))
  })
  room.on(RoomEvent.TrackUnsubscribed, (track) => {
    sounds.get(track)?.()
    sounds.delete(track)
  })

  room.connect(address, token).catch(update)

  function mustPublish() {
    if (me.permissions?.canPublish === false) throw watchesOnly()
  }

  return {
    view: () => view,
    subscribe(onChange) {
      listeners.add(onChange)
      return () => void listeners.delete(onChange)
    },
    setSound(on) {
      hearsOthers = on
      for (const track of sounds.keys()) track.mediaStreamTrack.enabled = on
    },
    async setMicrophone(on) {
      if (on) mustPublish()
      await me.setMicrophoneEnabled(on)
    },
    async setCamera(format) {
      if (format) mustPublish()
      const options = format && {facingMode: format.facing, resolution: format}
      const track = me.getTrackPublication(Track.Source.Camera)?.track
      if (options && me.isCameraEnabled && track instanceof LocalVideoTrack) await track.restartTrack(options)
      else await me.setCameraEnabled(Boolean(options), options)
      update()
    },
    async setScreen(on) {
      if (on) mustPublish()
      await me.setScreenShareEnabled(on, {audio: false})
    },
    leave() {
      for (const stopSound of sounds.values()) stopSound()
      void room.disconnect()
    },
  }
}
