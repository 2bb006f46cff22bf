/** A browser keeps so many connections to a server, and takes those for alive that died with the signal. */
const CONNECTIONS = 6
/** A line that is there answers sooner. */
const ANSWER_MS = 4000

/** Asks on all of them. Those without an answer are closed, so that the next call opens a new one. */
async function isServerThere() {
  const patience = new AbortController()
  const timer = setTimeout(() => patience.abort(), ANSWER_MS)
  const request = {method: 'HEAD', cache: 'no-store', signal: patience.signal} as const
  const answers = Array.from({length: CONNECTIONS}, () => fetch(location.href, request))
  const isThere = await Promise.any(answers).then(
    () => true,
    () => false,
  )
  clearTimeout(timer)
  return isThere
}

/**
 * Code that did not arrive is only asked for again by a new page. Without a connection that would be the browser's
 * own failure, with no way back to what is still there.
 */
export async function reloadPage() {
  // What still waits on a dead line would keep the way to the server taken.
  window.stop()
  if ((await isServerThere()) || (await isServerThere())) location.reload()
}
