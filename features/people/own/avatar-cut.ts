/** How a photo lies under the circle: moved by so many points from the middle, and enlarged. */
export type Place = {x: number; y: number; zoom: number}
type Size = {width: number; height: number}

const MOST_ZOOM = 4

const between = (value: number, least: number, most: number) => {
  'worklet'
  return Math.min(most, Math.max(least, value))
}

/** In points for each pixel, so that the photo just fills the circle. */
export const fittingScale = ({width, height}: Size, circle: number) => {
  'worklet'
  return Math.max(circle / width, circle / height)
}

/** The nearest place at which the photo lies under the whole circle. */
export function nearestPlace(photo: Size, circle: number, place: Place): Place {
  'worklet'
  const zoom = between(place.zoom, 1, MOST_ZOOM)
  const scale = fittingScale(photo, circle) * zoom
  const across = Math.max(0, (photo.width * scale - circle) / 2)
  const down = Math.max(0, (photo.height * scale - circle) / 2)
  return {x: between(place.x, -across, across), y: between(place.y, -down, down), zoom}
}

/** The square of the photo, in its pixels, that the circle shows. */
export function avatarCut(photo: Size, circle: number, {x, y, zoom}: Place) {
  const {width, height} = photo
  const scale = fittingScale(photo, circle) * zoom
  const side = Math.floor(Math.min(width, height, circle / scale))
  const from = (length: number, moved: number) =>
    Math.round(between(length / 2 - moved / scale - side / 2, 0, length - side))
  return {x: from(width, x), y: from(height, y), width: side, height: side}
}
