import {networkInterfaces} from 'node:os'
import {startServer} from './start'

const {
  PORT,
  HOST,
  DATA_DIR,
  DEMO_PASSWORD,
  ACCESS_TOKEN_SECONDS,
  REVIEW_SECONDS,
  CASE_SECONDS,
  RING_SECONDS,
  PAYMENT_MODE,
  TRANSCRIBER,
  APP_ADDRESS,
  PUSH_SERVICE,
  ASSISTANT_URL,
  ASSISTANT_MODEL,
  ASSISTANT_KEY,
} = process.env
const demoPassword = DEMO_PASSWORD || 'ruvelo123'

/** How other devices in the network reach this machine. */
const addressesInNetwork = () =>
  Object.values(networkInterfaces()).flatMap((known = []) =>
    known.filter(({family, internal}) => family === 'IPv4' && !internal).map(({address}) => address),
  )

async function main() {
  const {origin, close} = await startServer({
    host: HOST || '127.0.0.1',
    port: Number(PORT || 4000),
    dataDir: DATA_DIR || 'data',
    demoPassword,
    accessTokenSeconds: Number(ACCESS_TOKEN_SECONDS || 15 * 60),
    reviewSeconds: Number(REVIEW_SECONDS || 20),
    caseSeconds: Number(CASE_SECONDS || 30 * 60),
    ringSeconds: Number(RING_SECONDS || 45),
    paymentMode: PAYMENT_MODE === 'offline' ? 'offline' : 'mock',
    appAddress: APP_ADDRESS,
    pushService: PUSH_SERVICE,
    transcriber: TRANSCRIBER,
    languageModel: ASSISTANT_URL
      ? {url: ASSISTANT_URL, model: ASSISTANT_MODEL, key: ASSISTANT_KEY}
      : undefined,
  })
  const shared = HOST === '0.0.0.0' ? addressesInNetwork() : []
  const elsewhere = shared.map((address) => `\n  其他设备：${origin.replace('localhost', address)}`).join('')
  console.log(`
  Ruvelo 已启动：${APP_ADDRESS || origin.replace('127.0.0.1', 'localhost')}${elsewhere}
  演示账号：demo1、demo2、demo3，密码 ${demoPassword}
`)
  for (const signal of ['SIGINT', 'SIGTERM'] as const)
    process.once(signal, () => void close().then(() => process.exit(0)))
}

main().catch((error: NodeJS.ErrnoException) => {
  if (error.code === 'EADDRINUSE') console.error(`端口已被占用，请用 PORT 换一个：${error.message}`)
  else if (error.code === 'SQLITE_BUSY')
    console.error('另一个 Ruvelo 正在使用这个数据文件夹，请先关掉它，或用 DATA_DIR 换一个。')
  else console.error(error)
  process.exit(1)
})
