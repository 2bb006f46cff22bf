import {create} from 'zustand'
import {onAccountChange} from '@/api/session'
import {AskerLeftError, OpenEndError} from '@/api/wire/error'
import {failureText} from '@/api/wire/failure-text'
import {DOUBLE_TAP_MS, isRepeated, lastTouch, type Touch} from '@/shell/controls/last-touch'
import {useLock} from '@/shell/start/app-lock'
import {type DialogButton, DialogCard} from './dialog-card'

type Dialog = {
  id: number
  title: string
  message?: string
  buttons: DialogButton[]
  aboveLock: boolean
  askedBy?: Touch
  shownAt: number
}

const useDialogs = create<{queue: Dialog[]}>(() => ({queue: []}))
onAccountChange(() => useDialogs.setState({queue: []}))
let lastId = 0
let isAboveLock = false

/**
 * For the lock of the app itself and for calls: what `tell` shows, and what its answers lead to, comes before all that
 * waits for the owner.
 */
export function aboveLock(tell: () => void) {
  const before = isAboveLock
  isAboveLock = true
  try {
    tell()
  } finally {
    isAboveLock = before
  }
}

/**
 * Asks or tells something above everything else. Further dialogs wait until this one is answered; the same one
 * again comes from a button that was pressed twice.
 */
export function showDialog(title: string, message?: string, buttons: DialogButton[] = []) {
  const newest = useDialogs.getState().queue.at(-1)
  if (newest?.title === title && newest.message === message && newest.aboveLock === isAboveLock) return
  const dialog = {
    id: ++lastId,
    title,
    message,
    buttons: buttons.length ? buttons : [{text: '好'}],
    aboveLock: isAboveLock,
    askedBy: lastTouch(),
    shownAt: Date.now(),
  }
  useDialogs.setState(({queue}) => ({queue: [...queue, dialog]}))
}

/** Above what may have been done although no answer came. */
export const NO_ANSWER_YET = '还没有收到答复'

/** A title is that of a refusal. Without a clear answer nobody knows of one. */
export const failureTitle = (title: string, error: unknown) =>
  error instanceof OpenEndError ? NO_ANSWER_YET : title

export function tellFailure(title: string, error: unknown, fallback?: string) {
  if (!(error instanceof AskerLeftError)) showDialog(failureTitle(title, error), failureText(error, fallback))
}

/** A slow phone needs a while until a question can be read. */
const noteShown = (dialog: Dialog) => void (dialog.shownAt = Date.now())

const isChoice = ({style}: DialogButton) => style !== 'cancel'

/**
 * Who taps everything twice has not read the question yet. Where an answer came up under the finger, that takes longer;
 * in a menu, which has more to choose from, the finger may well stay where it is.
 */
const isUnread = ({buttons, askedBy, shownAt}: Dialog) =>
  Date.now() - shownAt < DOUBLE_TAP_MS ||
  (buttons.filter(isChoice).length < 3 && isRepeated(askedBy, shownAt))

function answer(dialog: Dialog, button: DialogButton) {
  const {queue} = useDialogs.getState()
  // A quick second tap must not answer twice.
  if (!queue.includes(dialog)) return
  if (dialog.buttons.length > 1 && isChoice(button) && isUnread(dialog)) return
  useDialogs.setState({queue: queue.filter((other) => other !== dialog)})
  const act = () => button.onPress?.()
  if (dialog.aboveLock) aboveLock(act)
  else act()
}

/** Draws the dialogs. The root layout mounts it once. */
export function DialogHost() {
  const dialog = useDialogs(({queue}) => queue.find(({aboveLock}) => aboveLock) ?? queue[0])
  const lock = useLock()
  if (!dialog) return null
  // Each dialog is a window of its own: the newest window lies on top of all others, also of a lock that has just closed.
  const key = `${dialog.id} ${lock}`
  return (
    <DialogCard
      key={key}
      {...dialog}
      onShow={() => noteShown(dialog)}
      onAnswer={(button) => answer(dialog, button)}
    />
  )
}
