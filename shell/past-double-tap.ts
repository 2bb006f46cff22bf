/** Longer than the pause between the taps of people who tap everything twice. */
const DOUBLE_TAP_MS = 600

/** Ends when a second tap has passed too: it must not hit what comes up in place of the pressed button. */
export async function pastDoubleTap<T>(work: Promise<T>): Promise<T> {
  const pause = new Promise((resolve) => setTimeout(resolve, DOUBLE_TAP_MS))
  return work.finally(() => pause)
}
