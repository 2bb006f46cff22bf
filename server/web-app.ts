import {existsSync} from 'node:fs'
import path from 'node:path'
import {type Context, Hono} from 'hono'
import {staticFiles} from './static-files'

/** What the bundler names carries a digest of its content; the page and the worker change in place. */
function keptFor(file: string) {
  if (/[\\/](_expo|assets)[\\/]/.test(file)) return 'public, max-age=31536000, immutable'
  return file.endsWith('.png') ? 'public, max-age=86400' : 'no-cache'
}

/** The built browser app. Every address that is no file is one of its screens. */
export function webApp(latest = '../dist', former = '../dist-former') {
  const app = new Hono()
  const isBuilt = (folder: string) => existsSync(path.resolve(__dirname, folder))
  // While developing, the bundler serves the app itself.
  if (!isBuilt(latest)) return app
  const options = {
    precompressed: true,
    onFound: (file: string, context: Context) => context.header('Cache-Control', keptFor(file)),
  }
  app.use(staticFiles(latest, options))
  // A page may stay open while the app is built anew, and asks for more of its own code later.
  if (isBuilt(former)) app.use('/_expo/*', staticFiles(former, options))
  app.get('/_expo/*', (context) => context.notFound())
  app.get('*', staticFiles(latest, {...options, path: 'index.html'}))
  return app
}
