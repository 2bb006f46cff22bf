/*
 * Runs the real recorder against a fake microphone and fake timers, so that lengths and settling
 * times can be checked to the millisecond. Each test gets its own recorder and receiver from
 * `record`, moves the clock, and then looks at the callbacks, the dialog mock and the recorder's
 * state.
 */
import {useIncomingCall} from '@/features/calls/incoming-call'
import {silenceOthers} from '@/features/media/play/silence'
import {openMicrophone} from '@/platform/camera/recorder'
import {showDialog} from '@/shell/windows/dialog'
import {createVoiceRecorder} from './voice-recorder'

jest.mock('@/platform/camera/recorder', () => ({openMicrophone: jest.fn()}))
jest.mock('@/platform/camera/media', () => ({discardMedia: jest.fn()}))
jest.mock('@/shell/windows/dialog', () => ({showDialog: jest.fn(), tellFailure: jest.fn()}))

beforeEach(() => {
  // The fake clock drives Date.now as well, from which the fake microphone and the recorder both
  // work out the length.
  jest.useFakeTimers()
  jest.clearAllMocks()
})

function record(level: number | undefined = -20) {
  let startedAt = 0
  const microphone = {
    start: jest.fn(() => (startedAt = Date.now())),
    status: () => ({isRecording: true, durationMs: Date.now() - startedAt, level}),
    stop: jest.fn(async () => 'file:///voice.m4a'),
    close: jest.fn(),
  }
  jest.mocked(openMicrophone).mockResolvedValue(microphone)
  const recorder = createVoiceRecorder()
  const receiver = {onDone: jest.fn(), onDropped: jest.fn()}
  recorder.deliverTo(receiver)
  return {microphone, recorder, ...receiver}
}

test.each([
  ['half a second of speech', 500, -20, 500],
  ['less than that', 499, -20, undefined],
  ['silence', 3000, -60, undefined],
  ['speech on a device that measures no level', 3000, undefined, 3000],
])('%s', async (_case, ms, level, delivered) => {
  // Passing undefined would bring back the default of -20, so a missing level goes in as NaN. The
  // recorder skips levels that aren't finite, and without a peak it can't call a recording silent.
  const {recorder, onDone, onDropped} = record(level ?? NaN)
  await recorder.begin()
  await jest.advanceTimersByTimeAsync(ms)
  // The status is polled every 100 ms, so after 499 ms the last poll saw 400. Finishing reads it
  // once more and gets the exact 499.
  await recorder.finish()
  expect(onDone.mock.calls).toEqual(delivered ? [['file:///voice.m4a', delivered, false]] : [])
  expect(onDropped).toHaveBeenCalledTimes(delivered ? 0 : 1)
  expect(recorder.state.getState().showShortRecordingNotice).toBe(ms < 500)
})

test('nobody is recorded who let go while being asked for the microphone', async () => {
  const {recorder, microphone} = record()
  let isPressed = true
  const beginning = recorder.begin(() => isPressed)
  // The guard is asked only after the microphone has opened, so it already sees this change
  // although `begin` was called before it.
  isPressed = false
  await beginning
  expect(microphone.start).not.toHaveBeenCalled()
  expect(microphone.close).toHaveBeenCalled()
})

test('a cancelled recording is dropped without a word', async () => {
  const {recorder, onDone} = record()
  await recorder.begin()
  // This has to follow `begin`, which resets the action to 'send'. No time has passed, so only the
  // cancelling keeps the notice for short recordings away.
  recorder.setGestureCancelled(true)
  await recorder.finish()
  expect(onDone).not.toHaveBeenCalled()
  expect(showDialog).not.toHaveBeenCalled()
  expect(recorder.state.getState().showShortRecordingNotice).toBe(false)
})

test('a recording ends by itself within a minute', async () => {
  const {recorder, onDone} = record()
  await recorder.begin()
  await jest.advanceTimersByTimeAsync(60000)
  // The timer stops 120 ms before the limit: 60000 - 120 = 59880.
  expect(onDone).toHaveBeenCalledWith('file:///voice.m4a', 59880, false)
})

test('an action counts once the finger has settled on it', async () => {
  const {recorder} = record()
  const action = () => recorder.state.getState().gestureAction
  // In this area of 400 by 800 the band reaches from y 580 to 662. At 150 from the bottom y is
  // 650, inside it: x 120 is below 168 and cancels, x 240 is above 216 and is urgent. At 100 from
  // the bottom y is 700, which means 'send'.
  const moveTo = (x: number, fromBottom: number) => recorder.moveGesture(x, 800 - fromBottom, 400, 800)
  moveTo(120, 150)
  jest.advanceTimersByTime(0)
  expect(action()).toBe('cancel')
  moveTo(240, 150)
  jest.advanceTimersByTime(159)
  expect(action()).toBe('cancel')
  jest.advanceTimersByTime(1)
  expect(action()).toBe('urgent')
  moveTo(120, 100)
  jest.advanceTimersByTime(90)
  expect(action()).toBe('send')
})

test('whoever is called while speaking reads after the call that nothing was sent', async () => {
  const {recorder, onDone} = record()
  await recorder.begin()
  await jest.advanceTimersByTimeAsync(3000)
  const prompt = {id: 'call-1', conversationId: 'chat-1', callerName: '赵建国', video: false}
  useIncomingCall.setState({prompt})
  // Silencing others makes the recorder break off; its dialog waits until the call is over.
  const endRinging = silenceOthers()
  await jest.advanceTimersByTimeAsync(1000)
  expect(recorder.recordingActive()).toBe(false)
  expect(showDialog).not.toHaveBeenCalled()
  endRinging()
  useIncomingCall.setState({prompt: undefined})
  expect(showDialog).toHaveBeenCalledTimes(1)
  expect(onDone).not.toHaveBeenCalled()
})
