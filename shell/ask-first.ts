import {showDialog} from './dialog'
import type {DialogButton} from './dialog-card'
import {DOUBLE_TAP_MS} from './use-action'

export type Question = {title: string; message: string; yes: string}

/**
 * Asks before a step that can't be taken back. Who taps everything twice has not read the question yet, so it stays
 * until there was time for that.
 */
export function askFirst(question: Question, take: () => void) {
  let askedAt = Date.now()
  const buttons: DialogButton[] = [
    {text: '返回', style: 'cancel'},
    {
      text: question.yes,
      onPress: () => (Date.now() - askedAt < DOUBLE_TAP_MS ? askFirst(question, take) : take()),
    },
  ]
  // A slow phone needs a while until the question can be read.
  showDialog(question.title, question.message, buttons, () => (askedAt = Date.now()))
}
