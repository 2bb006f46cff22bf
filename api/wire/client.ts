import {type AxiosRequestConfig, create, isAxiosError, isCancel} from 'axios'
import {KEY_HEADER, keyAmong, KEYS_KEPT_HEADER} from '@/api/schema/submission-key'
import {newId} from '@/api/schema/values/new-id'
import {readSecure, writeSecure} from '@/platform/storage/secure-store'
import {environment, requireApiUrl} from './environment'
import {
  ApiError,
  AskerLeftError,
  isWorthRepeating,
  mayHaveArrived,
  mayPass,
  messageOf,
  noConnection,
  OpenEndError,
  serverUnavailable,
  toApiError,
} from './error'
import {masked, maskedUrl} from './masked'
import {onceFor} from './once-for'
import {learnServerTime} from './server-clock'
import {authStore, currentSignIn, getAccessToken, getRefreshToken} from './tokens'

const TIMEOUT_MS = 15000

const PATHS_WITHOUT_RENEWAL = new Set([
  '/auth/password-login',
  '/auth/register',
  '/auth/wechat-login',
  '/auth/sms-code',
  '/auth/sms-login',
  '/auth/refresh',
])
/** Callers of these have an answer of their own to a failure, so it is only worth a warning. */
const QUIET_PATHS = new Set(['/audio/transcriptions', '/realtime/ticket'])

export type CallOptions = Pick<
  AxiosRequestConfig,
  'params' | 'headers' | 'timeout' | 'signal' | 'onUploadProgress' | 'baseURL' | 'responseType'
> & {
  /** Refuse an answer that is no envelope: it comes from something between us and the server. */
  enveloped?: boolean
  /** Nothing changes by it, or whoever calls tries again by itself: a lost answer is a plain failure. */
  isHarmless?: boolean
  /** Counts once beside any server: it carries a key that all of them know, or sets what a second time leaves so. */
  countsOnce?: boolean
}

const http = create({timeout: TIMEOUT_MS})
// Any error may end up in a log, and what was sent holds tokens, passwords and codes.
http.interceptors.response.use(undefined, (error: unknown) => {
  if (isAxiosError(error)) {
    const response = error.response && {status: error.response.status, data: error.response.data}
    Object.assign(error, {config: undefined, request: undefined, response})
  }
  throw error
})

/** The address whose server has shown that it keeps the keys of all changes. A start without a signal knows it, too. */
let keeper: string | undefined
const KEEPER = 'server.keepsKeys'
const knownKeeper = async () => (keeper ??= (await readSecure(KEEPER).catch(() => null)) ?? '')

async function learnKeeper(address: string) {
  if ((await knownKeeper()) === address) return
  keeper = address
  await writeSecure(KEEPER, address)
}

type Call = {method: string; url: string; data?: unknown; options: CallOptions; signIn: number}

type Verb = <T = unknown>(url: string, data?: unknown, options?: CallOptions) => Promise<T>

/**
 * The server as verbs. Each answers the envelope's data and fails with an `ApiError`. A change whose answer gets lost is
 * sent once more with the same key, where it counts once. After that it fails with an `OpenEndError`.
 */
export const api = {
  get baseUrl() {
    return environment.apiUrl
  },
  /** Whether the same key once more counts once, whatever was sent with it. */
  get keepsKeys() {
    return keeper === environment.apiUrl
  },
  get: <T = unknown>(url: string, options?: CallOptions) => start<T>('GET', url, undefined, options),
  /** What creates something is pressed for again, too: `sendOnce` keeps its key until then. */
  post: ((url, data, options) => change('POST', url, data, options)) as Verb,
  /** A POST that changes nothing. */
  ask: ((url, data, options) => change('POST', url, data, {...options, isHarmless: true})) as Verb,
  put: ((url, data, options) => change('PUT', url, data, options)) as Verb,
  patch: ((url, data, options) => change('PATCH', url, data, options)) as Verb,
  delete: <T = unknown>(url: string, {data, ...options}: CallOptions & {data?: unknown} = {}) =>
    change<T>('DELETE', url, data, options),
}

async function change<T>(method: string, url: string, data: unknown, options: CallOptions = {}): Promise<T> {
  const {headers, isHarmless} = options
  // What is harmless has a key only where a second try needs the first one's answer.
  if (isHarmless && !headers?.[KEY_HEADER]) return start(method, url, data, options)
  const keyed = {...options, headers: {...onceFor(keyAmong(data) ?? newId(method)).headers, ...headers}}
  const signIn = currentSignIn()
  try {
    return await start<T>(method, url, data, keyed, signIn)
  } catch (error) {
    if (!isWorthRepeating(error)) throw error
  }
  return start(method, url, data, keyed, signIn)
}

async function start<T>(
  method: string,
  url: string,
  data: unknown,
  options: CallOptions = {},
  /** A repetition belongs to whoever pressed, not to who has signed in since. */
  signIn = currentSignIn(),
): Promise<T> {
  try {
    return (await attemptSignedIn({method, url, data, options, signIn})) as T
  } catch (error) {
    const isOpen = method !== 'GET' && !options.isHarmless && error instanceof ApiError && mayPass(error)
    if (!isOpen) throw error
    const address = options.baseURL ?? environment.apiUrl
    throw new OpenEndError(error, options.countsOnce || (await knownKeeper()) === address)
  }
}

async function attemptSignedIn(call: Call) {
  try {
    return await attempt(call)
  } catch (error) {
    if (!(error instanceof ApiError) || !canRefreshAuthentication(call, error)) throw error
    await refreshAccessToken(call.signIn, error)
  }
  return attempt(call)
}

