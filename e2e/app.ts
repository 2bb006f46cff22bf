import {type ChildProcess, spawn} from 'node:child_process'
import {once} from 'node:events'
import {mkdtempSync, rmSync} from 'node:fs'
import {tmpdir} from 'node:os'
import path from 'node:path'
import {type BrowserContextOptions, type Page, test as base} from '@playwright/test'
import {enlargeLetters} from './large-type'
import {tapAtEase} from './pace'
import {openRelay} from './relay'

const PASSWORD = 'ruvelo123'
export type Account = 'demo1' | 'demo2' | 'demo3'
type PaymentMode = 'mock' | 'offline'
/** With a `fontScale` the letters are larger by that factor, as on many phones here. */
type OpenOptions = BrowserContextOptions & {fontScale?: number}

/** A local server of the test's own, which can be pulled away and brought back. */
class LocalServer {
  private readonly dataDir = mkdtempSync(path.join(tmpdir(), 'ruvelo-journey-'))
  private process?: ChildProcess
  private printed = ''
  private port = '0'

  constructor(private readonly paymentMode: PaymentMode) {}

  get origin() {
    return `http://localhost:${this.port}`
  }

  async start() {
    this.printed = ''
    this.process = spawn('node', ['--import', 'tsx', 'server/main.ts'], {
      env: {
        ...process.env,
        HOST: '127.0.0.1',
        PORT: this.port,
        DATA_DIR: this.dataDir,
        REVIEW_SECONDS: '1',
        CASE_SECONDS: '10',
        ACCESS_TOKEN_SECONDS: '5',
        DEMO_PASSWORD: PASSWORD,
        PAYMENT_MODE: this.paymentMode,
        // It hears the same in every recording.
        TRANSCRIBER: 'echo 附近有什么小活 #',
      },
      stdio: ['ignore', 'pipe', 'inherit'],
    })
    this.process.stdout?.on('data', (text) => (this.printed += String(text)))
    this.port = await this.read(/localhost:(\d+)/)
  }

  async stop() {
    if (!this.process || this.process.exitCode !== null) return
    const ended = once(this.process, 'exit')
    this.process.kill('SIGKILL')
    await ended
  }

  async remove() {
    await this.stop()
    rmSync(this.dataDir, {recursive: true, force: true})
  }

  /** Waits until the server has printed something, and takes it from there. */
  private async read(pattern: RegExp): Promise<string> {
    for (let waited = 0; waited < 30000; waited += 50) {
      const found = this.printed.match(pattern)?.[1]
      if (found) return found
      await new Promise((resolve) => setTimeout(resolve, 50))
    }
    throw new Error(`The server never printed ${pattern}:\n${this.printed}`)
  }

  smsCode = (phone: string) => this.read(new RegExp(`验证码 (\\d{6})（手机号 ${phone}`))

  /** What a person does who is not on the stage: a call of the server in their name. */
  async as(account: Account) {
    const signIn = (): Promise<{accessToken: string; refreshToken: string}> =>
      this.call('POST', '/auth/password-login', {account, password: PASSWORD})
    const {accessToken, refreshToken} = await signIn()
    let token = accessToken
    // An access lasts for seconds only, and some journeys have much to say.
    const call = async (method: string, url: string, body?: object) => {
      try {
        return await this.call(method, url, body, token)
      } catch (error) {
        if ((error as Error).cause !== 401) throw error
        token = (await signIn()).accessToken
        return this.call(method, url, body, token)
      }
    }
    return {
      accessToken,
      refreshToken,
      get: (url: string) => call('GET', url),
      post: (url: string, body: object = {}) => call('POST', url, body),
      put: (url: string, body: object) => call('PUT', url, body),
      patch: (url: string, body: object) => call('PATCH', url, body),
      delete: (url: string) => call('DELETE', url),
    }
  }

  private async call(method: string, url: string, body?: object, token?: string) {
    const answer = await fetch(`${this.origin}/api${url}`, {
      method,
      headers: token ? {authorization: `Bearer ${token}`} : {},
      body: body && JSON.stringify(body),
    })
    const {code, message, data} = (await answer.json()) as {code: number; message: string; data: any}
    if (code !== 0) throw new Error(`${method} ${url}: ${message}`, {cause: code})
    return data
  }
}

export type Server = LocalServer

type Fixtures = {
  /** Opens the app as one more person, signed in when an account is named. */
  open: (address: string, account?: Account, options?: OpenOptions) => Promise<Page>
  /** A way to the server that can go bad, for those who are opened with `{baseURL: relay.origin}`. */
  relay: Awaited<ReturnType<typeof openRelay>>
}

export const test = base.extend<Fixtures, {server: LocalServer; paymentMode: PaymentMode}>({
  /** How bookings are paid. A file that changes it gets a server of its own. */
  paymentMode: ['mock', {scope: 'worker', option: true}],
  server: [
    async ({paymentMode}, use) => {
      const server = new LocalServer(paymentMode)
      await server.start()
      await use(server)
      await server.remove()
    },
    {scope: 'worker'},
  ],
  relay: async ({server}, use) => {
    const relay = await openRelay(server.origin)
    await use(relay)
    relay.close()
  },
  open: async ({browser, contextOptions, server}, use) => {
    const contexts: {close: () => Promise<void>}[] = []
    await use(async (address, account, {fontScale, ...options} = {}) => {
      const context = await browser.newContext({...contextOptions, baseURL: server.origin, ...options})
      contexts.push(context)
      if (fontScale) await context.addInitScript(enlargeLetters, fontScale)
      const tokens = account && (await server.as(account))
      if (tokens)
        await context.addInitScript(({accessToken, refreshToken}) => {
          if (localStorage.getItem('journey')) return
          localStorage.setItem('journey', 'began')
          localStorage.setItem('secure:tolvane.accessToken', accessToken)
          localStorage.setItem('secure:tolvane.refreshToken', refreshToken)
        }, tokens)
      const page = await context.newPage()
      tapAtEase(page)
      await page.goto(address)
      return page
    })
    for (const context of contexts) await context.close()
  },
})

export {expect} from '@playwright/test'
