import {readSettings} from '../server/settings'
import {buildWeb} from './build-web'

async function start() {
  // Nobody should wait for the build to hear of a mistyped setting.
  readSettings(process.env)
  await buildWeb()
  await import('../server/main')
}

start().catch((error: Error) => {
  console.error(error.message)
  process.exit(1)
})
