import {useEffect} from 'react'

/** What would be lost if the page closed now: something that was typed, or that is on its way. */
export type Unsaved = 'typed' | 'saving' | undefined
export type TellUnsaved = (unsaved: Unsaved) => void

/** Tells the page around a form what is in it. */
export function useUnsaved(tell: TellUnsaved, isTyped: boolean, isSaving: boolean) {
  const unsaved = isTyped ? (isSaving ? 'saving' : 'typed') : undefined
  useEffect(() => {
    tell(unsaved)
    return () => tell(undefined)
  }, [tell, unsaved])
}
