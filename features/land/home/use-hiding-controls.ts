import {useEffect, useRef, useState} from 'react'

const HIDE_AFTER_MS = 4000

/** The map's controls leave it free when nobody has used them for a while. */
export function useHidingControls() {
  const [visible, setVisible] = useState(true)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const stay = () => clearTimeout(timer.current)
  const hideLater = () => {
    stay()
    timer.current = setTimeout(() => setVisible(false), HIDE_AFTER_MS)
  }
  useEffect(() => () => clearTimeout(timer.current), [])
  return {
    visible,
    stay,
    hideLater,
    show: () => setVisible(true),
    toggle: () => {
      stay()
      setVisible(!visible)
    },
  }
}
