/** Tells in a browser how far a finger has pulled a list down from its top, and where it lets go. */
export function followPulls(
  list: HTMLElement,
  onPull: (way: number) => void,
  onRelease: (way: number) => void,
  signal: AbortSignal,
) {
  let start: Touch | undefined
  let isPulled = false
  let way = 0

  const begin = ({touches}: TouchEvent) => (start = touches.length === 1 ? touches[0] : undefined)
  function move(event: TouchEvent) {
    const [touch] = event.touches
    if (!start || !touch) return
    way = Math.max(0, touch.clientY - start.clientY)
    // Once the browser scrolls, or a swipe to the side has begun, nobody pulls any more.
    isPulled ||= event.cancelable && way > Math.abs(touch.clientX - start.clientX)
    if (!isPulled) return
    event.preventDefault()
    onPull(way)
  }
  function end() {
    if (isPulled) onRelease(way)
    isPulled = false
  }
  // The browser waits for whoever may hold its scrolling back, so nobody listens but where a pull can begin.
  function watchTop() {
    if (list.scrollTop <= 0) list.addEventListener('touchmove', move, {passive: false, signal})
    else list.removeEventListener('touchmove', move)
  }

  watchTop()
  // Else the browser would load the whole page anew.
  list.style.overscrollBehaviorY = 'contain'
  list.addEventListener('scroll', watchTop, {passive: true, signal})
  list.addEventListener('touchstart', begin, {passive: true, signal})
  list.addEventListener('touchend', end, {signal})
  list.addEventListener('touchcancel', end, {signal})
}
