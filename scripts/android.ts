import {spawn, spawnSync} from 'node:child_process'
import path from 'node:path'

const port = process.env.PORT || '4000'
const sdk = process.env.ANDROID_HOME
const adb = sdk ? path.join(sdk, 'platform-tools', 'adb') : 'adb'

/** Builds the app and starts it on a phone or an emulator, beside the server that runs on this machine. */
const app = spawn('npx', ['expo', 'run:android', ...process.argv.slice(2)], {
  stdio: 'inherit',
  env: {
    EXPO_PUBLIC_API_URL: `http://localhost:${port}/api`,
    EXPO_PUBLIC_WEBSOCKET_URL: `ws://localhost:${port}/ws/messages`,
    ...process.env,
  },
})
app.once('exit', (code) => process.exit(code ?? 1))

// On a phone "localhost" is the phone itself: once it is there, it hands the server's port on to this machine.
const connecting = setInterval(() => {
  if (spawnSync(adb, ['reverse', `tcp:${port}`, `tcp:${port}`]).status === 0) clearInterval(connecting)
}, 3000)
