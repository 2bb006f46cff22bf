import path from 'node:path'
import {serveStatic} from '@hono/node-server/serve-static'

type Options = Omit<NonNullable<Parameters<typeof serveStatic>[0]>, 'root'> & {
  /** The address at which the folder begins. */
  under?: string
}

/** Serves a folder, wherever the process was started. A relative one lies beside the server's own files. */
export const staticFiles = (folder: string, {under = '', ...options}: Options = {}) =>
  serveStatic({
    rewriteRequestPath: (address) => address.slice(under.length),
    ...options,
    root: path.relative(process.cwd(), path.resolve(__dirname, folder)) || '.',
  })
