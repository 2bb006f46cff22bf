const woken = new Set<() => void>()

export function onWake(listener: () => void) {
  woken.add(listener)
  return () => void woken.delete(listener)
}

/** As when a phone comes out of the pocket. */
export const wakeDevice = () => woken.forEach((listener) => listener())
