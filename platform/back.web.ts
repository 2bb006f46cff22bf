import {useEffect, useEffectEvent} from 'react'

/**
 * While anything is open over a page, one entry of ours lies on top of the page's own in the browser's
 * history, so that going back has something to take away. It carries the id that the router gave the page:
 * to the router both are the same place.
 */
type Entry = {id?: string; overlay?: boolean} | null
type Overlay = {page?: string; close: () => void}

/** The topmost last. */
const overlays: Overlay[] = []
const topmostOn = (page?: string) => overlays.findLast((overlay) => overlay.page === page)

const push = history.pushState.bind(history)
const replace = history.replaceState.bind(history)
const go = history.go.bind(history)
let current: Entry = history.state

// An entry of ours outlives what it was made for: closing and leaving at once would otherwise race with each
// other. Whatever happens to the history next passes over it.
history.pushState = (state, title, url) => {
  const isLeftOver = current?.overlay && !topmostOn(current.id)
  if (isLeftOver) replace(state, title, url)
  else push(state, title, url)
  current = history.state
}
history.replaceState = (state, title, url) => {
  replace(current?.overlay ? {...state, overlay: true} : state, title, url)
  current = history.state
}
history.go = (steps = 0) => go(steps < 0 && current?.overlay ? steps - 1 : steps)

function onMove(event: PopStateEvent) {
console.log('onMove', JSON.stringify(current), JSON.stringify(history.state), overlays.length)
  const left = current
  current = history.state
  if (!left?.id || left.id !== current?.id) return
  // The router would take the same page for a link to it, and build it anew.
  event.stopImmediatePropagation()
  if (!left.overlay || current.overlay) return
  const overlay = topmostOn(left.id)
  if (!overlay) return go(-1)
  overlay.close()
  // What is still open, or did not want to close, needs the entry again.
  setTimeout(() => {
    if (current?.id === left.id && !current?.overlay && topmostOn(left.id)) go(1)
  })
}
// Capturing, so as to be heard before the router.
addEventListener('popstate', onMove, {capture: true})

// Dialogs listen on the document and keep the key to themselves.
addEventListener('keyup', ({key}) => {
  if (key === 'Escape') topmostOn(current?.id)?.close()
})

/** While something lies open over its page, the browser's back and Escape close that first. */
export function useBackToClose(open: boolean, close: () => void) {
  const closeNow = useEffectEvent(close)

  useEffect(() => {
    if (!open) return
    const overlay = {page: current?.id, close: () => closeNow()}
    overlays.push(overlay)
    if (!current?.overlay) {
      push({...current, overlay: true}, '')
      current = history.state
    }
    return () => void overlays.splice(overlays.indexOf(overlay), 1)
  }, [open])
}
