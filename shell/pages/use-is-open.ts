import {useEffect, useRef} from 'react'

/** Tells work that takes time whether the view that began it is still there. */
export function useIsOpen() {
  const isOpen = useRef(true)
  useEffect(() => {
    isOpen.current = true
    return () => {
      isOpen.current = false
    }
  }, [])
  return isOpen
}
