import {randomUUID} from 'node:crypto'
import {z} from 'zod'
import {type CallSession, type CallType, callTypeSchema, type newCallSchema} from '@/api/schema/call'
import {CALL_MESSAGE} from '@/api/schema/message'
import {callPush} from '@/api/schema/push'
import type {CallEvent} from '@/api/schema/realtime'
import {formatDurationMs} from '@/api/schema/values/duration-text'
import {type Account, canSignIn} from '@/server/accounts/accounts'
import {createThreads} from '@/server/conversations/threads'
import {MEDIA_ROOMS} from '@/server/json'
import {found, refuse} from '@/server/refusal'
import {createRoomPasses} from '@/server/rooms/room-passes'
import type {Server} from '@/server/server'

const storedCallSchema = z.object({
  id: z.string(),
  conversationId: z.string(),
  callerId: z.string(),
  calleeId: z.string(),
  type: callTypeSchema,
  status: z.enum(['ringing', 'connected', 'ended', 'rejected', 'cancelled', 'missed']),
  answeredAt: z.number().optional(),
})
type Call = z.infer<typeof storedCallSchema>
type Outcome = 'ended' | 'rejected' | 'cancelled' | 'missed'

const outcomeTexts = {rejected: '已拒接', cancelled: '已取消', missed: '未接通'}
const typeTexts = {voice: '语音通话', video: '视频通话'}

/** How long a call rings that nobody can take. */
const VAIN_RING_MS = 8 * 1000
/** How long a call waits for somebody who has lost the connection, or has not come in yet. */
const PATIENCE_MS = 20 * 1000
/** How long it goes on ringing for a caller who has left. */
const CALLER_PATIENCE_MS = 8 * 1000

const ROOM = 'call-'
const roomOf = ({id}: Call) => ROOM + id
const isOpen = ({status}: Call) => status === 'ringing' || status === 'connected'

