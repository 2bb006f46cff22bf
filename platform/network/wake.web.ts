/**
 * Calls the listener when the page becomes visible or the browser comes online, until the returned
 * function is called.
 */
export function onWake(listener: () => void) {
  const look = () => {
    if (document.visibilityState === 'visible') listener()
  }
  document.addEventListener('visibilitychange', look)
  window.addEventListener('online', listener)
  return () => {
    document.removeEventListener('visibilitychange', look)
    window.removeEventListener('online', listener)
  }
}
