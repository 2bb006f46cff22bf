import {PacketStatus, RecvDelta, RtcpHeader, RunLengthChunk, TransportWideCC} from 'werift'

const PAUSE_MS = 50
/** What the format counts in: quarters of a millisecond, and 64 milliseconds. */
const TICKS_EACH_MS = 4
const TICKS_EACH_ROUND = 256

const {
  TypeTCCPacketNotReceived: LOST,
  TypeTCCPacketReceivedSmallDelta: SOON,
  TypeTCCPacketReceivedLargeDelta: LATER,
} = PacketStatus

/**
 * Tells a sender when each of its packets came. From that it learns within a second how much its line carries; else
 * it would begin with a picture that hardly moves, and need half a minute to trust the line.
 */
export function createArrivalReports(send: (report: TransportWideCC) => void) {
  const arrivals = new Map<number, number>()
  let first: number | undefined
  let last = 0
  let count = 0

  function report() {
    if (first === undefined) return
    const begin = Math.min(...arrivals.values())
    const referenceTime = Math.floor(begin / TICKS_EACH_ROUND)
    let before = referenceTime * TICKS_EACH_ROUND
    const packetChunks: RunLengthChunk[] = []
    const recvDeltas: RecvDelta[] = []
    for (let number = first; number <= last; number++) {
      const at = arrivals.get(number)
      const delta = at === undefined ? 0 : at - before
      const packetStatus = at === undefined ? LOST : delta >= 0 && delta < 256 ? SOON : LATER
      const run = packetChunks.at(-1)
      if (run?.packetStatus === packetStatus) run.runLength++
      else packetChunks.push(new RunLengthChunk({packetStatus, runLength: 1}))
      if (at === undefined || packetStatus === LOST) continue
      recvDeltas.push(new RecvDelta({type: packetStatus, delta, parsed: true}))
      before = at
    }
    send(
      new TransportWideCC({
        header: new RtcpHeader({type: 205, count: TransportWideCC.count, version: 2, padding: true}),
        baseSequenceNumber: first & 0xffff,
        packetStatusCount: last - first + 1,
        referenceTime: referenceTime & 0xffffff,
        fbPktCount: count++ & 0xff,
        packetChunks,
        recvDeltas,
      }),
    )
    arrivals.clear()
    first = last + 1
  }

  /** `number` counts the packets of a connection, and begins anew after 65535. */
  return (number: number) => {
    first ??= last = number
    const ahead = ((number - last) << 16) >> 16
    const whole = last + ahead
    // It was reported as lost already.
    if (whole < first) return
    last = Math.max(last, whole)
    if (!arrivals.size) setTimeout(report, PAUSE_MS)
    arrivals.set(whole, Math.floor(performance.now() * TICKS_EACH_MS))
  }
}
