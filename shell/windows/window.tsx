import {type ReactNode, useEffect, useState} from 'react'
import {Modal, type ModalProps, Platform} from 'react-native'
import {useBackToCloseWindow} from '@/platform/screen/back'
import {GestureRoot} from '@/platform/screen/gesture-root'
import {awaitSecondTap} from '@/shell/controls/last-touch'
import {SecondTapCover} from '@/shell/controls/second-tap-cover'
import {useLock} from '@/shell/start/app-lock'

/** For what asks or tells: a browser gives the keyboard to a window only when its animation has ended. */
export const promptly = Platform.OS === 'web' ? 'none' : 'fade'

/** For what takes the keyboard when a window opens. A browser's own ring pays no heed to a width. */
export const noFocusRing = {outlineStyle: 'none'} as object

type WindowProps = Pick<ModalProps, 'aria-label' | 'animationType' | 'onShow'> & {
  open: boolean
  /** Back and Escape ask for this; the owner may refuse by staying open. */
  onClose: () => void
  /** Belongs to the lock of the app, or to a call. */
  aboveLock?: boolean
  /** It is closed, and its content still on its way out. */
  leaving?: boolean
  /** The view whose words a browser's reader says after the name. */
  describedBy?: string
  children: ReactNode
}

/** Over the lock of the app nothing else opens: it waits until the owner is back. What was open lies beneath. */
function useOpenInTurn(open: boolean, aboveLock: boolean) {
  const mayOpen = useLock() === undefined || aboveLock
  const [isOpen, setIsOpen] = useState(open && mayOpen)
  if (open !== isOpen && (mayOpen || !open)) setIsOpen(open)
  return isOpen
}

/**
 * A window of the system over the whole screen. It lies above all windows that were open before it, so a dialog can
 * ask something over a call, and a call can ring over a sheet.
 */
export function Window(props: WindowProps) {
  const {open: isWanted, onClose, aboveLock = false, leaving = false, describedBy, children, ...modal} = props
  const open = useOpenInTurn(isWanted, aboveLock)
  // A browser stacks windows by when they were made. This one is made when it opens, and fades before it goes.
  const [exists, setExists] = useState(open)
  if (open && !exists) setExists(true)
  useBackToCloseWindow(open, onClose)
  useEffect(() => {
    if (!open) return
    awaitSecondTap()
    // What lies beneath comes up just as suddenly: a sheet opened again at the tap that had closed it.
    return awaitSecondTap
  }, [open])
  if (!exists) return null
  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="fade"
      {...modal}
      {...{'aria-describedby': describedBy}}
      // While it leaves, the page beneath can be used and read again.
      aria-hidden={!open}
      visible={open || leaving}
      onRequestClose={onClose}
      onDismiss={() => setExists(false)}
    >
      {/* Gestures of the page beneath don't reach into a window on Android. */}
      <GestureRoot>
        {children}
        <SecondTapCover />
      </GestureRoot>
    </Modal>
  )
}
