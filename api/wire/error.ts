import {isAxiosError} from 'axios'

export type ApiErrorKind = 'network' | 'authentication' | 'server' | 'unknown' | 'validation'

/** The one error of every server call. Its message is a finished sentence that screens show unchanged. */
export class ApiError extends Error {
  readonly name = 'ApiError'

  constructor(
    message: string,
    readonly kind: ApiErrorKind,
    readonly status?: number,
    readonly cause?: unknown,
  ) {
    super(message)
  }
}

export const SIGN_IN_EXPIRED = '登录状态已失效，请重新登录。'

/** Ends the calls of somebody who has signed out since. The next person is told nothing of them. */
export class AskerLeftError extends ApiError {
  constructor() {
    super(SIGN_IN_EXPIRED, 'authentication', 401)
  }
}

/** A change to which no clear answer came: it may be done. */
export class OpenEndError extends ApiError {
  constructor(
    {kind, status, cause}: ApiError,
    /** Whether the same change once more counts once. Only then may it go out again unasked. */
    readonly countsOnce: boolean,
  ) {
    const advice = countsOnce ? '再按一次也只算一次。' : '请先刷新看看，再决定要不要重试。'
    super(`信号可能不好，现在不能确认是否成功。${advice}`, kind, status, cause)
  }
}

const SERVER_UNAVAILABLE = '服务暂时不可用，请稍后重试。'
const NO_CONNECTION = '网络连接失败，请检查网络后重试。'

/** Names the build setting, which is how `toApiError` knows the failure of a build without a server. */
export const API_URL_SETTING = 'EXPO_PUBLIC_API_URL'

export const noConnection = (cause?: unknown) => new ApiError(NO_CONNECTION, 'network', undefined, cause)
export const serverUnavailable = (status: number, cause?: unknown) =>
  new ApiError(SERVER_UNAVAILABLE, 'server', status, cause)

export function toApiError(error: unknown): ApiError {
  if (error instanceof ApiError) return error
  if (error instanceof Error && error.message.includes(API_URL_SETTING))
    return new ApiError('服务地址未配置，请联系开发人员。', 'network', undefined, error)
  if (!isAxiosError(error)) return new ApiError('发生未知错误，请稍后重试。', 'unknown', undefined, error)
  if (!error.response) return noConnection(error)
  const {status, data} = error.response
  if (status >= 500) return serverUnavailable(status, error)
  const message = messageOf(data)
  return status === 401
    ? new ApiError(message || SIGN_IN_EXPIRED, 'authentication', status, error)
    : new ApiError(message || '请求未能完成，请稍后重试。', 'unknown', status, error)
}

export function messageOf(body: unknown) {
  const message = typeof body === 'object' && body !== null && 'message' in body ? body.message : undefined
  return typeof message === 'string' ? message : undefined
}

/**
 * No clear answer came. What was sent may have arrived all the same: nothing was decided about it. An envelope's code
 * is a decision, whatever its number.
 */
export function mayHaveArrived(error: unknown) {
  const {kind, status, cause} = toApiError(error)
  const isPutOff = isAxiosError(cause) && (status === 408 || status === 429)
  return status === undefined || kind === 'server' || isPutOff
}

/** The same call can go out again at once: it may well succeed, and counts once whatever became of this one. */
export const isWorthRepeating = (error: unknown) =>
  error instanceof OpenEndError ? error.countsOnce : mayPass(error)

/** The same call may well succeed a little later. What the app could not read it would not read then either. */
export function mayPass(error: unknown) {
  const {kind, status} = toApiError(error)
  return kind === 'network' || (status !== undefined && mayHaveArrived(error))
}