async function attempt(call: Call) {
  try {
    return await send(call)
  } catch (error) {
    if (isCancel(error)) throw error
    logFailure(call, error)
    requireSameUser(call)
    const failure = toApiError(error)
    const answer = isAxiosError(error) && !mayHaveArrived(failure) ? error.response : undefined
    throw call.options.enveloped && answer && !isServersWord(answer) ? noConnection(error) : failure
  }
}

/** Whoever asked may have left: a call must not go out in the next one's name, nor its outcome reach them. */
function requireSameUser({signIn, url}: Call) {
  if (signIn !== currentSignIn() && !PATHS_WITHOUT_RENEWAL.has(pathOf(url))) throw new AskerLeftError()
}

async function send(call: Call) {
  const {method, url, data} = call
  const {enveloped, isHarmless, countsOnce, headers, ...options} = call.options
  const baseURL = options.baseURL ?? requireApiUrl()
  const token = await getAccessToken()
  requireSameUser(call)
  const askedAt = Date.now()
  const answer = await http.request<unknown>({
    ...options,
    method,
    url,
    data,
    baseURL,
    headers: token ? {...headers, Authorization: `Bearer ${token}`} : headers,
  })
  learnServerTime(answer.headers.date, askedAt)
  requireSameUser(call)
  const body = answer.data
  if (!isEnvelope(body)) {
    if (enveloped) throw noConnection()
    return body
  }
  learnKeeper(answer.headers[KEYS_KEPT_HEADER.toLowerCase()] ? baseURL : '').catch((error: unknown) =>
    console.warn('[api] server not remembered', error),
  )
  if (body.code !== 0) throw new ApiError(body.message || '请求未能完成。', 'unknown', body.code)
  return body.data
}

/** A public network answers everything itself before one has signed in there, be it with a page or a refusal. */
const isServersWord = ({status, data}: {status: number; data: unknown}) =>
  status === 401 || isEnvelope(data) || (status >= 400 && !!messageOf(data))

type Envelope = {code: number; message?: string; data: unknown}
const isEnvelope = (body: unknown): body is Envelope =>
  typeof body === 'object' &&
  body !== null &&
  'data' in body &&
  'code' in body &&
  typeof body.code === 'number'

const pathOf = (url: string) => (url.startsWith('http') ? new URL(url).pathname : (url.split('?')[0] ?? ''))

/** Only a status of 401 asks for new tokens; an envelope's code of 401 is an ordinary refusal. */
const canRefreshAuthentication = ({url}: Call, {status, cause}: ApiError) =>
  status === 401 && isAxiosError(cause) && url !== '' && !PATHS_WITHOUT_RENEWAL.has(pathOf(url))

function logFailure({method, url}: Call, error: unknown) {
  if (!isAxiosError(error) || error.response?.status === 401) return
  const loud = error.response && !QUIET_PATHS.has(pathOf(url))
  console[loud ? 'error' : 'warn']('[api] request failed', {
    method,
    url: maskedUrl(url),
    status: error.response?.status,
    code: error.code,
    response: masked(error.response?.data),
  })
}

let expiredHandler: (() => Promise<void>) | undefined
/** What runs when the server refuses to renew the sign-in. */
export function setAuthExpiredHandler(handler: (() => Promise<void>) | undefined) {
  expiredHandler = handler
}

let refresh: {signIn: number; result: Promise<void>} | undefined

/** All calls of one sign-in that meet a 401 together wait for one renewal. */
async function refreshAccessToken(signIn: number, refused: ApiError) {
  if (signIn !== currentSignIn()) throw refused
  if (refresh?.signIn !== signIn) {
    const result = renew(signIn, refused).catch((error: unknown) => {
      throw toApiError(error)
    })
    const started = {signIn, result}
    refresh = started
    const finish = () => {
      if (refresh === started) refresh = undefined
    }
    result.then(finish, finish)
  }
  await refresh.result
}

async function renew(signIn: number, refused: ApiError) {
  const tokens = await requestTokens()
  if (signIn !== currentSignIn()) throw refused
  if (tokens) return authStore.renew(signIn, tokens.accessToken, tokens.refreshToken)
  await authStore.clear()
  await expiredHandler?.()
  throw refused
}

/** Answers nothing when the server refuses. Fails when it could not be asked: then the sign-in goes on. */
async function requestTokens() {
  const refreshToken = await getRefreshToken()
  if (!refreshToken) return undefined
  const answer = await http.request<unknown>({
    method: 'POST',
    url: '/auth/refresh',
    baseURL: requireApiUrl(),
    data: {refreshToken},
    validateStatus: () => true,
  })
  const {status, data: body} = answer
  const decided = isEnvelope(body) && body.code !== 0 ? body.code : status
  // A busy server signs nobody out. Codes above the HTTP statuses are its own words for a refusal.
  const isBusy = decided === 408 || decided === 429 || (decided >= 500 && decided < 600)
  if (isBusy) throw serverUnavailable(decided)
  if (!isServersWord(answer)) throw noConnection()
  if (status >= 400 || !isEnvelope(body)) return undefined
  const data = body.data as {accessToken?: unknown; refreshToken?: unknown} | null
  if (typeof data?.accessToken !== 'string' || !data.accessToken) return undefined
  return {
    accessToken: data.accessToken,
    refreshToken:
      typeof data.refreshToken === 'string' && data.refreshToken ? data.refreshToken : refreshToken,
  }
}
