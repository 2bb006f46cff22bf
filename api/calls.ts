import {api} from '@/api/wire/client'
import {path} from '@/api/wire/path'
import {callSessionSchema, type CallType} from './schema/call'

/** Where the answer to one of these got lost, the other side would ring or wait for nobody. */
export const createCall = async (conversationId: string, calleeId: string, type: CallType) =>
  callSessionSchema.parse(await api.post('/calls', {conversationId, calleeId, type}))
export const fetchCall = async (callId: string) =>
  callSessionSchema.parse(await api.get(path`/calls/${callId}`))
export const acceptCall = async (callId: string) =>
  callSessionSchema.parse(await api.post(path`/calls/${callId}/accept`, undefined, {countsOnce: true}))
export const rejectCall = async (callId: string) =>
  api.post<void>(path`/calls/${callId}/reject`, undefined, {countsOnce: true})
export const hangupCall = async (callId: string) => api.ask<void>(path`/calls/${callId}/hangup`)
