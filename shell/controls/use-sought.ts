import {useEffect, useState} from 'react'

const TYPING_PAUSE_MS = 350

/** What to search for: the words that are typed, as soon as the person pauses. It can also be set at once. */
export function useSought(typed: string) {
  const [sought, setSought] = useState('')
  useEffect(() => {
    const timer = setTimeout(() => setSought(typed), typed ? TYPING_PAUSE_MS : 0)
    return () => clearTimeout(timer)
  }, [typed])
  return [sought, setSought] as const
}
