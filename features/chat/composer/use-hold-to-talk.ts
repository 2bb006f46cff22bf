import {useEffect, useState} from 'react'
import {AppState} from 'react-native'
import {Gesture} from 'react-native-gesture-handler'
import {useSharedValue} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import {firmKnock, lightKnock} from '@/platform/screen/haptics'
import type {VoiceMessageRecorder} from './use-voice-message-recorder'

/** A shorter touch is a tap. */
const HOLD_MS = 280
/** How far up the finger must be for its release to cancel. */
const CANCEL_DISTANCE = 64

type Owner = {
  voice: Pick<VoiceMessageRecorder, 'begin' | 'finish' | 'cancel' | 'setGestureCancelled'>
  /** The finger has stayed: what is said from now on is recorded. */
  onHold: () => void
  onTap: () => void
}
type Hold = {
  timer: ReturnType<typeof setTimeout>
  hasBegun: boolean
  /** The recording runs, or has said why it can't. */
  hasOpened: boolean
  isCancelled: boolean
}

function createHoldToTalk() {
  let owner: Owner | undefined
  /** The finger that is down. A recording that could start only later finds another one, or none. */
  let current: Hold | undefined

  async function begin(hold: Hold) {
    if (!owner) return
    const {voice, onHold} = owner
    hold.hasBegun = true
    onHold()
    firmKnock()
    await voice.begin(() => current === hold)
    hold.hasOpened = true
    if (current === hold) voice.setGestureCancelled(hold.isCancelled)
  }

  return {
    serve(next: Owner) {
      owner = next
    },

    press() {
      const hold: Hold = {
        hasBegun: false,
        hasOpened: false,
        isCancelled: false,
        timer: setTimeout(() => void begin(hold), HOLD_MS),
      }
      current = hold
    },

    cross(isCancelled: boolean) {
      if (!current) return
      current.isCancelled = isCancelled
      if (current.hasBegun) (isCancelled ? firmKnock : lightKnock)()
      owner?.voice.setGestureCancelled(isCancelled)
    },

    release(isLifted: boolean) {
      if (!current) return
      const {timer, hasOpened, isCancelled} = current
      current = undefined
      clearTimeout(timer)
      if (!isLifted || isCancelled) owner?.voice.cancel()
      else void owner?.voice.finish()
      // Nothing was recorded of what lasted hardly longer than a tap.
      if (isLifted && !hasOpened && !isCancelled) owner?.onTap()
    },
  }
}

/** Records while a finger holds the strip. */
export function useHoldToTalk(enabled: boolean, owner: Owner) {
  const [{serve, press, cross, release}] = useState(createHoldToTalk)
  const startY = useSharedValue(0)
  const isFarUp = useSharedValue(false)

  useEffect(() => serve(owner))
  useEffect(() => {
    const subscription = AppState.addEventListener('change', (state) => {
      if (state !== 'active') release(false)
    })
    return () => {
      subscription.remove()
      release(false)
    }
  }, [release])

  // It takes the touch at once, so that nothing around it can take the finger away from a recording.
  return (
    Gesture.Manual()
      .enabled(enabled)
      .withTestId('hold-to-talk')
      .onTouchesDown(({allTouches, numberOfTouches}, manager) => {
        const [finger] = allTouches
        if (!finger || numberOfTouches > 1) return
        startY.set(finger.absoluteY)
        isFarUp.set(false)
        manager.activate()
        scheduleOnRN(press)
      })
      .onTouchesMove(({allTouches}) => {
        const isUp = startY.get() - (allTouches[0]?.absoluteY ?? 0) > CANCEL_DISTANCE
        if (isUp === isFarUp.get()) return
        isFarUp.set(isUp)
        scheduleOnRN(cross, isUp)
      })
      .onTouchesUp(({numberOfTouches}, manager) => {
        if (numberOfTouches > 0) return
        scheduleOnRN(release, true)
        manager.end()
      })
      // Nothing is left to release then, unless the system has taken the finger away.
      .onFinalize(() => scheduleOnRN(release, false))
  )
}
