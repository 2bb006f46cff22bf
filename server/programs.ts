import {spawn, type SpawnOptions} from 'node:child_process'

type Wish = {
  /** Who waits for it. */
  userId: string
  /** A whole line for the shell, or a program with what it gets. */
  command: string | [program: string, ...rest: string[]]
  longestMs: number
  /** Tells when nobody waits for the result any more. */
  signal: AbortSignal
}

/** What a program prints. When it is over, it ends together with everything that it has started. */
function printedBy({command, longestMs, signal}: Wish): Promise<string> {
  const options: SpawnOptions = {detached: true, stdio: ['ignore', 'pipe', 'pipe']}
  const [program, ...rest] = typeof command === 'string' ? [command] : command
  return new Promise((resolve, reject) => {
    const running = spawn(program, rest, {...options, shell: typeof command === 'string'})
    let printed = ''
    let complaints = ''
    running.stdout?.setEncoding('utf8').on('data', (text: string) => (printed += text))
    running.stderr?.setEncoding('utf8').on('data', (text: string) => (complaints += text))

    let isOver = false
    function end() {
      isOver = true
      try {
        if (running.pid) process.kill(-running.pid, 'SIGKILL')
      } catch {
        // It was faster.
      }
    }
    // A signal with a time limit may be collected as garbage, and then never comes.
    const limit = setTimeout(end, longestMs)
    signal.addEventListener('abort', end)
    process.once('exit', end)
    running.once('error', reject)
    running.once('close', (code) => {
      clearTimeout(limit)
      signal.removeEventListener('abort', end)
      process.off('exit', end)
      if (code === 0) resolve(printed)
      else reject(new Error(isOver ? 'Ended before its result' : complaints.slice(-2000)))
    })
  })
}

/**
 * Runs programs that take much memory, one after the other. Who has waited longest for a turn of their own comes first,
 * however much somebody else has asked for, and whoever has gone before their turn holds nobody up.
 */
export function createTurns() {
  const waiting: {userId: string; begin: () => Promise<unknown>}[] = []
  /** Who had the last turns, the latest one at the end. */
  let served: string[] = []
  let isRunning = false

  async function runAll() {
    if (isRunning) return
    isRunning = true
    for (;;) {
      const [next] = waiting.toSorted((a, b) => served.indexOf(a.userId) - served.indexOf(b.userId))
      if (!next) break
      waiting.splice(waiting.indexOf(next), 1)
      served = [...served.filter((userId) => userId !== next.userId), next.userId]
      await next.begin()
    }
    served = []
    isRunning = false
  }

  return (wish: Wish) =>
    new Promise<string>((resolve, reject) => {
      const begin = async () => {
        wish.signal.throwIfAborted()
        resolve(await printedBy(wish))
      }
      waiting.push({userId: wish.userId, begin: () => begin().catch(reject)})
      void runAll()
    })
}
