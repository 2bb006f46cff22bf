/** Of films that are sent: a minute then gets through a weak signal. */
export const SHORT_SIDE = 720
export const BITS_PER_SECOND = 2_500_000

type Film = {width: number; height: number; bytes: number; seconds: number}

/** Whether a film would gain by being made smaller. A little more than needed does no harm. */
export const isTooLarge = ({width, height, bytes, seconds}: Film) =>
  Math.min(width, height) > SHORT_SIDE || (bytes * 8) / Math.max(seconds, 1) > BITS_PER_SECOND * 1.4

/** The size of the smaller film. Encoders want even numbers. */
export function fittingSize(width: number, height: number) {
  const scale = Math.min(1, SHORT_SIDE / Math.min(width, height))
  const even = (side: number) => Math.max(2, Math.round((side * scale) / 2) * 2)
  return {width: even(width), height: even(height)}
}
