import {create} from 'zustand'
import {AskerLeftError, OpenEndError} from '@/api/wire/error'
import {failureText} from '@/api/wire/failure-text'
import {type DialogButton, DialogCard} from './dialog-card'

type Dialog = {id: number; title: string; message?: string; buttons: DialogButton[]; onShow?: () => void}

const useDialogs = create<{queue: Dialog[]}>(() => ({queue: []}))
let lastId = 0

/**
 * Asks or tells something above everything else. Further dialogs wait until this one is answered; the same one
 * again comes from a button that was pressed twice.
 */
export function showDialog(
  title: string,
  message?: string,
  buttons: DialogButton[] = [],
  onShow?: () => void,
) {
  const newest = useDialogs.getState().queue.at(-1)
  if (newest?.title === title && newest.message === message) return
  const dialog = {id: ++lastId, title, message, buttons: buttons.length ? buttons : [{text: '好'}], onShow}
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

function answer(dialog: Dialog, button: DialogButton) {
  const [shown, ...waiting] = useDialogs.getState().queue
  // A quick second tap must not answer twice.
  if (shown !== dialog) return
  useDialogs.setState({queue: waiting})
  button.onPress?.()
}

/** Draws the dialogs. The root layout mounts it once. */
export function DialogHost() {
  const dialog = useDialogs(({queue}) => queue[0])
  // Each dialog is a window of its own: the newest window lies on top of all others.
  return dialog && <DialogCard key={dialog.id} {...dialog} onAnswer={(button) => answer(dialog, button)} />
}
