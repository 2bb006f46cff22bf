import {toApiError} from './error'

/** Errors of libraries are English or data; our own begin in Chinese or end as a Chinese sentence. */
const isSentence = (message: string) => /^[\u4e00-\u9fff]|[。！？]$/.test(message)

/** What a person can be told about a failure. */
export function failureText(error: unknown, fallback = '请稍后重试。') {
  const failure = toApiError(error)
  const isAnswered = failure === error || failure.kind !== 'unknown' || failure.status !== undefined
  if (isAnswered) return failure.message || fallback
  return error instanceof Error && isSentence(error.message) ? error.message : fallback
}
