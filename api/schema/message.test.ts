/*
 * Checks which texts and client ids make a message a call, whether it is new to the reader, and
 * how null fields are read.
 */
import {chatMessageSchema, isNewToReader} from './message'

const message = {id: '1', sender: 'other', time: '2027-01-01T18:00:00+08:00'}

// The cancelled call also contains the word for a missed one; the result depends on the order in
// which the words are searched.
test.each([
  ['call-abc', '视频通话 已拒接', {callType: 'video', callStatus: 'rejected', callId: 'abc'}, false],
  ['call-abc', '语音通话 02:10', {callType: 'voice', callStatus: 'ended', callId: 'abc'}, false],
  ['call-abc', '语音通话 未接通，已取消', {callType: 'voice', callStatus: 'cancelled', callId: 'abc'}, true],
  ['call-abc', '你好', {}, true],
  ['abc', '语音通话 02:10', {}, true],
])('the message %s with the text “%s” reads as the call %j', (clientMessageId, text, call, isNew) => {
  const parsed = chatMessageSchema.parse({...message, clientMessageId, text})
  const {callType, callStatus, callId} = parsed
  expect({callType, callStatus, callId}).toEqual(call)
  expect(isNewToReader(parsed)).toBe(isNew)
})

test('a message may have an empty text, but not none', () => {
  // toEqual treats an undefined status like an absent one.
  expect(chatMessageSchema.parse({...message, text: null, status: null})).toEqual({...message, text: ''})
  expect(chatMessageSchema.safeParse(message).success).toBe(false)
})
