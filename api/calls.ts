import {api} from '@/api/wire/client'
import {path} from '@/api/wire/path'
import {callSessionSchema, type CallType} from './schema/call'

export const createCall = async (conversationId: string, calleeId: string, type: CallType) =>
  callSessionSchema.parse(await api.ask('/calls', {conversationId, calleeId, type}))
export const fetchCall = async (callId: string) =>
  callSessionSchema.parse(await api.get(path`/calls/${callId}`))
export const acceptCall = async (callId: string) =>
  callSessionSchema.parse(await api.ask(path`/calls/${callId}/accept`))
export const hangupCall = async (callId: string) => api.ask<void>(path`/calls/${callId}/hangup`)
export const rejectCall = async (callId: string) => api.ask<void>(path`/calls/${callId}/reject`)
