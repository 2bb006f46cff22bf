/*
 * Connects the web routes of a live session with the live rules, and keeps comments and reports
 * itself. Bodies are parsed here, while the rules decide whether a session exists, still runs or
 * belongs to the user. A new comment is stored and then sent to the room's sockets; those who ask
 * later read it from the session's own collection.
 */
import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {type LiveComment, liveCommentSchema, liveRoomName, playbackChangeSchema} from '@/api/schema/live'
import {shanghaiTime} from '@/api/schema/values/times'
import type {Records} from '@/server/records'
import type {Server} from '@/server/server'

/** As many as a room shows. Everybody in it asks once a second. */
const COMMENTS_LIMIT = 20

const newSessionSchema = z.object({
  title: z.string().trim().min(1, '请填写直播标题。').max(60, '直播标题最多 60 个字。'),
})
const newCommentSchema = z.object({
  content: z.string().trim().min(1, '先写点内容再发送。').max(200, '评论最多 200 个字。'),
})
const newReportSchema = z.object({
  reason: z.string().trim().min(1, '请选择举报原因。').max(100),
  description: z.string().max(2000, '说明最多 2000 个字。').default(''),
})
/** Kept for the platform's staff. */
const storedReportSchema = newReportSchema.extend({
  id: z.string(),
  sessionId: z.string(),
  reporterId: z.string(),
  createdAt: z.string(),
})

/**
 * Each session has a collection of its own, so reading a room's comments or counting them needs no
 * filter by session.
 */
export const openLiveComments = (records: Records, sessionId: string) =>
  records.collection(`live-comments ${sessionId}`, liveCommentSchema)

export function liveRoutes(server: Server) {
  const {on, records, sockets} = server
  const {live} = server.rules
  const reports = records.collection('live-reports', storedReportSchema)

  on.get('/live/sessions', ({user}) => live.runningFor(user).map(live.sessionFor))
  on.get('/live/sessions/:id', ({params}) => live.sessionFor(live.sessionOf(params.id)))
  on.post('/live/sessions', ({user, body}) => live.create(user, newSessionSchema.parse(body).title))

  on.post('/live/sessions/:id/join', ({user, params}) => live.enter(user, params.id))
  on.post('/live/sessions/:id/reconnect', ({user, params}) => live.enter(user, params.id))
  // The media room knows who is there. This only tells whether there is such a session.
  on.post('/live/sessions/:id/leave', ({params}) => void live.sessionOf(params.id))
  // Unlike join and reconnect, this is for the host alone, and it also clears an absence the host
  // chose.
  on.post('/live/sessions/:id/resume', ({user, params}) => live.resume(user, params.id))
  on.post('/live/sessions/:id/away', ({user, params}) => live.away(user, params.id))
  on.post('/live/sessions/:id/end', ({user, params}) => live.end(user, params.id))
  on.post('/live/sessions/:id/playback', ({user, params, body}) =>
    live.play(user, params.id, playbackChangeSchema.parse(body)),
  )

  on.get('/live/sessions/:id/comments', ({params}) =>
    openLiveComments(records, live.sessionOf(params.id).id).newest().slice(0, COMMENTS_LIMIT),
  )
  on.post('/live/sessions/:id/comments', ({user, params, body}) => {
    // Writing needs a running session, while reading above goes through sessionOf and also works
    // after the end.
    const {id} = live.running(params.id)
    // The nickname is copied into the comment, so old comments keep the name their writer had
    // then.
    const comment: LiveComment = {
      id: randomUUID(),
      userId: user.id,
      name: user.nickname,
      content: newCommentSchema.parse(body).content,
      createdAt: shanghaiTime(),
    }
    openLiveComments(records, id).put(comment)
    sockets.tellRoom(liveRoomName(id), {type: 'comment', ...comment})
    return comment
  })

  on.get('/live/sessions/:id/metrics', ({user, params}) => {
    // Refuses everybody but the host, who can still read the numbers after the session has ended.
    const session = live.own(user, params.id)
    return live.metricsOf(session, openLiveComments(records, session.id).all().length)
  })
  on.post('/live/sessions/:id/report', ({user, params, body}) => {
    const {id: sessionId} = live.sessionOf(params.id)
    // One report for each user and session: reporting again replaces the reason and description
    // under the same id, but keeps the time of the first report.
    const id = `${user.id} ${sessionId}`
    const createdAt = reports.get(id)?.createdAt ?? shanghaiTime()
    reports.put({...newReportSchema.parse(body), id, sessionId, reporterId: user.id, createdAt})
  })
}
