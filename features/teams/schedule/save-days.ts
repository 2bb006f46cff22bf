/** More at once would wait for each other on a weak line until they run out of time. */
const AT_ONCE = 4

/**
 * Saves the days of a plan, and answers those that are still missing with what went wrong. After a failure nothing
 * more is begun.
 */
export async function saveDays(days: string[], save: (day: string) => Promise<unknown>) {
  const missing = new Set(days)
  const waiting = [...days]
  let error: unknown
  async function work() {
    for (let day = waiting.shift(); day; day = waiting.shift())
      try {
        await save(day)
        missing.delete(day)
      } catch (reason) {
        error ??= reason
        waiting.length = 0
      }
  }
  await Promise.all(Array.from({length: AT_ONCE}, work))
  return {missing: [...missing], error}
}
