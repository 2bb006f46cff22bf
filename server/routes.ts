import {type Context, Hono} from 'hono'
import {ZodError, z} from 'zod'
import type {Records} from './records'
import {Refusal, refuse} from './refusal'
import {DAY_MS} from './shanghai-time'
import {readJson, writeJson} from './stored-files'

/** What a family's handler gets of a request. */
export type Request<User> = {
  user: User
  params: Record<string, string>
  query: Record<string, string>
  body: unknown
}
type Handler<User> = (request: Request<User>) => unknown
type Verb = 'get' | 'post' | 'put' | 'patch' | 'delete'
type Route = {verb: Verb; path: string; handle: (context: Context) => Promise<Response>}

/** Who asks, by the bearer token. Refuses when it names nobody. */
type Identify<User> = (token: string | undefined) => User

/**
 * Collects the families' routes. A handler works synchronously in one transaction, answers plain data and
 * refuses by throwing; the envelope, the signed-in user and repeated submissions are settled here.
 */
export function createRoutes<User extends {id: string}>(records: Records, identify: Identify<User>) {
  const routes: Route[] = []
  const answers = records.collection('answers', z.object({id: z.string(), data: z.unknown(), at: z.number()}))

  // No phone tries again after a day.
  records.transaction(() => {
    for (const {id, at} of answers.all()) if (at < Date.now() - DAY_MS) answers.delete(id)
  })

  /** A weak signal makes phones submit twice: the second time gets the first one's answer. */
  function once(key: string | undefined, work: () => unknown) {
    return records.transaction(() => {
      const before = key === undefined ? undefined : answers.get(key)
      if (before) return before.data
      const data = work()
      if (key !== undefined) answers.put({id: key, data: data ?? null, at: Date.now()})
      return data
    })
  }

  const add =
    (verb: Verb) =>
    (path: string, handler: Handler<User>): void => {
      raw(verb, path, async (context) => {
        const body = await bodyOf(context)
        // Read last: while the body arrived, another request may have changed the account.
        const user = userOf(context)
        const key = submissionKey(context, body)
        const request = {
          user,
          params: context.req.param() as Record<string, string>,
          query: context.req.query(),
          body,
        }
        return once(key && `${user.id} ${verb} ${context.req.path} ${key}`, () => handler(request))
      })
    }

  /** For what needs the request itself: open routes and uploads. Answers data, or a whole response. */
  function raw(verb: Verb, path: string, handler: (context: Context) => unknown) {
    routes.push({
      verb,
      path,
      handle: async (context) => {
        const answer = await handler(context)
        return answer instanceof Response ? answer : envelope(context, 200, 'ok', answer ?? null)
      },
    })
  }

  const userOf = (context: Context) => identify(context.req.header('authorization')?.replace(/^Bearer /, ''))

  return {
    get: add('get'),
    post: add('post'),
    put: add('put'),
    patch: add('patch'),
    delete: add('delete'),
    raw,
    userOf,
    /** The routes as one app; fixed words in a path are matched before ids. */
    mount() {
      const app = new Hono()
      const order = (path: string) => path.replace(/:/g, '\uffff')
      for (const {verb, path, handle} of [...routes].sort((a, b) => (order(a.path) < order(b.path) ? -1 : 1)))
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

function envelope(context: Context, status: number, message: string, data: unknown) {
  const {origin} = new URL(context.req.url)
  const text = writeJson({code: status === 200 ? 0 : status, message, data}, origin)
  return context.body(text, status as 200, {'content-type': 'application/json; charset=utf-8'})
}

export async function bodyOf(context: Context): Promise<unknown> {
  const text = await context.req.text()
  if (!text) return {}
  const {origin} = new URL(context.req.url)
  try {
    return readJson(text, origin)
  } catch {
    refuse(400, '提交的内容无法识别，请重试。')
  }
}

function submissionKey(context: Context, body: unknown): string | undefined {
  const fields = (typeof body === 'object' && body !== null ? body : {}) as Record<string, unknown>
  const key =
    context.req.header('idempotency-key') ?? fields.requestKey ?? fields.clientMessageId ?? fields.mutationId
  return typeof key === 'string' && key ? key : undefined
}

/** The first rule that was broken, when its message is written for users. */
function sentenceOf(error: ZodError) {
  const written = error.issues.find(({message}) => /\p{Script=Han}/u.test(message))
  return written?.message ?? '提交的内容不完整或有误，请检查后重试。'
}
