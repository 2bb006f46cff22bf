import {once} from 'node:events'
import {type AddressInfo, connect, createServer, type Socket} from 'node:net'

/** Small enough that connections share a slow line. */
const PACKET_BYTES = 1400

type Connection = {near: Socket; far: Socket; isDead: boolean; lost?: RegExp}

/**
 * A line to the server that can be as bad as a village's. The browser's own offline switch is kinder: it leaves open
 * sockets alive, and lets no request arrive whose answer gets lost.
 */
export async function openRelay(server: string) {
  const connections = new Set<Connection>()
  const losses: RegExp[] = []
  const waysFree = {up: 0, down: 0}
  let bitsPerSecond = Infinity
  let isSilent = false

  /** Ends when a packet has had its time on the line. */
  async function travel(way: keyof typeof waysFree, bytes: number) {
    const now = Date.now()
    waysFree[way] = Math.max(now, waysFree[way]) + (bytes * 8000) / bitsPerSecond
    const wait = waysFree[way] - now
    if (wait >= 1) await new Promise((resolve) => setTimeout(resolve, wait))
  }

  async function carry(connection: Connection, way: keyof typeof waysFree) {
    const [from, to] = way === 'up' ? [connection.near, connection.far] : [connection.far, connection.near]
    for await (const chunk of from as AsyncIterable<Buffer>) {
      if (way === 'up') {
        const index = losses.findIndex((request) => request.test(chunk.toString('latin1')))
        if (index >= 0) [connection.lost] = losses.splice(index, 1)
      } else if (connection.lost && chunk.indexOf(' 401 ') === 'HTTP/1.1'.length) {
        // The sign-in had just run out, and nothing was done yet: it is the next try that counts.
        losses.unshift(connection.lost)
        connection.lost = undefined
      } else if (connection.lost) {
        // Without any word of an answer, browsers send the request again by themselves.
        const words = chunk.subarray(0, chunk.indexOf('\r\n\r\n') + 4)
        return connection.near.write(words, () => connection.near.destroy())
      }
      for (let start = 0; start < chunk.length; start += PACKET_BYTES) {
        const packet = chunk.subarray(start, start + PACKET_BYTES)
        await travel(way, packet.length)
        if (!connection.isDead) to.write(packet)
      }
    }
    if (!connection.isDead) to.end()
  }

  const relay = createServer((near) => {
    const far = connect(Number(new URL(server).port), '127.0.0.1')
    const connection: Connection = {near, far, isDead: isSilent}
    connections.add(connection)
    // Nobody sends on what a browser no longer wants: it would fill a slow line.
    near.once('close', () => connection.isDead || far.destroy())
    for (const way of ['up', 'down'] as const)
      carry(connection, way).catch(() => {
        // Whoever is cut off leaves the other end alone, as a lost signal does.
        if (!connection.isDead) for (const end of [near, far]) end.destroy()
      })
  })
  relay.listen(0, '127.0.0.1')
  await once(relay, 'listening')

  return {
    /** Where a browser comes in: `open('/', 'demo1', {baseURL: relay.origin})`. */
    origin: `http://localhost:${(relay.address() as AddressInfo).port}`,
    /** Nothing passes any more, and nobody is told. */
    goSilent() {
      isSilent = true
      for (const connection of connections) connection.isDead = true
    },
    /** New connections pass again. Those from before stay open and dead. */
    recover() {
      isSilent = false
    },
    /** The server does what the next request asks that looks like this, as `/POST .*messages/`. Its answer gets lost. */
    loseAnswer: (request: RegExp) => void losses.push(request),
    limitTo(speed: number) {
      bitsPerSecond = speed
    },
    close() {
      for (const {near, far} of connections) for (const end of [near, far]) end.destroy()
      relay.close()
    },
  }
}
