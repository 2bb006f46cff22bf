import {readFile} from 'node:fs/promises'
import path from 'node:path'
import {BufferSource, EncodedPacketSink, Input, WEBM} from 'mediabunny'
import {RtpHeader, RtpPacket} from 'werift'

/** Fits into a packet on every line. */
const PIECE = 1100
/** After a longer pause, such as a closed laptop, it goes on from here and catches nothing up. */
const LONGEST_DELAY_MS = 1000
const EACH_MS = 90

type Picture = {at: number; pieces: Buffer[]}

/** A piece says whether a picture begins with it. */
function piecesOf(data: Uint8Array) {
  const pieces: Buffer[] = []
  for (let from = 0; from < data.length; from += PIECE)
    pieces.push(Buffer.concat([Buffer.from([from ? 0 : 0x10]), data.subarray(from, from + PIECE)]))
  return pieces
}

async function readFilm(name: string) {
  const file = await readFile(path.join(__dirname, '../demo/films', name))
  const input = new Input({source: new BufferSource(file), formats: [WEBM]})
  const track = await input.getPrimaryVideoTrack()
  if (!track) throw new Error(`${name} has no picture`)
  const pictures: Picture[] = []
  for await (const {timestamp, data} of new EncodedPacketSink(track).packets())
    pictures.push({at: timestamp * 1000, pieces: piecesOf(data)})
  return {pictures, length: (await track.computeDuration()) * 1000}
}

/**
 * A film in place of a host who never comes, over and over. It plays from `begin` for as long as somebody watches.
 */
export async function createPlayedHost(
  name: string,
  send: (packet: RtpPacket) => void,
  isWatched: () => boolean,
) {
  const {pictures, length} = await readFilm(name)
  let source = 0
  let isPlaying = false

  function play(from: number, index: number, sent: number) {
    const picture = pictures[index]
    if (!isWatched()) return void (isPlaying = false)
    if (!picture) return play(from + length, 0, sent)
    const ahead = from + picture.at - performance.now()
    if (ahead > 0) return void setTimeout(play, ahead, from, index, sent)
    for (const [piece, payload] of picture.pieces.entries()) {
      const header = new RtpHeader({
        ssrc: source,
        sequenceNumber: sent++ & 0xffff,
        timestamp: Math.round((from + picture.at) * EACH_MS) % 2 ** 32,
        marker: piece === picture.pieces.length - 1,
      })
      send(new RtpPacket(header, payload))
    }
    play(ahead < -LONGEST_DELAY_MS ? performance.now() - picture.at : from, index + 1, sent)
  }

  return function begin() {
    if (isPlaying) return
    isPlaying = true
    source++
    play(performance.now(), 0, 0)
  }
}
