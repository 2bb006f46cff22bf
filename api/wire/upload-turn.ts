/** Further ones wait: on a weak line that many uploads share, none of them would arrive. */
export const MOST_UPLOADS = 2

let running = 0
let waiting: (() => void)[] = []

/** Runs an upload once fewer than two others run in the whole app. One that is stopped meanwhile runs into its signal. */
export async function inUploadTurn<Answer>(upload: () => Promise<Answer>, signal?: AbortSignal) {
  while (running >= MOST_UPLOADS && !signal?.aborted)
    await new Promise<void>((resolve) => {
      waiting.push(resolve)
      signal?.addEventListener('abort', () => resolve(), {once: true})
    })
  running++
  try {
    return await upload()
  } finally {
    running--
    const woken = waiting
    waiting = []
    for (const look of woken) look()
  }
}
