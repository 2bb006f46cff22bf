/*
 * Turns settings into a running server and returns the means to stop it. The route families add
 * their handlers to one server object, and a Hono app places that API beside the media folders,
 * the smaller pages and the web app. A Node HTTP server passes requests to Hono and upgrades to
 * the sockets. Routes and demo data are in place before the port opens.
 */
import {once} from 'node:events'
import type {Server as HttpServer} from 'node:http'
import type {AddressInfo} from 'node:net'
import {createAdaptorServer} from '@hono/node-server'
import {Hono} from 'hono'
import {compress} from 'hono/compress'
import {cors} from 'hono/cors'
import {KEYS_KEPT_HEADER} from '@/api/schema/submission-key'
import {DAY_MS} from '@/api/schema/values/times'
import {abilityCommentRoutes} from '@/server/abilities/ability-comment-routes'
import {abilityRoutes} from '@/server/abilities/ability-routes'
import {accountRoutes} from '@/server/accounts/account-routes'
import {activityRoutes} from '@/server/activities/activity-routes'
import {assistantRoutes} from '@/server/assistant/assistant-routes'
import {bookingRoutes} from '@/server/bookings/booking-routes'
import {bubbleStyleRoutes} from '@/server/conversations/bubble-styles'
import {callRoutes} from '@/server/calls/call-routes'
import {conversationRoutes} from '@/server/conversations/conversation-routes'
import {seedDemo} from '@/server/demo/seed'
import {deviceRoutes} from '@/server/devices/device-routes'
import {hometownRoutes} from '@/server/hometown/hometown-routes'
import {checkinRoutes} from '@/server/jobs/checkin-routes'
import {contractRoutes} from '@/server/jobs/contract-routes'
import {taskRoutes} from '@/server/jobs/task-routes'
import {landRoutes} from '@/server/land/land-routes'
import {giftRoutes} from '@/server/live/gifts'
import {liveRoutes} from '@/server/live/live-routes'
import {liveTaskRoutes} from '@/server/live/live-task-routes'
import {machineryRoutes} from '@/server/machinery/machinery'
import {mediaRoutes, uploadedFiles} from '@/server/media/media-routes'
import {musicFiles, musicRoutes} from '@/server/media/music-routes'
import {answerForNeighbours} from '@/server/neighbours/neighbour-answers'
import {notificationRoutes} from '@/server/notifications/notification-routes'
import {locationRoutes} from '@/server/places/location-routes'
import {mapFeatureRoutes} from '@/server/places/map-features'
import {markerPage} from '@/server/places/marker-page'
import {weather} from '@/server/places/weather'
import {favoriteRoutes} from '@/server/profiles/favorites'
import {followRoutes} from '@/server/profiles/follow-routes'
import {profileRoutes} from '@/server/profiles/profile-routes'
import {qrCode} from '@/server/profiles/qr-code'
import {publishingRoutes} from '@/server/publishing/publishing-routes'
import {refundRoutes} from '@/server/refunds/refund-routes'
import {teamRoutes} from '@/server/teams/team-routes'
import {teamToolRoutes} from '@/server/teams/team-tool-routes'
import {korviBeanRoutes} from '@/server/wallet/korvi-beans'
import {paymentRoutes} from '@/server/wallet/payment-routes'
import {walletRoutes} from '@/server/wallet/wallet-routes'
import {createServer} from './server'
import type {Settings} from './foundation'
import {staticFiles} from './static-files'
import {webApp} from './web-app'

/**
 * startServer calls each entry with the same server object; an imported family has no effect until
 * it stands in this list.
 */
const families = [
  abilityRoutes,
  abilityCommentRoutes,
  accountRoutes,
  activityRoutes,
  assistantRoutes,
  bookingRoutes,
  bubbleStyleRoutes,
  callRoutes,
  checkinRoutes,
  contractRoutes,
  conversationRoutes,
  deviceRoutes,
  favoriteRoutes,
  followRoutes,
  giftRoutes,
  hometownRoutes,
  korviBeanRoutes,
  landRoutes,
  liveRoutes,
  liveTaskRoutes,
  locationRoutes,
  mapFeatureRoutes,
  machineryRoutes,
  mediaRoutes,
  musicRoutes,
  notificationRoutes,
  paymentRoutes,
  profileRoutes,
  publishingRoutes,
  refundRoutes,
  taskRoutes,
  teamRoutes,
  teamToolRoutes,
  walletRoutes,
]

/** Longer than browsers, phones and proxies keep an idle connection: closed by us, it may take the next request with it. */
const IDLE_CONNECTION_MS = 6 * 60 * 1000

export async function startServer(settings: Settings) {
  const server = createServer(settings)
  for (const addRoutes of families) addRoutes(server)
  answerForNeighbours(server)
  // Awaited before listening, so no request meets half-written demo data, and a failure rejects
  // startServer while the port is still closed.
  await seedDemo(server)

  const app = new Hono()
  // Pictures may show anywhere. What somebody can do here is for this app alone, wherever it is served.
  app.use('/media/*', cors())
  // Without an app address the list of origins is empty, and browsers let no page of another
  // origin read the answers. Scripts of another origin see the Date header only because it is
  // exposed.
  app.use(
    '/api/*',
    cors({origin: settings.appAddress ?? [], exposeHeaders: ['Date', KEYS_KEPT_HEADER]}),
    compress(),
    async (context, next) => {
      await next()
      context.header(KEYS_KEPT_HEADER, 'yes')
    },
  )
  app.route('/api', server.on.mount())
  // Hono tries handlers in the order they were added, so these folders must come before the
  // catch-all below. `under` is cut off first: /media/demo/a.jpg is looked up as a.jpg in
  // demo/pictures.
  app.use('/media/demo/*', staticFiles('demo/pictures', {under: '/media/demo'}))
  app.use('/media/films/*', staticFiles('demo/films', {under: '/media/films'}))
  app.use('/media/gifts/*', staticFiles('demo/gifts', {under: '/media/gifts'}))
  app.use('/media/music/*', musicFiles())
  app.use('/media/uploads/*', uploadedFiles(settings))
  // What is not a file here is no screen of the app either.
  app.all('/media/*', (context) => context.notFound())
  app.route('/marker', markerPage())
  app.route('/v1', weather())
  app.route('/v1', qrCode())
  // Begins at the root, so it comes last and leaves the narrower paths the first chance to answer.
  app.route('/', webApp())

  const http = createAdaptorServer({fetch: app.fetch}) as HttpServer
  http.keepAliveTimeout = IDLE_CONNECTION_MS
  // A film on a weak signal takes longer than the five minutes that Node allows.
  http.requestTimeout = DAY_MS
  http.on('upgrade', server.sockets.upgrade)
  http.listen(settings.port, settings.host)
  // Rejects if an error event comes first, as with a port already in use, so the caller learns of
  // it.
  await once(http, 'listening')
  // Port 0 lets the system choose a free port, and only now is the real number known.
  const {port} = http.address() as AddressInfo
  return {
    ...server,
    origin: `http://${settings.host === '0.0.0.0' ? 'localhost' : settings.host}:${port}`,
    // closeAllConnections leaves upgraded sockets alone, so these end first, or http.close would
    // wait for them. Records close last, when nothing served here can still need them.
    async close() {
      server.schedule.close()
      await server.sockets.close()
      http.closeAllConnections()
      await new Promise((resolve) => http.close(resolve))
      server.records.close()
    },
  }
}
