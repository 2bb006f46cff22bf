import {isRepeated, lastTouch} from '@/shell/controls/last-touch'
import {showDialog} from './dialog'

export type Question = {
  title: string
  message: string
  yes: string
  destructive?: boolean
}

let answeredBy: ReturnType<typeof lastTouch>

/** For the answers of a dialog that lies over buttons which do something at once. */
export const noteAnswer = () => void (answeredBy = lastTouch())

/** Whether a press only repeats such an answer, and now hits what lay beneath it. */
export const echoesAnswer = () => isRepeated(answeredBy)

/** Asks before a step that can't be taken back. */
export const askFirst = ({title, message, yes, destructive}: Question, take: () => void) =>
  showDialog(title, message, [
    {text: '返回', style: 'cancel', onPress: noteAnswer},
    {
      text: yes,
      style: destructive ? 'destructive' : undefined,
      onPress() {
        noteAnswer()
        take()
      },
    },
  ])
