import type {PlanePoint} from '@/api/schema/land/land-geometry'
import type {ProjectedParcel} from '@/api/schema/land/land-layout'
import type {WorldRect} from '@/api/schema/land/map-features'

/** The view is so many units wide, whatever its size on the screen. */
export const VIEW_WIDTH = 600
const LARGEST_SCALE = 2.5

/** `x` and `y` are the view's top-left corner in world pixels, `scale` tells how many units one of them takes. */
export type LandCamera = {x: number; y: number; scale: number}

/** Keeps what is seen inside the map. */
export function constrainLandCamera(camera: LandCamera, bounds: WorldRect, viewHeight: number): LandCamera {
  'worklet'
  const least = Math.max(VIEW_WIDTH / bounds.width, viewHeight / bounds.height)
  const scale = Math.max(least, Math.min(LARGEST_SCALE, camera.scale))
  return {
    x: Math.max(bounds.x, Math.min(bounds.x + bounds.width - VIEW_WIDTH / scale, camera.x)),
    y: Math.max(bounds.y, Math.min(bounds.y + bounds.height - viewHeight / scale, camera.y)),
    scale,
  }
}

/** The village stands in the middle, a little below half the height: panels cover the bottom. */
export function initialLandCamera([x, y]: PlanePoint, width: number, height: number): LandCamera {
  const upper = (height / (width / VIEW_WIDTH)) * 0.6
  const scale = Math.min(0.55, upper / 950)
  return {x: x - VIEW_WIDTH / 2 / scale, y: y - upper / scale, scale}
}

/** Shows one parcel whole, in the part of the view that stays free. */
export function parcelFocusCamera(
  {x, y, width: parcelWidth, height: parcelHeight}: Pick<ProjectedParcel, 'x' | 'y' | 'width' | 'height'>,
  width: number,
  height: number,
  topInset: number,
): LandCamera {
  const unit = width / VIEW_WIDTH
  const top = topInset + 24
  const bottom = Math.max(top + 60, height - 28)
  const scale = Math.min(1.5, (width - 64) / (parcelWidth * unit), (bottom - top) / (parcelHeight * unit))
  return {x: x - VIEW_WIDTH / 2 / scale, y: y - (top + bottom) / 2 / unit / scale, scale}
}

/** Grows a rectangle around its middle until its height is `aspect` times its width. */
export function overviewMapBounds({x, y, width, height}: WorldRect, aspect: number): WorldRect {
  const newWidth = Math.max(width, height / aspect)
  const newHeight = Math.max(height, width * aspect)
  return {
    x: x - (newWidth - width) / 2,
    y: y - (newHeight - height) / 2,
    width: newWidth,
    height: newHeight,
  }
}
