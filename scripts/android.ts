import {spawn, spawnSync} from 'node:child_process'
import path from 'node:path'

const port = process.env.PORT || '4000'
const bundlerPort = '8081'
const sdk = process.env.ANDROID_HOME
const adb = (...input: string[]) =>
  spawnSync(sdk ? path.join(sdk, 'platform-tools', 'adb') : 'adb', input, {encoding: 'utf8'})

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

/** On a phone "localhost" is the phone itself: each one hands our ports on to this machine. Answers what hinders. */
function connectPhones(): string[] {
  const {error, stdout} = adb('devices')
  if (error) return ['找不到 adb：请把 ANDROID_HOME 设为 Android SDK 的文件夹。']
  return [...stdout.matchAll(/^(\S+)\t(\w+)/gm)].flatMap(([, phone = '', state]) => {
    if (state === 'unauthorized') return `手机 ${phone} 还没有允许 USB 调试，请在它的屏幕上确认。`
    const failure = [port, bundlerPort]
      .map((number) => adb('-s', phone, 'reverse', `tcp:${number}`, `tcp:${number}`))
      .find(({status}) => status !== 0)
    return failure ? `手机 ${phone} 连不上这台电脑：${failure.stderr.trim()}` : []
  })
}

// A phone forgets the ports when it is unplugged, so they are laid again and again.
let told: string[] = []
setInterval(() => {
  const hindrances = connectPhones()
  for (const hindrance of hindrances) if (!told.includes(hindrance)) console.warn(hindrance)
  told = hindrances
}, 3000)
