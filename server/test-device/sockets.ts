const sockets: WebSocket[] = []
afterAll(() => sockets.forEach((socket) => socket.close()))

/** Opens a socket and keeps what it hears; answers nothing when it is turned away. */
export async function listen(address: string) {
  const socket = new WebSocket(address)
  sockets.push(socket)
  const heard: any[] = []
  socket.onmessage = ({data}) => {
    const frame = JSON.parse(data)
    if (frame.type !== 'alive') heard.push(frame)
  }
  const opened = await new Promise((resolve) => {
    socket.onopen = () => resolve(true)
    socket.onerror = () => resolve(false)
  })
  return opened ? {socket, heard} : undefined
}

export const enterRoom = ({serverUrl, token}: {serverUrl?: string; token?: string}) =>
  listen(`${serverUrl}?token=${encodeURIComponent(token ?? '')}`)
