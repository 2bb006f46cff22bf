/*
 * Checks which notification data count as an incoming call, and how odd fields are replaced or
 * dropped.
 */
import {extractCallPush} from './push-registration'

const call = {type: 'call.incoming', callId: 'c1'}

// Expected objects name only the fields a row is about, since `toMatchObject` ignores the rest. A
// wrongly typed `callerId` must become undefined, not text.
test.each([
  [
    {...call, callerName: '李秀兰', video: true},
    {callId: 'c1', callerName: '李秀兰', video: true},
  ],
  [
    {...call, callerName: '', video: 1},
    {callId: 'c1', callerName: '来电', video: true},
  ],
  [
    {...call, channel: 'voip'},
    {callId: 'c1', channel: 'voip'},
  ],
  [
    {...call, channel: 'VoIP', callerId: 7},
    {callId: 'c1', channel: 'alert', callerId: undefined},
  ],
  [{...call, callId: ''}, undefined],
  [{...call, type: 'message.created'}, undefined],
  [null, undefined],
])('reads the call of %j', (data, expected) => {
  const push = extractCallPush(data)
  if (expected) expect(push).toMatchObject(expected)
  else expect(push).toBeUndefined()
})
