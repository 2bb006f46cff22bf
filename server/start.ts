import {once} from 'node:events'
import type {Server as HttpServer} from 'node:http'
import type {AddressInfo} from 'node:net'
import {createAdaptorServer} from '@hono/node-server'
import {Hono} from 'hono'
import {cors} from 'hono/cors'
import {abilityRoutes} from './abilities'
import {abilityCommentRoutes} from './ability-comments'
import {accountRoutes} from './account-routes'
import {activityRoutes} from './activities'
import {assistantRoutes} from './assistant'
import {bubbleStyleRoutes} from './bubble-styles'
import {bookingRoutes} from './bookings'
import {checkinRoutes} from './checkin-routes'
import {contractRoutes} from './contracts'
import {conversationRoutes} from './conversation-routes'
import {seedDemo} from './demo/seed'
import {demoPictures} from './demo/pictures'
import {favoriteRoutes} from './favorites'
import {followRoutes} from './follows'
import {giftIcons, giftRoutes} from './gifts'
import {hometownRoutes} from './hometown'
import {korviBeanRoutes} from './korvi-beans'
import {liveRoutes} from './live'
import {liveTaskRoutes} from './live-tasks'
import {locationRoutes} from './locations'
import {machineryRoutes} from './machinery'
import {mediaRoutes, uploadedFiles} from './media'
import {notificationRoutes} from './notification-routes'
import {paymentRoutes} from './payments'
import {profileRoutes} from './profiles'
import {refundRoutes} from './refunds'
import {createServer, type Settings} from './server'
import {taskRoutes} from './tasks'
import {teamRoutes} from './teams'
import {walletRoutes} from './wallet'
import {webApp} from './web-app'

const families = [
  accountRoutes,
  mediaRoutes,
  taskRoutes,
  checkinRoutes,
  korviBeanRoutes,
  paymentRoutes,
  contractRoutes,
  walletRoutes,
  conversationRoutes,
  bubbleStyleRoutes,
  profileRoutes,
  notificationRoutes,
  locationRoutes,
  followRoutes,
  favoriteRoutes,
  activityRoutes,
  hometownRoutes,
  abilityRoutes,
  abilityCommentRoutes,
  bookingRoutes,
  refundRoutes,
  assistantRoutes,
  liveRoutes,
  liveTaskRoutes,
  giftRoutes,
  machineryRoutes,
  teamRoutes,
]

export async function startServer(settings: Settings) {
  const server = createServer(settings)
  for (const addRoutes of families) addRoutes(server)
  seedDemo(server)

  const app = new Hono()
  app.use(cors({origin: '*'}))
  app.route('/api', server.on.mount())
  app.route('/media/demo', demoPictures())
  app.route('/media/gifts', giftIcons())
  app.route('/media/uploads', uploadedFiles(settings))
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
