import {useEffect, useState} from 'react'

const LOST_MS = 2000

/** Whether something has been so for a while: somebody who has just hung up is not lost. */
export function useLasting(isSo: boolean, time = LOST_MS) {
  const [lasts, setLasts] = useState(false)
  useEffect(() => {
    if (!isSo) return
    const timer = setTimeout(() => setLasts(true), time)
    return () => {
      clearTimeout(timer)
      setLasts(false)
    }
  }, [isSo, time])
  return lasts
}
