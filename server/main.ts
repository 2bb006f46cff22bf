import {networkInterfaces} from 'node:os'
import path from 'node:path'
import {isDemoPassword} from './demo/seed'
import {BUILT_IN_PASSWORD, MistypedSetting, readSettings} from './settings'
import {startServer} from './start'

/** How other devices in the network reach this machine. */
const addressesInNetwork = () =>
  Object.values(networkInterfaces()).flatMap((known = []) =>
    known.filter(({family, internal}) => family === 'IPv4' && !internal).map(({address}) => address),
  )

const isOpen = (host: string) => !/^(127\.|localhost$|::1$)/.test(host)

// The terminal may be closed while the server runs on. What it prints next would end it for everybody.
for (const output of [process.stdout, process.stderr]) output.on('error', () => {})

async function main() {
  const settings = readSettings(process.env)
  const {host, dataDir, appAddress, demoPassword} = settings
  const server = await startServer(settings)
  const {origin, records, close} = server
  for (const signal of ['SIGINT', 'SIGTERM'] as const)
    process.once(signal, () => void close().then(() => process.exit(0)))

  const isBuiltIn = await isDemoPassword(server, BUILT_IN_PASSWORD)
  // One of their own is no longer named after the first start. Consoles are kept.
  const password = isBuiltIn ? BUILT_IN_PASSWORD : records.isNew && demoPassword
  const lines = [
    `Ruvelo 已启动：${appAddress ?? origin.replace('127.0.0.1', 'localhost')}`,
    ...(host === '0.0.0.0' ? addressesInNetwork() : []).map(
      (address) => `其他设备：${origin.replace('localhost', address)}`,
    ),
    // With its name mistyped, the whole village seems to be gone.
    records.isNew && `新建了数据文件夹：${path.resolve(dataDir)}`,
    `演示账号：demo1、demo2、demo3，密码${password ? ` ${password}` : '还是第一次启动时的那个'}`,
    isBuiltIn &&
      isOpen(host) &&
      `注意：演示账号的密码 ${BUILT_IN_PASSWORD} 是公开的，谁都能用它登录。要换密码，只能设好 DEMO_PASSWORD，用新的数据文件夹重新开始。`,
  ]
  console.log(`\n${lines.flatMap((line) => (line ? `  ${line}\n` : [])).join('')}`)
}

/** What whoever starts the server can do about it. */
function remedyFor(error: NodeJS.ErrnoException) {
  const {code = '', syscall = '', message} = error
  if (error instanceof MistypedSetting) return message
  if (code === 'EADDRINUSE') return `端口已被占用，请用 PORT 换一个：${message}`
  if (code === 'SQLITE_BUSY')
    return '另一个 Ruvelo 正在使用这个数据文件夹，请先关掉它，或用 DATA_DIR 换一个。'
  if (code === 'EADDRNOTAVAIL' || syscall === 'getaddrinfo')
    return 'HOST 写得不对：这台电脑没有这个地址。要让其他设备也能打开，请写 0.0.0.0。'
  if (syscall === 'listen') return `PORT 用不了，请换一个大于 1023 的：${message}`
  if (syscall === 'mkdir' || /database|disk/.test(message)) return `DATA_DIR 这个文件夹用不了：${message}`
  return error
}

main().catch((error: Error) => {
  console.error(remedyFor(error))
  process.exit(1)
})
