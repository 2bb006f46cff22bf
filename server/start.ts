import {once} from 'node:events'
import type {Server as HttpServer} from 'node:http'
import type {AddressInfo} from 'node:net'
import {createAdaptorServer} from '@hono/node-server'
import {Hono} from 'hono'
import {cors} from 'hono/cors'
import {accountRoutes} from './account-routes'
import {checkinRoutes} from './checkin-routes'
import {seedDemo} from './demo/seed'
import {demoPictures} from './demo/pictures'
import {createServer, type Settings} from './server'
import {taskRoutes} from './tasks'
import {webApp} from './web-app'

const families = [accountRoutes, taskRoutes, checkinRoutes]

export async function startServer(settings: Settings) {
  const server = createServer(settings)
  for (const addRoutes of families) addRoutes(server)
  seedDemo(server)

  const app = new Hono()
  app.use(cors({origin: '*'}))
  app.route('/api', server.on.mount())
  app.route('/media/demo', demoPictures())
  app.route('/', webApp())

  const http = createAdaptorServer({fetch: app.fetch}) as HttpServer
  http.on('upgrade', server.sockets.upgrade)
  http.listen(settings.port, settings.host)
  await once(http, 'listening')
  const {port} = http.address() as AddressInfo
  return {
    ...server,
    origin: `http://${settings.host === '0.0.0.0' ? 'localhost' : settings.host}:${port}`,
    async close() {
      server.reviews.close()
      server.sockets.close()
      http.closeAllConnections()
      await new Promise((resolve) => http.close(resolve))
      server.records.close()
    },
  }
}
