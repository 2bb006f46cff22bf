import {openDevices} from '@/platform/camera/open-devices'
import {type LiveSocket, openLiveSocket} from '@/platform/network/live-socket'
import {onWake} from '@/platform/network/wake'
import {createQueue} from '@/platform/queue'
import {playSound} from './media-device'
import {
  type CameraFormat,
  type MediaRoom,
  type PictureOptions,
  type RoomAccess,
  type RoomMember,
  type RoomView,
  watchesOnly,
} from './media-room'

/** In this order they stand in every connection, so nothing is negotiated again when one of them starts. */
const SOURCES = ['microphone', 'camera', 'screen'] as const
type Source = (typeof SOURCES)[number]
type Sending = Record<Source, boolean>

type Member = {id: string; identity: string; publishes: boolean}
type Signal = {
  offer?: RTCSessionDescriptionInit
  answer?: RTCSessionDescriptionInit
  candidate?: RTCIceCandidateInit
  /** What its sender has switched on. */
  sending?: Sending
}
type Frame =
  | {type: 'welcome'; self: Member; members: Member[]}
  | {type: 'joined'; member: Member}
  | {type: 'left'; id: string}
  | {type: 'signal'; from: string; signal: Signal}

type Peer = {
  member: Member
  sending: Sending
  streams: Partial<Record<Source, MediaStream>>
  connection?: RTCPeerConnection
  stopSound?: () => void
  inOrder: ReturnType<typeof createQueue>
}

/** The server's words that there is no way back. */
const endings: Record<number, RoomView['ended']> = {4000: 'over', 4001: 'elsewhere'}
const RETRY_MS = 1000
const GIVE_UP_MS = 30 * 1000

const stop = (stream?: MediaStream) => stream?.getTracks().forEach((track) => track.stop())

/**
 * A room of the local server: each device is connected with each other one, and the server only hands on what they
 * need to find each other. Whoever comes in calls those who are there.
 */
