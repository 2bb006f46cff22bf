import {
  MediaStreamTrack,
  RTCPeerConnection,
  type RTCRtpTransceiver,
  RTP_EXTENSION_URI,
  RtcpTransportLayerFeedback,
  type RtpPacket,
  useNACK,
  useOPUS,
  usePLI,
  useTransportWideCC,
  useTWCC,
  useVP8,
} from 'werift'
import {createArrivalReports} from './arrival-reports'

/** What each line of a connection carries, in the order that the devices use: microphone, camera, screen. */
const LINES = ['audio', 'video', 'video'] as const
const CAMERA = 1

/** A whole picture is large, and who comes in together can share it. */
const PICTURE_PAUSE_MS = 400
const SPREADING_MS = 5
/** A host who has lost the signal says nothing of it. */
const LONGEST_SILENCE_MS = 3000

/** Lost packets are asked for again, both ways, and so are whole pictures. */
const feedback = [useNACK(), usePLI()]
const forWatchers = {codecs: {audio: [useOPUS()], video: [useVP8({rtcpFeedback: feedback})]}}
const forHost = {
  codecs: {audio: [useOPUS()], video: [useVP8({rtcpFeedback: [...feedback, useTWCC()]})]},
  headerExtensions: {video: [useTransportWideCC()]},
}

type Sending = {microphone: boolean; camera: boolean; screen: boolean}
export type Signal = {
  offer?: {type: 'offer'; sdp: string}
  candidate?: {candidate: string; sdpMid?: string; sdpMLineIndex?: number}
  sending?: Sending
}
type Member = {id: string; publishes: boolean}
type Link<M> = {
  member: M
  connection: RTCPeerConnection
  tracks: MediaStreamTrack[]
  inOrder: Promise<unknown>
}

const nothing: Sending = {microphone: false, camera: false, screen: false}

/**
 * Takes the host's picture and sound once, and hands them to everybody who watches. To the devices it is one more
 * member of the room, whom they call as they call each other. `host` is the address on which this server listens.
 */
