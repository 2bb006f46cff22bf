import {OpenEndError} from './error'

/**
 * Reads the record when no answer came to its change. What had moved on there counts as the answer; otherwise the
 * change fails as before. Around `sendOnce` a `discardHeld` must follow.
 */
export async function orFound<Answer>(
  change: Promise<Answer>,
  read: () => Promise<Answer>,
  isDone: (record: Answer) => boolean,
): Promise<Answer> {
  try {
    return await change
  } catch (error) {
    const found = error instanceof OpenEndError ? await read().catch(() => undefined) : undefined
    if (found === undefined || !isDone(found)) throw error
    return found
  }
}