export function joinPeerRoom({address, token}: RoomAccess, picture: PictureOptions): MediaRoom {
  const listeners = new Set<() => void>()
  const peers = new Map<string, Peer>()
  /** Whoever was connected with us, or could not be. They may come back with another line. */
  const tried = new Set<string>()
  const own: Partial<Record<Source, MediaStream>> = {}
  const devicesInOrder = createQueue()
  let isMuted = false
  let hearsOthers = true
  let format: CameraFormat | undefined
  let self: Member | undefined
  let socket: LiveSocket
  let retry: ReturnType<typeof setTimeout> | undefined
  let triedAt = 0
  let lostAt: number | undefined = Date.now()
  let hasLeft = false
  let view: RoomView = {state: 'connecting', members: []}

  const sending = (): Sending => ({
    // Also while it is still being opened.
    microphone: Boolean(self?.publishes) && !isMuted,
    camera: Boolean(own.camera),
    screen: Boolean(own.screen),
  })

  // Those who only watch have no connection with each other, and miss none.
  const isReachable = ({connection}: Peer) => !connection || connection.connectionState === 'connected'

  /** To the host, the server's relay goes by the host's own name: it hands on, and is nobody else. */
  const isRelay = ({member}: Peer) => member.identity === self?.identity

  function update(state = view.state, ended?: RoomView['ended']) {
    const relays = [...peers.values()].filter(isRelay)
    const memberOf = (
      {identity}: Member,
      streams: Peer['streams'],
      on: Sending,
      peer?: Peer,
    ): RoomMember => ({
      identity,
      isLocal: !peer,
      isReachable: (peer ? [peer] : relays).every(isReachable),
      isNew: !tried.has(identity),
      microphone: on.microphone,
      camera: on.camera ? streams.camera : undefined,
      screen: on.screen ? streams.screen : undefined,
    })
    const others = [...peers.values()]
      .filter((peer) => !isRelay(peer))
      .map((peer) => memberOf(peer.member, peer.streams, peer.sending, peer))
    view = {state, ended, members: self ? [memberOf(self, own, sending()), ...others] : others}
    for (const listener of listeners) listener()
  }

  function send(signal: Signal, to?: Peer) {
    socket.send(JSON.stringify({to: to?.member.id, signal}))
  }

  const trackOf = (source: Source) => own[source]?.getTracks()[0] ?? null
  const sendersOf = (peer: Peer) => peer.connection?.getTransceivers().map(({sender}) => sender) ?? []
  const sendAll = (peer: Peer) =>
    Promise.all(sendersOf(peer).map((sender, index) => sender.replaceTrack(trackOf(SOURCES[index]!))))

  function connect(peer: Peer, onFailed?: () => void) {
    disconnect(peer)
    const connection = new RTCPeerConnection()
    peer.connection = connection
    connection.onicecandidate = ({candidate}) => candidate && send({candidate}, peer)
    connection.onconnectionstatechange = () => {
      if (peer.connection !== connection) return
      if (['connected', 'failed'].includes(connection.connectionState)) tried.add(peer.member.identity)
      if (connection.connectionState === 'connected') shapePicture(peer)
      if (connection.connectionState === 'failed') onFailed?.()
      update()
    }
    return connection
  }

  function shapePicture(peer: Peer) {
    const {bitRate, degradationPreference} = picture
    const sender = sendersOf(peer)[SOURCES.indexOf('camera')]
    if (!sender || (!bitRate && !degradationPreference)) return
    const parameters = sender.getParameters()
    if (bitRate) for (const encoding of parameters.encodings) encoding.maxBitrate = bitRate
    if (degradationPreference) parameters.degradationPreference = degradationPreference
    sender.setParameters(parameters).catch(report)
  }

  function disconnect(peer: Peer) {
    peer.stopSound?.()
    peer.connection?.close()
    peer.connection = undefined
    peer.streams = {}
  }

  const call = (peer: Peer) =>
    peer.inOrder(async () => {
      const connection = connect(peer, () => call(peer))
      for (const source of SOURCES)
        connection.addTransceiver(source === 'microphone' ? 'audio' : 'video', {direction: 'sendrecv'})
      await sendAll(peer)
      const offer = await connection.createOffer()
      // It leaves before the connection looks for ways, so that none of them overtakes it.
      send({offer, sending: sending()}, peer)
      await connection.setLocalDescription(offer)
    })

  async function take(peer: Peer, offer: RTCSessionDescriptionInit) {
    const connection = connect(peer)
    await connection.setRemoteDescription(offer)
    for (const transceiver of connection.getTransceivers()) transceiver.direction = 'sendrecv'
    await sendAll(peer)
    const answer = await connection.createAnswer()
    send({answer, sending: sending()}, peer)
    await connection.setLocalDescription(answer)
    receive(peer, connection)
  }

  function receive(peer: Peer, connection: RTCPeerConnection) {
    if (!peer.member.publishes) return
    connection.getTransceivers().forEach(({receiver}, index) => {
      peer.streams[SOURCES[index]!] = new MediaStream([receiver.track])
    })
    if (!peer.streams.microphone) return
    hear(peer)
    peer.stopSound = playSound(peer.streams.microphone)
  }

  const hear = ({streams}: Peer) =>
    streams.microphone?.getTracks().forEach((track) => (track.enabled = hearsOthers))

  async function follow(peer: Peer, {offer, answer, candidate, sending: on}: Signal) {
    if (on) peer.sending = on
    if (offer) await take(peer, offer)
    if (answer && peer.connection) {
      await peer.connection.setRemoteDescription(answer)
      receive(peer, peer.connection)
    }
    if (candidate) await peer.connection?.addIceCandidate(candidate)
    update()
  }

  function meet(member: Member) {
    const atFirst = {microphone: member.publishes, camera: false, screen: false}
    const peer: Peer = {member, sending: atFirst, streams: {}, inOrder: createQueue()}
    peers.set(member.id, peer)
    return peer
  }

  function forgetAll() {
    for (const peer of peers.values()) disconnect(peer)
    peers.clear()
  }

  function handle(frame: Frame) {
    if (frame.type === 'welcome') {
      forgetAll()
      self = frame.self
      lostAt = undefined
      // Those who only watch have nothing to show each other.
      for (const peer of frame.members.map(meet))
        if (self.publishes || peer.member.publishes) call(peer).catch(report)
      update('connected')
    }
    if (frame.type === 'joined') {
      meet(frame.member)
      update()
    }
    if (frame.type === 'left') {
      const peer = peers.get(frame.id)
      if (peer) disconnect(peer)
      peers.delete(frame.id)
      update()
    }
    if (frame.type === 'signal') {
      const peer = peers.get(frame.from)
      peer?.inOrder(() => follow(peer, frame.signal)).catch(report)
    }
  }

  const report = (error: unknown) => !hasLeft && console.warn('[room] connection failed', error)

  function enter() {
    clearTimeout(retry)
    retry = undefined
    triedAt = Date.now()
    socket = openLiveSocket(`${address}?token=${encodeURIComponent(token)}`, {
      onText: (text) => handle(JSON.parse(text) as Frame),
      onClose({code}) {
        if (hasLeft) return
        lostAt ??= Date.now()
        // People go on seeing each other if only the way to the server is lost.
        const isAlone = ![...peers.values()].some((peer) => peer.connection && isReachable(peer))
        const isLost = isAlone && Date.now() - lostAt > GIVE_UP_MS
        const ended = endings[code ?? 0] ?? (isLost ? 'lost' : undefined)
        if (ended) {
          forgetAll()
          return update('disconnected', ended)
        }
        update(view.state === 'connecting' ? 'connecting' : 'reconnecting')
        // A phone's timers stand still while its screen is dark: most calls must come back without one.
        const wait = triedAt + RETRY_MS - Date.now()
        if (wait > 0) retry = setTimeout(enter, wait)
        else enter()
      },
    })
  }
  enter()
  const stopWaking = onWake(() => retry && enter())

  /** Puts another stream in the place of a source's present one, for everybody. */
  async function publish(source: Source, stream?: MediaStream) {
    if (hasLeft) return stop(stream)
    own[source] = stream
    update()
    const track = trackOf(source)
    const index = SOURCES.indexOf(source)
    await Promise.all([...peers.values()].map((peer) => sendersOf(peer)[index]?.replaceTrack(track)))
    send({sending: sending()})
  }

  function mustPublish() {
    if (self && !self.publishes) throw watchesOnly()
  }
  const openCamera = ({facing, ...size}: CameraFormat) => openDevices({video: {facingMode: facing, ...size}})

  return {
    view: () => view,
    subscribe(onChange) {
      listeners.add(onChange)
      return () => void listeners.delete(onChange)
    },
    setMicrophone: (on) =>
      devicesInOrder(async () => {
        if (on) mustPublish()
        if (on && !own.microphone) await publish('microphone', await openDevices({audio: true}))
        isMuted = !on
        own.microphone?.getTracks().forEach((track) => (track.enabled = on))
        send({sending: sending()})
        update()
      }),
    setSound(on) {
      hearsOthers = on
      for (const peer of peers.values()) hear(peer)
    },
    setCamera: (wanted) =>
      devicesInOrder(async () => {
        if (wanted) mustPublish()
        const before = format
        // Many phones can't have both of their cameras open at once.
        stop(own.camera)
        try {
          await publish('camera', wanted && (await openCamera(wanted)))
          format = wanted
        } catch (error) {
          await publish('camera', before && (await openCamera(before).catch(() => undefined)))
          throw error
        }
      }),
    setScreen: (on) =>
      devicesInOrder(async () => {
        if (on === Boolean(own.screen)) return
        if (on) mustPublish()
        stop(own.screen)
        const stream = on ? await navigator.mediaDevices.getDisplayMedia({video: true}) : undefined
        // The system has a button of its own that ends it.
        stream?.getTracks()[0]?.addEventListener('ended', () => {
          stop(stream)
          if (own.screen === stream) void publish('screen')
        })
        await publish('screen', stream)
      }),
    leave() {
      hasLeft = true
      clearTimeout(retry)
      stopWaking()
      forgetAll()
      for (const source of SOURCES) stop(own[source])
      socket.close()
    },
  }
}
