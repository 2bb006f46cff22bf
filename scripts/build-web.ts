import {spawnSync} from 'node:child_process'
import {createHash} from 'node:crypto'
import {existsSync, readdirSync, readFileSync, renameSync, rmSync, statSync, writeFileSync} from 'node:fs'
import path from 'node:path'
import {promisify} from 'node:util'
import {brotliCompress, constants, gzip} from 'node:zlib'
import {placeFaceFinder} from './face-finder'
import {splitBundle} from './split-bundle'

const OUTPUT = 'dist'
const MARK = path.join(OUTPUT, '.sources')
/** Pages that are still open go on with the code that they began with. */
const FORMER = 'dist-former'
const SOURCES = ['routes', 'features', 'shell', 'api', 'platform', 'modules', 'assets', 'public', 'scripts']
const CONFIGURATION = ['app.json', 'babel.config.js', 'metro.config.js', 'package-lock.json', 'tsconfig.json']

/** The page speaks to the server that it came from, so port and host can change without a new build. */
const ADDRESSES = {EXPO_PUBLIC_API_URL: '/api', EXPO_PUBLIC_WEBSOCKET_URL: '/ws/messages'}

function filesIn(folder: string): string[] {
  if (!existsSync(folder)) return []
  return readdirSync(folder, {recursive: true, withFileTypes: true})
    .filter((entry) => entry.isFile())
    .map((entry) => path.join(entry.parentPath, entry.name))
    .sort()
}

function sourceDigest(settings: Record<string, string | undefined>) {
  const digest = createHash('sha256').update(JSON.stringify(settings))
  for (const file of [...CONFIGURATION, ...SOURCES.flatMap(filesIn)])
    digest.update(file).update(readFileSync(file))
  return digest.digest('hex')
}

/** Compresses once what would otherwise be compressed for every visitor. */
async function compress(file: string) {
  if (!/\.(js|css|html|json|svg|ttf|wasm)$/.test(file) || statSync(file).size < 1024) return
  const content = readFileSync(file)
  // What everybody waits for first is worth the longest work.
  const quality = /^(entry|__first)-/.test(path.basename(file)) ? constants.BROTLI_MAX_QUALITY : 10
  const params = {[constants.BROTLI_PARAM_QUALITY]: quality}
  writeFileSync(`${file}.br`, await promisify(brotliCompress)(content, {params}))
  writeFileSync(`${file}.gz`, await promisify(gzip)(content))
}

/** Builds the browser app, unless the last build was made from the same sources. */
export async function buildWeb() {
  placeFaceFinder()
  const settings = Object.fromEntries(
    Object.entries({...ADDRESSES, ...process.env}).filter(([name]) => name.startsWith('EXPO_PUBLIC_')),
  )
  const digest = sourceDigest(settings)
  if (existsSync(MARK) && readFileSync(MARK, 'utf8') === digest) return

  console.log('正在构建浏览器版本，第一次需要一两分钟……')
  if (existsSync(MARK)) {
    rmSync(FORMER, {recursive: true, force: true})
    renameSync(OUTPUT, FORMER)
  }
  const {status, stdout, stderr} = spawnSync('npx', ['expo', 'export', '-p', 'web', '--output-dir', OUTPUT], {
    encoding: 'utf8',
    env: {...process.env, ...settings, EXPO_NO_TELEMETRY: '1'},
  })
  if (status !== 0) throw new Error(`The browser app could not be built.\n${stdout}${stderr}`)
  splitBundle(OUTPUT)
  await Promise.all(filesIn(OUTPUT).map(compress))
  writeFileSync(MARK, digest)
}

if (require.main === module)
  buildWeb().catch((error: Error) => {
    console.error(error.message)
    process.exit(1)
  })
