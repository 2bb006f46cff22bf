import {existsSync} from 'node:fs'
import path from 'node:path'
import {Hono} from 'hono'
import {staticFiles} from './static-files'

/** The built browser app. Every address that is no file is one of its screens. */
export function webApp() {
  const app = new Hono()
  // While developing, the bundler serves the app itself.
  if (!existsSync(path.join(__dirname, '../dist'))) return app
  app.use(
    staticFiles('../dist', {
      precompressed: true,
      onFound: (file, context) =>
        // File names carry a digest of their content; only the page itself changes in place.
        context.header(
          'Cache-Control',
          file.includes('index.html') ? 'no-cache' : 'public, max-age=31536000, immutable',
        ),
    }),
  )
  app.get('*', staticFiles('../dist', {path: 'index.html', precompressed: true}))
  return app
}
