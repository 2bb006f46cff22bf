/** Waits for what comes a moment later, and answers it. */
export async function until<T>(find: () => T | undefined | Promise<T | undefined>, patienceMs = 3000) {
  for (let waited = 0; waited < patienceMs; waited += 10) {
    const found = await find()
    if (found) return found
    await new Promise((resolve) => setTimeout(resolve, 10))
  }
  throw new Error('It never came')
}