export function createRelay<M extends Member>(host: string, tell: (member: M, signal: object) => void) {
  const links = new Map<string, Link<M>>()
  let sending = nothing
  let askHost = () => {}
  let nextPicture: ReturnType<typeof setTimeout> | undefined
  let askedAt = 0

  let heardAt = 0
  let isSilent = false
  const silenceCheck = setInterval(() => {
    if (isSilent || !sending.camera || performance.now() - heardAt < LONGEST_SILENCE_MS) return
    isSilent = true
    tellWatchers()
  }, 1000)

  const watchers = () => [...links.values()].filter(({member}) => !member.publishes)

  function askPicture() {
    nextPicture ??= setTimeout(
      () => {
        nextPicture = undefined
        askedAt = performance.now()
        askHost()
      },
      Math.max(0, askedAt + PICTURE_PAUSE_MS - performance.now()),
    )
  }

  /** Numbers and times go on when the host comes back: players drop whatever looks older than what they have. */
  const lines = LINES.map((kind) => ({
    rate: kind === 'audio' ? 48 : 90,
    source: 0,
    number: 0,
    time: 0,
    at: 0,
    numberAhead: 0,
    timeAhead: 0,
  }))

  function spread(index: number, packet: RtpPacket) {
    const line = lines[index]!
    const {header} = packet
    // Empty packets only measure the line; with a padding that has gone they could not be read.
    Object.assign(header, {extensions: [], extension: false, padding: false})
    if (header.ssrc !== line.source) {
      const passed = line.at && Math.round((performance.now() - line.at) * line.rate)
      line.numberAhead = line.number + 1 - header.sequenceNumber
      line.timeAhead = line.time + passed - header.timestamp
      line.source = header.ssrc
    }
    header.sequenceNumber = (header.sequenceNumber + line.numberAhead) & 0xffff
    header.timestamp = (header.timestamp + line.timeAhead) >>> 0
    // A packet that was lost before comes late, and is not the last one.
    if (((header.sequenceNumber - line.number) & 0xffff) < 0x8000)
      Object.assign(line, {number: header.sequenceNumber, time: header.timestamp, at: performance.now()})
    heardAt = performance.now()
    if (isSilent) {
      isSilent = false
      tellWatchers()
    }
    for (const {tracks} of watchers()) tracks[index]!.writeRtp(packet.clone())
  }

  const waiting: [line: number, packet: RtpPacket][] = []
  /**
   * To many watchers this takes a while. What comes in meanwhile must be noticed when it comes, not later: the host's
   * phone would believe its line to be slow.
   */
  function spreadWaiting() {
    const until = performance.now() + SPREADING_MS
    while (waiting.length && performance.now() < until) spread(...waiting.shift()!)
    if (waiting.length) setImmediate(spreadWaiting)
  }

  function take({member, connection}: Link<M>) {
    const [, {receiver: camera}] = connection.getTransceivers() as [unknown, RTCRtpTransceiver]
    const noteArrival = createArrivalReports((feedback) => {
      Object.assign(feedback, {senderSsrc: camera.rtcpSsrc, mediaSourceSsrc: camera.track.ssrc})
      camera.dtlsTransport.sendRtcp([new RtcpTransportLayerFeedback({feedback})]).catch(report)
    })
    for (const [index, transceiver] of connection.getTransceivers().entries()) {
      transceiver.setDirection('recvonly')
      // The library's own reports come out broken, and senders drop them.
      transceiver.receiver.setupTWCC = () => {}
      transceiver.onTrack.subscribe((track) => {
        if (index === CAMERA)
          askHost = () => void (track.ssrc && transceiver.receiver.sendRtcpPLI(track.ssrc))
        track.onReceiveRtp.subscribe((packet, extensions) => {
          const number = extensions?.[RTP_EXTENSION_URI.transportWideCC]
          if (typeof number === 'number') noteArrival(number)
          // What was still on its way when the host came back through another connection is too late.
          if (links.get(member.id)?.connection !== connection) return
          if (!waiting.length) setImmediate(spreadWaiting)
          waiting.push([index, packet])
        })
      })
    }
  }

  function give({connection, tracks}: Link<M>) {
    for (const [index, transceiver] of connection.getTransceivers().entries()) {
      transceiver.setDirection('sendonly')
      void transceiver.sender.replaceTrack(tracks[index]!)
      transceiver.sender.onPictureLossIndication.subscribe(askPicture)
    }
    // Whoever comes in the middle needs a whole picture to begin with.
    connection.connectionStateChange.subscribe((state) => state === 'connected' && askPicture())
  }

  async function answer(link: Link<M>, offer: {type: 'offer'; sdp: string}) {
    const {member, connection} = link
    if (member.publishes) take(link)
    await connection.setRemoteDescription(offer)
    if (!member.publishes) give(link)
    await connection.setLocalDescription(await connection.createAnswer())
    // The ways to this server stand in it already.
    const {sdp} = connection.localDescription!
    tell(member, {answer: {type: 'answer', sdp}, sending: member.publishes ? nothing : seen()})
  }

  function connect(member: M) {
    disconnect(member.id)
    const connection = new RTCPeerConnection({
      ...(member.publishes ? forHost : forWatchers),
      iceServers: [],
      iceUseIpv6: false,
      ...(host === '0.0.0.0'
        ? {iceAdditionalHostAddresses: ['127.0.0.1']}
        : {iceUseIpv4: false, iceAdditionalHostAddresses: [host], iceInterfaceAddresses: {udp4: host}}),
    })
    if (member.publishes) for (const kind of LINES) connection.addTransceiver(kind, {direction: 'recvonly'})
    const tracks = LINES.map((kind) => new MediaStreamTrack({kind}))
    const link = {member, connection, tracks, inOrder: Promise.resolve()}
    links.set(member.id, link)
    return link
  }

  function disconnect(id: string) {
    links.get(id)?.connection.close().catch(report)
    links.delete(id)
  }

  /** Better no picture than one that stands still. */
  const seen = () => (isSilent ? nothing : sending)
  function tellWatchers() {
    for (const {member} of watchers()) tell(member, {sending: seen()})
  }
  function show(now: Sending) {
    sending = now
    heardAt = performance.now()
    tellWatchers()
  }

  const report = (error: unknown) => console.warn('[relay]', error)

  return {
    hear(member: M, {offer, candidate, sending: now}: Signal) {
      if (now && member.publishes) show(now)
      const link = offer ? connect(member) : links.get(member.id)
      if (!link) return
      link.inOrder = link.inOrder
        .then(async () => {
          if (links.get(member.id) !== link) return
          if (offer) await answer(link, offer)
          if (candidate?.candidate) await link.connection.addIceCandidate(candidate)
        })
        .catch(report)
    },
    /** Shows a film of the demo in place of a host who never comes. */
    async play(film: string) {
      const {createPlayedHost} = await import('./played-host')
      const begin = await createPlayedHost(
        film,
        (packet) => spread(CAMERA, packet),
        () => watchers().length > 0,
      )
      askHost = begin
      show({...nothing, camera: true})
      if (watchers().length) begin()
    },
    leave(member: M) {
      disconnect(member.id)
      if (member.publishes) show(nothing)
    },
    close() {
      clearTimeout(nextPicture)
      clearInterval(silenceCheck)
      for (const id of links.keys()) disconnect(id)
    },
  }
}

export type Relay<M extends Member> = ReturnType<typeof createRelay<M>>
