import type {PlanePoint} from '@/api/schema/land/land-geometry'

type Stops = readonly (readonly [offset: number, color: string])[]
/** Colours that change from one point to another, or from a middle outward. */
export type Gradient =
  {from: PlanePoint; to: PlanePoint; stops: Stops} | {center: PlanePoint; radius: number; stops: Stops}

/** A piece of a drawing that the phone and the browser paint alike. */
export type Shape = {
  /** In the words of SVG. */
  path: string
  /** Where the path's origin stands. */
  at?: PlanePoint
  scale?: number
  /** Of the height alone. */
  squeeze?: number
  /** How far it reaches around `at`: what lies out of the picture is left out. */
  box?: {left: number; top: number; right: number; bottom: number}
  /** An outline that nothing is painted beyond. */
  clip?: string
  fill?: string | Gradient
  /** Rings inside of others are holes. */
  hasHoles?: boolean
  stroke?: string | Gradient
  strokeWidth?: number
  dash?: readonly number[]
  /** Round ends and corners of lines. */
  isRound?: boolean
  opacity?: number
}

/** A part of the plane, and how many points of the screen a unit of it takes. */
export type Frame = {x: number; y: number; width: number; height: number; scale: number}

export const isInFrame = ({box, at: [x, y] = [0, 0]}: Shape, frame: Frame) =>
  !box ||
  (x + box.right >= frame.x &&
    x + box.left <= frame.x + frame.width &&
    y + box.bottom >= frame.y &&
    y + box.top <= frame.y + frame.height)

export const pathOf = (lines: readonly (readonly PlanePoint[])[], isClosed: boolean) =>
  lines
    .map((line) => {
      const points = line.map(([x, y]) => `${Math.round(x * 100) / 100} ${Math.round(y * 100) / 100}`)
      return `M${points.join('L')}${isClosed ? 'Z' : ''}`
    })
    .join('')
