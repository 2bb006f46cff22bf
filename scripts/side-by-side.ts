import {spawn} from 'node:child_process'

/** Runs npm scripts at the same time. Only what went wrong is worth reading, so the others say no more than that. */
const running = new Set<number>()

function run(script: string) {
  const began = Date.now()
  const printed: Buffer[] = []
  // A group of its own, so that what it starts can be ended with it.
  const started = spawn('npm', ['run', script], {
    detached: true,
    stdio: ['ignore', 'pipe', 'pipe'],
  })
  const {pid} = started
  if (pid) running.add(pid)
  for (const stream of [started.stdout, started.stderr]) stream.on('data', (data) => printed.push(data))
  return new Promise<boolean>((resolve) => {
    started.once('error', (error) => printed.push(Buffer.from(String(error))))
    started.once('exit', () => pid && running.delete(pid))
    started.once('close', (code) => {
      const seconds = Math.round((Date.now() - began) / 1000)
      if (code !== 0) process.stdout.write(Buffer.concat([Buffer.from('\n'), ...printed]))
      console.log(`${code === 0 ? '✓' : '✘'} ${script} (${seconds} s)`)
      resolve(code === 0)
    })
  })
}

for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const)
  process.once(signal, () => {
    for (const pid of running) process.kill(-pid, signal)
    process.exit(1)
  })

void Promise.all(process.argv.slice(2).map(run)).then((passed) => {
  process.exitCode = passed.every(Boolean) ? 0 : 1
})
