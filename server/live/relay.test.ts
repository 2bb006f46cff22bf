/*
 * Calls the relay over real WebRTC connections on the loopback address, as a host and two
 * watchers, and follows what reaches the watchers. Signals pass by direct function calls, packets
 * through `werift`. `connect` builds a device, `film` feeds its camera, and the test compares the
 * headers and signals that the devices have noted. It is one continuous story, so packet numbers
 * and counts build on the steps before.
 */
import {
  MediaStreamTrack,
  RTCPeerConnection,
  RtpHeader,
  RtpPacket,
  useNACK,
  useOPUS,
  usePLI,
  useVP8,
} from 'werift'
import {until} from '@/server/test-device/until'
import {createRelay, type Signal} from './relay'

const LOCAL = '127.0.0.1'

type Device = {id: string; publishes: boolean; hear: (signal: any) => void}
const relay = createRelay<Device>(LOCAL, (device, signal) => device.hear(signal))
const connections: RTCPeerConnection[] = []
afterAll(async () => {
  relay.close()
  for (const connection of connections) await connection.close()
})

/** Calls the relay as a phone does. */
async function connect(id: string, publishes: boolean) {
  const connection = new RTCPeerConnection({
    codecs: {audio: [useOPUS()], video: [useVP8({rtcpFeedback: [useNACK(), usePLI()]})]},
    // The library would leave the ways open that it doesn't need after all.
    bundlePolicy: 'max-bundle',
    iceServers: [],
    iceUseIpv4: false,
    iceUseIpv6: false,
    iceAdditionalHostAddresses: [LOCAL],
    iceInterfaceAddresses: {udp4: LOCAL},
  })
  connections.push(connection)
  const camera = new MediaStreamTrack({kind: 'video'})
  const direction = publishes ? 'sendonly' : 'recvonly'
  // The relay tells microphone, camera and screen apart by this order, so `picture` has to be the
  // second line, the camera's.
  const [, picture] = [
    connection.addTransceiver('audio', {direction}),
    connection.addTransceiver(publishes ? camera : 'video', {direction}),
    connection.addTransceiver('video', {direction}),
  ]
  const device = {id, publishes, camera, picture, seen: [] as RtpHeader[], shown: [] as boolean[], asked: 0}
  picture.onTrack.subscribe((track) =>
    track.onReceiveRtp.subscribe(({header}) => void device.seen.push(header)),
  )
  picture.sender.onPictureLossIndication.subscribe(() => void device.asked++)
  const member: Device = {
    id,
    publishes,
    hear({answer, sending}: Signal & {answer?: {type: 'answer'; sdp: string}}) {
      if (sending) device.shown.push(sending.camera)
      if (answer) void connection.setRemoteDescription(answer)
    },
  }
  await connection.setLocalDescription(await connection.createOffer())
  const {sdp} = connection.localDescription!
  const sending = {microphone: false, camera: publishes, screen: false}
  relay.hear(member, {offer: {type: 'offer', sdp}, sending})
  await until(() => connection.connectionState === 'connected')
  // The spread shares the arrays `seen` and `shown` but copies the number `asked` as it is now, so
  // its current count has to be read through `device`.
  return {...device, device, leave: () => relay.leave(member)}
}

/** Sends pictures of one packet each. */
function film({camera}: {camera: MediaStreamTrack}, sequenceNumber: number, timestamp: number, count = 5) {
  // The step of 3750 is 90000 / 24, the time of one picture at 24 a second.
  for (let i = 0; i < count; i++) {
    const header = new RtpHeader({
      sequenceNumber: sequenceNumber + i,
      timestamp: timestamp + i * 3750,
      marker: true,
    })
    camera.writeRtp(new RtpPacket(header, Buffer.from([0x10, i])))
  }
}

test('a host who comes back goes on where the last picture was, and a late watcher gets a whole one', async () => {
  const early = await connect('early', false)
  const host = await connect('host', true)
  await until(() => early.shown.at(-1))
  film(host, 60000, 4e9)
  await until(() => early.seen.length === 5)

  // Read before `late` connects, because its connecting is what makes the relay ask.
  const asked = host.device.asked
  const late = await connect('late', false)
  expect(late.shown).toEqual([true])
  await until(() => host.device.asked > asked)

  // The signal is lost, and found again.
  await until(() => !late.shown.at(-1))
  // The relay hides the camera after 3 silent seconds, and a single packet is enough to show it
  // again.
  film(host, 60005, 4e9 + 5 * 3750, 1)
  await until(() => late.shown.at(-1))

  host.leave()
  expect(early.shown.at(-1)).toBe(false)
  const back = await connect('host', true)
  // The new connection starts with lower numbers. The relay has sent 1 to 6 so far, so 7 gets an
  // offset of 0 and goes out as 7. Its time becomes that of the last picture plus the break.
  film(back, 7, 1000)
  await until(() => early.seen.length === 11 && late.seen.length === 6)
  // Modulo `size`, a step across the overflow stays small and a step back becomes huge: -1 in 2 **
  // 16 is 65535.
  const steps = (of: (header: RtpHeader) => number, size: number) =>
    early.seen.slice(1).map((header, i) => (of(header) - of(early.seen[i]!) + size) % size)
  expect(steps(({sequenceNumber}) => sequenceNumber, 2 ** 16)).toEqual(Array(10).fill(1))
  // No time runs backwards, and the break is as long as it was.
  expect(Math.max(...steps(({timestamp}) => timestamp, 2 ** 32))).toBeLessThan(90000 * 10)
})
