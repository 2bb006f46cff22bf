import {createServer, type ServerResponse} from 'node:http'
import type {AddressInfo} from 'node:net'
import {text} from 'node:stream/consumers'
import {KEYS_KEPT_HEADER} from '@/api/schema/submission-key'

type Trouble = (response: ServerResponse) => void | Promise<void>

export const troubles = {
  cut: (response: ServerResponse) => void response.destroy(),
  status:
    (code: number, body = {}) =>
    (response: ServerResponse) =>
      void response.writeHead(code, {'content-type': 'application/json'}).end(JSON.stringify(body)),
  /** What a guest network answers in place of everybody else. */
  loginPage: (response: ServerResponse) =>
    void response.writeHead(200, {'content-type': 'text/html'}).end('<html>请先登录无线网络</html>'),
}

/**
 * A line between the app and the server that fails where a test says so, and counts what passes. The server behind it
 * may keep the keys of all changes, or only those that every server knows.
 */
export async function openBadLine(origin: string, keepsKeys = true) {
  const requests: string[] = []
  const trouble: Record<string, Trouble> = {}
  /** What happens to the next answers to changes: each that is named here gets lost, once the server has done its work. */
  const losses: ((() => void) | undefined)[] = []
  const line = createServer(async (request, response) => {
    const path = request.url ?? ''
    requests.push(path)
    const body = request.method === 'GET' ? undefined : await text(request)
    await trouble[path]?.(response)
    if (response.writableEnded || response.destroyed) return
    const {authorization = '', 'idempotency-key': sentKey} = request.headers
    const key = keepsKeys || path.endsWith('/gifts/orders') ? sentKey : undefined
    const answer = await fetch(origin + path, {
      method: request.method,
      headers: {authorization, ...(typeof key === 'string' && {'idempotency-key': key})},
      body,
    })
    const loss = request.method === 'GET' ? undefined : losses.shift()
    loss?.()
    if (loss) return void response.destroy()
    const kept = keepsKeys && answer.headers.get(KEYS_KEPT_HEADER)
    response.writeHead(answer.status, {
      'content-type': 'application/json',
      ...(kept && {[KEYS_KEPT_HEADER]: kept}),
    })
    response.end(await answer.text())
  })
  // A test may keep this process busy for seconds, and its next call would meet a closed connection.
  line.keepAliveTimeout = 0
  await new Promise<void>((resolve) => line.listen(0, '127.0.0.1', resolve))
  const {port} = line.address() as AddressInfo
  return {
    origin: `http://127.0.0.1:${port}`,
    requests,
    trouble,
    losses,
    close: () => {
      line.closeAllConnections()
      line.close()
    },
  }
}
