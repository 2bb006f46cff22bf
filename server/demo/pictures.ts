import {Hono} from 'hono'
import {staticFiles} from '../static-files'

/** The drawn pictures of the demo data. */
export const demoPictures = () =>
  new Hono().use(
    staticFiles('demo/pictures', {rewriteRequestPath: (path) => path.replace(/^\/media\/demo/, '')}),
  )
