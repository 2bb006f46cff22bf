import {spawn} from 'node:child_process'
import {placeFaceFinder} from './face-finder'

placeFaceFinder()

const port = process.env.PORT || '4000'
const appPort = '8081'
const addresses = {
  EXPO_PUBLIC_API_URL: `http://localhost:${port}/api`,
  EXPO_PUBLIC_WEBSOCKET_URL: `ws://localhost:${port}/ws/messages`,
}

/** The server and the bundler, both reloading on a change; either one's end is the other's too. */
const started = [
  spawn('node', ['--watch', '--import', 'tsx', 'server/main.ts'], {
    stdio: 'inherit',
    env: {...process.env, APP_ADDRESS: `http://localhost:${appPort}`},
  }),
  spawn('npx', ['expo', 'start', '--web', '--port', appPort], {
    stdio: 'inherit',
    env: {...addresses, ...process.env},
  }),
]
const stop = () => {
  for (const process of started) process.kill()
}
for (const process of started) process.once('exit', stop)
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, stop)
