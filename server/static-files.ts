import path from 'node:path'
import {serveStatic} from '@hono/node-server/serve-static'
import {SMALL_COPY} from '@/api/schema/media'
import {smallerOf} from './media/small-copy'

type Options = Omit<NonNullable<Parameters<typeof serveStatic>[0]>, 'root'> & {
  /** The address at which the folder begins. */
  under?: string
}

/** Serves a folder, wherever the process was started. A relative one lies beside the server's own files. */
export function staticFiles(folder: string, {under = '', ...options}: Options = {}) {
  const root = path.resolve(__dirname, folder)
  return serveStatic({
    rewriteRequestPath: (address, context) => {
      const file = path.join(root, address.slice(under.length))
      const isSmall = context.req.query(SMALL_COPY) !== undefined
      return `/${path.relative(root, isSmall ? smallerOf(file) : file)}`
    },
    onFound: (_, context) => context.header('Cache-Control', 'public, max-age=86400'),
    ...options,
    root: path.relative(process.cwd(), root) || '.',
  })
}
