import {Suspense, useEffect, useState} from 'react'
import {leftDrafts} from '@/features/feed/draft/compose-draft'
import {inItsTime} from '@/shell/start/in-its-time'

const Teller = inItsTime(async () => {
  const {tellLeftDrafts} = await import('./publish-post')
  return function LeftDraftsTeller() {
    useEffect(tellLeftDrafts, [])
    return null
  }
})

/** Draws nothing. After a start it tells of posts that did not get published, and loads what that needs only then. */
export function LeftDrafts() {
  const [isAny] = useState(() => leftDrafts().length > 0)
  return (
    isAny && (
      <Suspense fallback={null}>
        <Teller />
      </Suspense>
    )
  )
}
