/** A village's symbol, around its point. */
export const villageGround = 'M-85 -45L-14 -80L78 -50L87 34L20 80L-82 44Z'
export const HOUSE_WIDTH = 20
export const HOUSE_HEIGHT = 14
/**
 * Four rows of four. No pair of left and top occurs twice, so the marker can use it as key.
 */
export const houseCorners = [-48, -23, 2, 27].flatMap((top) =>
  [-65, -28, 1, 38].map((left) => [left, top] as const),
)

export const villageScale = (isHome = false) => (isHome ? 1.8 : 1.55)