/** ringing → connected → ended, or rejected, cancelled, missed. */
export function createCallRules(server: Server) {
  const {settings, records, accounts, sockets, rooms, devices, schedule} = server
  const calls = records.collection('calls', storedCallSchema)
  const passes = createRoomPasses(records)
  const {threadOf, threadsOf} = createThreads(records)
  const {conversations} = server.rules

  const openCallsOf = (userId: string) =>
    calls.newest((call) => isOpen(call) && (call.callerId === userId || call.calleeId === userId))

  function callOf(user: Account, id: string) {
    const call = found(calls.get(id), '没有找到这个通话。')
    if (user.id !== call.callerId && user.id !== call.calleeId) refuse(403, '你不在这个通话里。')
    return call
  }

  function sessionOf(call: Call): CallSession {
    const {id, conversationId, callerId, calleeId, type, status} = call
    const {name, avatarUrl} = accounts.faceOf(callerId)
    return {
      id,
      conversationId,
      callerId,
      calleeId,
      type,
      status,
      roomName: roomOf(call),
      callerName: name,
      callerAvatarUrl: avatarUrl ?? undefined,
      video: type === 'video',
    }
  }
  const withRoom = (user: Account, call: Call): CallSession => ({
    ...sessionOf(call),
    serverUrl: MEDIA_ROOMS,
    token: passes.issue(roomOf(call), user.id),
  })

  function frameOf(type: CallEvent['type'], call: Call): CallEvent {
    const {id, conversationId, callerId, calleeId, status} = call
    return {type, id, conversationId, callerId, calleeId, status, roomName: roomOf(call)}
  }
  function tellBoth(type: CallEvent['type'], call: Call) {
    for (const userId of [call.callerId, call.calleeId]) sockets.tell(userId, frameOf(type, call))
  }

  function finish(call: Call, status: Outcome) {
    const finished = calls.put({...call, status})
    passes.revoke(roomOf(call))
    const outcome =
      status === 'ended'
        ? formatDurationMs(Date.now() - (call.answeredAt ?? Date.now()))
        : outcomeTexts[status]
    const caller = accounts.get(call.callerId)
    // A job's conversation may have lost a member meanwhile; hanging up must succeed all the same.
    const thread = threadsOf(call.callerId).find(({id}) => id === call.conversationId)
    if (caller && thread)
      conversations.send(caller, thread, {
        clientMessageId: CALL_MESSAGE + call.id,
        text: `${typeTexts[call.type]} ${outcome}`,
      })
    tellBoth(status === 'rejected' ? 'call.rejected' : 'call.ended', finished)
    rooms.close(roomOf(call))
  }

  /** Whether the app of somebody who should be there has been closed, or has lost the connection for good. */
  const isDeserted = (call: Call) =>
    (call.status === 'ringing' ? [call.callerId] : [call.callerId, call.calleeId]).some(
      (userId) => !rooms.has(roomOf(call), userId),
    )
  const watch = (id: string, patience = PATIENCE_MS) =>
    schedule.add('call-deserted', id, Date.now() + patience)

  schedule.handle('call-unanswered', (id) => {
    const call = calls.get(id)
    if (call?.status === 'ringing') finish(call, 'missed')
  })
  schedule.handle('call-deserted', (id) => {
    const call = calls.get(id)
    if (call && isOpen(call) && isDeserted(call))
      finish(call, call.status === 'ringing' ? 'cancelled' : 'ended')
  })
  rooms.onLeave((room) => {
    const call = room.startsWith(ROOM) ? calls.get(room.slice(ROOM.length)) : undefined
    if (call && isOpen(call)) watch(call.id, call.status === 'ringing' ? CALLER_PATIENCE_MS : PATIENCE_MS)
  })
  // Nobody is in a room of a server that has just started.
  for (const call of calls.newest(isOpen)) watch(call.id)

  // A phone that was out of reach, or has only just been opened, still rings.
  sockets.greetWith((userId) =>
    calls
      .newest(({status, calleeId}) => status === 'ringing' && calleeId === userId)
      .map((call) => frameOf('call.incoming', call)),
  )

  /** A phone that missed the answer may ask again. A call that is over stays so. */
  function accept(user: Account, id: string, wanted: CallType = 'video') {
    const call = callOf(user, id)
    if (user.id !== call.calleeId) refuse(403, '只有被叫的人可以接听。')
    if (!isOpen(call)) return sessionOf(call)
    if (rooms.has(roomOf(call), user.id)) refuse(409, '这个通话已在你的另一台设备上接听。')
    if (call.status === 'connected') return withRoom(user, call)
    const connected = calls.put({
      ...call,
      // The camera of somebody who only wanted to talk stays off.
      type: wanted === 'voice' ? 'voice' : call.type,
      status: 'connected',
      answeredAt: Date.now(),
    })
    watch(call.id)
    tellBoth('call.connected', connected)
    return withRoom(user, connected)
  }

  return {
    show: (user: Account, id: string) => sessionOf(callOf(user, id)),

    accept: (user: Account, id: string) => accept(user, id),

    /** Who calls somebody that is just calling them answers that call. */
    create(user: Account, {conversationId, calleeId, type}: z.infer<typeof newCallSchema>) {
      const {memberIds} = threadOf(user, conversationId)
      if (calleeId === user.id || !memberIds.includes(calleeId)) refuse(400, '找不到对方用户。')
      for (const call of openCallsOf(user.id)) {
        if (rooms.has(roomOf(call), user.id)) refuse(409, '你正在通话中，请先结束当前通话。')
        // Left over from an app that was closed in the middle of it.
        if (call.status === 'connected') finish(call, 'ended')
        else if (call.callerId === user.id) finish(call, 'cancelled')
      }
      const theirs = openCallsOf(user.id).find(({callerId}) => callerId === calleeId)
      if (theirs) return accept(user, theirs.id, type)
      const callee = accounts.get(calleeId)
      const inVain = !callee || !canSignIn(callee) || openCallsOf(calleeId).length > 0
      const call = calls.put({
        id: randomUUID(),
        conversationId,
        callerId: user.id,
        calleeId,
        type,
        status: 'ringing',
      })
      const ringMs = settings.ringSeconds * 1000
      schedule.add(
        'call-unanswered',
        call.id,
        Date.now() + (inVain ? Math.min(VAIN_RING_MS, ringMs) : ringMs),
      )
      tellBoth('call.incoming', call)
      watch(call.id)
      devices.push(
        calleeId,
        callPush({
          callId: call.id,
          conversationId,
          callerId: user.id,
          callerName: user.nickname,
          video: type === 'video',
        }),
      )
      return withRoom(user, call)
    },

    hangUp(user: Account, id: string) {
      const call = callOf(user, id)
      if (call.status === 'connected') finish(call, 'ended')
      if (call.status === 'ringing') finish(call, user.id === call.callerId ? 'cancelled' : 'rejected')
    },

    /** Comes too late when another device has answered already. */
    reject(user: Account, id: string) {
      const call = callOf(user, id)
      if (user.id !== call.calleeId) refuse(403, '只有被叫的人可以拒接。')
      if (call.status === 'ringing') finish(call, 'rejected')
    },
  }
}
