/** On a busy machine a moment is long. */
const PATIENCE_MS = 30_000

/** Waits for what comes a moment later, and answers it. */
export async function until<T>(find: () => T | undefined | Promise<T | undefined>) {
  for (let waited = 0; waited < PATIENCE_MS; waited += 10) {
    const found = await find()
    if (found) return found
    await new Promise((resolve) => setTimeout(resolve, 10))
  }
  throw new Error('It never came')
}
