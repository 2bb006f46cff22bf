import {isRepeated, lastTouch} from '@/shell/controls/last-touch'
import {DOUBLE_TAP_MS} from '@/shell/controls/use-action'
import {showDialog} from './dialog'
import type {DialogButton} from './dialog-card'

export type Question = {
  title: string
  message: string
  yes: string
  destructive?: boolean
  /** Where a no leads on, too. */
  no?: {text: string; take: () => void}
}

let answeredBy: ReturnType<typeof lastTouch>

/** For the answers of a dialog that lies over buttons which do something at once. */
export const noteAnswer = () => void (answeredBy = lastTouch())

/** Whether a press only repeats such an answer, and now hits what lay beneath it. */
export const echoesAnswer = () => isRepeated(answeredBy)

/**
 * Asks before a step that can't be taken back. Who taps everything twice has not read the question yet, so it stays
 * until there was time for that. Where the answer came up under the finger, that takes longer.
 */
export function askFirst({title, message, yes, destructive, no}: Question, take: () => void) {
  const calledBy = lastTouch()
  let firstShownAt: number | undefined

  function ask() {
    let shownAt = Date.now()
    const isTooEarly = () => Date.now() - shownAt < DOUBLE_TAP_MS || isRepeated(calledBy, firstShownAt)
    const buttons: DialogButton[] = [
      {
        text: no?.text ?? '返回',
        style: 'cancel',
        onPress() {
          noteAnswer()
          no?.take()
        },
      },
      {
        text: yes,
        style: destructive ? 'destructive' : undefined,
        onPress() {
          if (isTooEarly()) return ask()
          noteAnswer()
          take()
        },
      },
    ]
    // A slow phone needs a while until the question can be read.
    showDialog(title, message, buttons, () => {
      shownAt = Date.now()
      firstShownAt ??= shownAt
    })
  }
  ask()
}
