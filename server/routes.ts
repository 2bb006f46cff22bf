import {type Context, type Env, Hono} from 'hono'
import {bodyLimit} from 'hono/body-limit'
import type {ParamKeys} from 'hono/types'
import {createHash} from 'node:crypto'
import {ZodError, z} from 'zod'
import {KEY_HEADER, keyAmong} from '@/api/schema/submission-key'
import {DAY_MS, HOUR_MS} from '@/api/schema/values/times'
import type {Account} from '@/server/accounts/accounts'
import {originOf, readJson, writeJson} from './json'
import type {Records} from './records'
import {Refusal, refuse} from './refusal'

/** What a phone keeps among its drafts until it knows that it was published. */
const DRAFTED = / post \S+\/(tasks|contracts|abilities) /
const LONGEST_DRAFT_MS = 30 * DAY_MS

type Verb = 'get' | 'post' | 'put' | 'patch' | 'delete'
type Route = {verb: Verb; path: string; handle: (context: Context) => Promise<Response>}

type Request<Path> = {
  user: Account
  params: Record<ParamKeys<Path>, string>
  query: Record<string, string>
  body: unknown
}

/**
 * Collects the families' routes. A handler works synchronously in one transaction, answers plain data and
 * refuses by throwing; the envelope, the signed-in user and repeated submissions are settled here.
 * `accountOf` answers who a bearer token belongs to, and refuses when it is nobody's.
 */
export function createRoutes(records: Records, accountOf: (token: string | undefined) => Account) {
  const routes: Route[] = []
  const answers = records.collection('answers', z.object({id: z.string(), data: z.unknown(), at: z.number()}))

  let sweptAt = 0
  /** After a day a phone tries nothing again but its drafts. */
  function sweep(now: number) {
    if (now < sweptAt + HOUR_MS) return
    sweptAt = now
    for (const {id, at} of answers.all())
      if (at < now - (DRAFTED.test(id) ? LONGEST_DRAFT_MS : DAY_MS)) answers.delete(id)
  }

  /** A weak signal makes phones submit twice: the second time gets the first one's answer. */
  function once(submission: string, work: () => unknown) {
    const before = answers.get(submission)
    if (before) return before.data
    const data = work() ?? null
    const at = Date.now()
    sweep(at)
    answers.put({id: submission, data, at})
    return data
  }

  const userOf = (context: Context) => accountOf(context.req.header('authorization')?.replace(/^Bearer /, ''))

  /** For what needs the request itself: open routes and uploads. Answers data, or a whole response. */
  function raw<Path extends string>(
    verb: Verb,
    path: Path,
    answer: (context: Context<Env, Path>) => unknown,
  ) {
    routes.push({
      verb,
      path,
      handle: async (context) => {
        const data = await answer(context)
        return data instanceof Response ? data : envelope(context, 200, 'ok', data ?? null)
      },
    })
  }

  const routesWith =
    (verb: Verb) =>
    <Path extends string>(path: Path, handler: (request: Request<Path>) => unknown) =>
      raw(verb, path, async (context: Context) => {
        const body = await bodyOf(context)
        // Read last: while the body arrived, another request may have changed the account.
        const user = userOf(context)
        const params = context.req.param() as Request<Path>['params']
        const work = () => handler({user, params, query: context.req.query(), body})
        const key = context.req.header(KEY_HEADER) ?? keyAmong(body)
        return records.transaction(
          key ? () => once(`${user.id} ${verb} ${context.req.path} ${key}`, work) : work,
        )
      })

  return {
    get: routesWith('get'),
    post: routesWith('post'),
    put: routesWith('put'),
    patch: routesWith('patch'),
    delete: routesWith('delete'),
    raw,
    userOf,

    mount() {
      const app = new Hono()
      // Fixed words in a path have to be matched before ids, so the colons of ids are sorted last.
      const order = ({path}: Route) => path.replaceAll(':', '\uffff')
      for (const {verb, path, handle} of routes.sort((a, b) => (order(a) < order(b) ? -1 : 1)))
        app.on(verb.toUpperCase(), path, handle)
      app.all('*', (context) => envelope(context, 404, '没有这个功能，请更新应用后重试。', null))
      app.onError((error, context) => {
        if (error instanceof Refusal) return envelope(context, error.status, error.message, null)
        if (error instanceof ZodError) return envelope(context, 400, sentenceOf(error), null)
        // A phone that hangs up while it sends is no fault of the server.
        if ('code' in error && error.code === 'ECONNRESET')
          return envelope(context, 400, '内容没有传完，请重试。', null)
        console.error('[server] request failed', context.req.method, context.req.path, error)
        return envelope(context, 500, '服务器出了点问题，请稍后重试。', null)
      })
      return app
    },
  }
}

const originFor = ({req}: Context) => originOf(req.url, req.header('x-forwarded-proto'))

function envelope(context: Context, status: number, message: string, data: unknown) {
  const text = writeJson({code: status === 200 ? 0 : status, message, data}, originFor(context))
  const headers = {
    'content-type': 'application/json; charset=utf-8',
    'content-length': String(Buffer.byteLength(text)),
  }
  if (status !== 200 || context.req.method !== 'GET') return context.body(text, status as 200, headers)
  // Phones and browsers keep the last answer to each question. While it is still the same, it doesn't travel again.
  const digest = createHash('sha1').update(text).digest('base64url')
  const kept = {etag: `W/"${digest}"`, 'cache-control': 'private, no-cache'}
  return context.req.header('if-none-match')?.includes(digest)
    ? context.body(null, 304, kept)
    : context.body(text, 200, {...headers, ...kept})
}

const limitOf = (kilobytes: number) =>
  bodyLimit({
    maxSize: kilobytes * 1024,
    async onError({req}) {
      // A phone that is still sending would miss the answer.
      if (!req.raw.body?.locked) await req.raw.body?.pipeTo(new WritableStream())
      refuse(413, '提交的内容太大了，请减少一些再试。')
    },
  })
/** Whatever somebody publishes travels to everybody else. Files have their own way in, which holds none in memory. */
const withinLimit = limitOf(64)
/** Old land and old conversations come in together, and the assistant is told what was said before. */
const withinLargeLimit = limitOf(2048)
const IS_LARGE = /\/import$|^\/api\/assist\//

export async function bodyOf(context: Context): Promise<unknown> {
  await (IS_LARGE.test(context.req.path) ? withinLargeLimit : withinLimit)(context, async () => {})
  const text = await context.req.text()
  if (!text) return {}
  try {
    return readJson(text)
  } catch (error) {
    if (error instanceof Refusal) throw error
    refuse(400, '提交的内容无法识别，请重试。')
  }
}

/** The first rule that was broken, when its message is written for users. */
function sentenceOf(error: ZodError) {
  const written = error.issues.find(({message}) => /\p{Script=Han}/u.test(message))
  return written?.message ?? '提交的内容不完整或有误，请检查后重试。'
}
