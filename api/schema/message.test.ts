import {chatMessageSchema} from './message'

const message = {id: '1', sender: 'other', time: '2027-01-01T18:00:00+08:00'}

test.each([
  ['call-abc', '视频通话 已拒接', {callType: 'video', callStatus: 'rejected', callId: 'abc'}],
  ['call-abc', '语音通话 02:10', {callType: 'voice', callStatus: 'ended', callId: 'abc'}],
  ['call-abc', '语音通话 未接通，已取消', {callType: 'voice', callStatus: 'cancelled', callId: 'abc'}],
  ['call-abc', '你好', {}],
  ['abc', '语音通话 02:10', {}],
])('the message %s with the text “%s” reads as the call %j', (clientMessageId, text, call) => {
  const {callType, callStatus, callId} = chatMessageSchema.parse({...message, clientMessageId, text})
  expect({callType, callStatus, callId}).toEqual(call)
})

test('a message may have an empty text, but not none', () => {
  expect(chatMessageSchema.parse({...message, text: null, status: null})).toEqual({...message, text: ''})
  expect(chatMessageSchema.safeParse(message).success).toBe(false)
})
