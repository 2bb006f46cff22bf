import {useEffect, useState} from 'react'

const PATIENCE_MS = 1500

/** Whether to wait for all that belongs on a list, so that nothing moves. Once some of it is there, not for long. */
export function usePatience(isSomeThere: boolean) {
  const [isPatient, setPatient] = useState(true)
  useEffect(() => {
    if (!isSomeThere) return
    const timer = setTimeout(() => setPatient(false), PATIENCE_MS)
    return () => clearTimeout(timer)
  }, [isSomeThere])
  return isPatient
}
