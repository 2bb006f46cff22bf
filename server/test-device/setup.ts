import WebSocket from 'ws'

process.env.EXPO_PUBLIC_API_URL = '/api'
process.env.EXPO_PUBLIC_WEBSOCKET_URL = '/ws/messages'
Object.assign(globalThis, {WebSocket})
// What the app logs about a refused call or a broken file is part of the test, not of its report.
for (const level of ['warn', 'error'] as const) {
  const write = console[level]
  console[level] = (first: unknown, ...rest: unknown[]) => {
    if (!/^\[(api|ws|land|files|push)\]/.test(String(first))) write(first, ...rest)
  }
}
