import {useEffect, useRef, useState} from 'react'
import {useScreenReader} from '@/platform/screen/reader'

const HIDE_AFTER_MS = 4000

export type HidingControls = ReturnType<typeof useHidingControls>

/**
 * The map's controls leave it free when nobody has used them for a while. Whoever can't see them finds them at any
 * time: a browser doesn't tell whether somebody listens, so there they stay, unseen.
 */
export function useHidingControls() {
  const [isShown, setShown] = useState(true)
  const isReaderOn = useScreenReader()
  const visible = isShown || isReaderOn === true
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const stay = () => clearTimeout(timer.current)
  const hideLater = () => {
    stay()
    timer.current = setTimeout(() => setShown(false), HIDE_AFTER_MS)
  }
  useEffect(() => () => clearTimeout(timer.current), [])
  return {
    visible,
    isThere: visible || isReaderOn === undefined,
    stay,
    hideLater,
    show: () => setShown(true),
    toggle: () => {
      stay()
      setShown(!isShown)
    },
  }
}
