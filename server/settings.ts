import {spawnSync} from 'node:child_process'
import {existsSync} from 'node:fs'
import path from 'node:path'
import {z} from 'zod'
import type {Settings} from './foundation'

/** Stands in the public code: with it, anybody can sign in to the demo's accounts. */
export const BUILT_IN_PASSWORD = 'ruvelo123'

const SECONDS = '请写大于 0 的秒数，例如 45'
const PORTS = '请写 0 到 65535 的整数，例如 4000'

const pause = z.coerce.number('请写秒数，例如 20').min(0, '请写秒数，例如 20')
const duration = z.coerce.number(SECONDS).positive(SECONDS)
const address = z.url({protocol: /^https?$/, error: '请写以 http:// 或 https:// 开头的完整网址'})

/** Asks the shell that will run it. What begins with more than a plain name only shows when it runs. */
function isCommand(line: string) {
  const [program] = /^[\w./~$+-]+(?=\s|$)/.exec(line.trim()) ?? []
  return !program || spawnSync(`command -v ${program}`, {shell: true}).status === 0
}

const environmentSchema = z.object({
  PORT: z.coerce.number(PORTS).int(PORTS).min(0, PORTS).max(65535, PORTS).default(4000),
  HOST: z.string().default('127.0.0.1'),
  DATA_DIR: z.string().default('data'),
  DEMO_PASSWORD: z.string().default(BUILT_IN_PASSWORD),
  ACCESS_TOKEN_SECONDS: duration.default(15 * 60),
  REVIEW_SECONDS: pause.default(20),
  CASE_SECONDS: pause.default(30 * 60),
  RING_SECONDS: duration.default(45),
  PAYMENT_MODE: z.enum(['mock', 'offline'], '请写 offline，或者不写').default('mock'),
  TRANSCRIBER: z.string().refine(isCommand, '找不到这个命令').optional(),
  APP_ADDRESS: address.transform((text) => new URL(text).origin).optional(),
  PUSH_SERVICE: address.optional(),
  ASSISTANT_URL: address.optional(),
  ASSISTANT_MODEL: z.string().optional(),
  ASSISTANT_KEY: z
    .string()
    .regex(/^[ -~]+$/, '只能有英文字母、数字和符号')
    .optional(),
})

/** The app sends no shorter password. After the first start it no longer matters, and must keep no village closed. */
const checkedSchema = environmentSchema.refine(
  ({DEMO_PASSWORD, DATA_DIR}) => DEMO_PASSWORD.length >= 8 || existsSync(path.join(DATA_DIR, 'ruvelo.db')),
  {path: ['DEMO_PASSWORD'], error: '密码至少 8 位'},
)

/** Throws what whoever starts the server has to read. */
export function readSettings(environment: Record<string, string | undefined>): Settings {
  const chosen = Object.entries(environment).filter(([, value]) => value?.trim())
  const {data, error} = checkedSchema.safeParse(Object.fromEntries(chosen))
  if (!data)
    throw new MistypedSetting(
      error.issues.map(({path, message}) => `${path.join()} 写得不对：${message}。`).join('\n'),
    )
  return {
    host: data.HOST,
    port: data.PORT,
    dataDir: data.DATA_DIR,
    demoPassword: data.DEMO_PASSWORD,
    accessTokenSeconds: data.ACCESS_TOKEN_SECONDS,
    reviewSeconds: data.REVIEW_SECONDS,
    caseSeconds: data.CASE_SECONDS,
    ringSeconds: data.RING_SECONDS,
    paymentMode: data.PAYMENT_MODE,
    transcriber: data.TRANSCRIBER,
    appAddress: data.APP_ADDRESS,
    pushService: data.PUSH_SERVICE,
    languageModel: data.ASSISTANT_URL
      ? {url: data.ASSISTANT_URL, model: data.ASSISTANT_MODEL, key: data.ASSISTANT_KEY}
      : undefined,
  }
}

export class MistypedSetting extends Error {}
