import {useEffect, useEffectEvent, useLayoutEffect, useRef} from 'react'

/**
 * While anything is open over a page, an entry of ours lies on top of the page's own in the browser's
 * history, so that going back has something to take away. It carries the id that the router gave the page:
 * to the router both are the same place.
 */
type Entry = {id?: string; overlay?: boolean} | null
type Overlay = {page?: string; isWindow: boolean; close: () => void}

/** The topmost last. Windows lie above every page. */
const overlays: Overlay[] = []
const topmostOn = (page?: string) => overlays.findLast((overlay) => overlay.isWindow || overlay.page === page)

const currentEntry = (): Entry => history.state
/** Behind the browser's own record while it moves: tells where it came from. */
let lastEntry = currentEntry()
let lastAddress = location.href
function note() {
  lastEntry = currentEntry()
  lastAddress = location.href
}

const push = history.pushState.bind(history)
const replace = history.replaceState.bind(history)
const go = history.go.bind(history)

// Our entry stays when its overlay closes otherwise, as taking it away takes time, in which the router may
// already be on its way to another page. Whatever happens to the history next passes over it.
history.pushState = (state, title, url) => {
  const entry = currentEntry()
  if (entry?.overlay && !topmostOn(entry.id)) replace(state, title, url)
  else push(state, title, url)
  note()
}
history.replaceState = (state, title, url) => {
  replace(currentEntry()?.overlay ? {...state, overlay: true} : state, title, url)
  lastEntry ??= currentEntry()
  // A page that was opened by its address is replaced when it goes.
  if (arrival && location.href !== lastAddress) setTimeout(arrive)
  lastAddress = location.href
}
/** A browser takes its time to go back, and tells of it only if there was somewhere to go. */
const LONGEST_WAY_MS = 300
let arrival: ReturnType<typeof setTimeout> | undefined
function expectArrival(longest: number) {
  clearTimeout(arrival)
  arrival = setTimeout(arrive, longest)
}
history.go = (steps = 0) => {
  expectArrival(LONGEST_WAY_MS)
  go(steps < 0 && currentEntry()?.overlay ? steps - 1 : steps)
}

/** A window may stay open while the page beneath it goes, and needs an entry on the next one. */
function arrive() {
  clearTimeout(arrival)
  arrival = undefined
  const entry = currentEntry()
  if (!entry?.overlay && topmostOn(entry?.id)) lay(entry)
}
function lay(entry: Entry) {
  push({...entry, overlay: true}, '')
  note()
}

addEventListener('popstate', () => {
  const [left, leftAddress] = [lastEntry, lastAddress]
  note()
  const entry = currentEntry()
  const isBackOnPage = left?.overlay && !entry?.overlay && left.id === entry?.id
  // The router first notes where it is.
  if (!isBackOnPage) return void setTimeout(arrive)
  // A page that took the place of another one left the address of that beneath its overlay, and the router would go there.
  if (location.href !== leftAddress) history.replaceState(entry, '', leftAddress)
  const overlay = topmostOn(left.id)
  if (!overlay) return go(-1)
  overlay.close()
  // What is still open, or did not want to close, needs the entry again.
  setTimeout(() => {
    const now = currentEntry()
    if (now?.id === left.id && !now?.overlay && topmostOn(left.id)) go(1)
  })
})

// Dialogs listen on the document and keep the key to themselves.
addEventListener('keyup', ({key}) => {
  if (key === 'Escape') topmostOn(currentEntry()?.id)?.close()
})

const LONGEST_OPENING_MS = 3000
/** For a page that goes once the window that it opens can be seen. That belongs to the next page from the start. */
export const expectNextPage = () => expectArrival(LONGEST_OPENING_MS)

/** While something lies open over its page, the browser's back and Escape close that first. */
export const useBackToClose = (open: boolean, close: () => void) => useEntry(open, close, false)
export const useBackToCloseWindow = (open: boolean, close: () => void) => useEntry(open, close, true)

function useEntry(open: boolean, close: () => void, isWindow: boolean) {
  const closeNow = useEffectEvent(close)
  const opener = useRef<Element>(null)

  // Before what opens takes the focus.
  useLayoutEffect(() => {
    if (open) opener.current = document.activeElement
  }, [open])
  useEffect(() => {
    if (!open) return
    let overlay: Overlay | undefined
    // A page whose code has come already opens before the router has noted where it is.
    const opening = setTimeout(() => {
      const entry = currentEntry()
      overlay = {page: entry?.id, isWindow, close: () => closeNow()}
      overlays.push(overlay)
      if (!entry?.overlay && !arrival) lay(entry)
    })
    return () => {
      clearTimeout(opening)
      if (overlay) overlays.splice(overlays.indexOf(overlay), 1)
      // After a finger it would be a field at times, which brings a phone's keyboard.
      const isByKeys =
        document.documentElement.matches('[data-keys]') && document.activeElement === document.body
      if (isByKeys && opener.current instanceof HTMLElement) opener.current.focus({preventScroll: true})
    }
  }, [open, isWindow])
}
