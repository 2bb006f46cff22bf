/**
 * A location text names region, township, village and what lies in it, as far as they are known. What people call
 * the place is the village; the rest tells where that is.
 */
export function locationParts(location: string) {
  const parts = pieces(location, /·/)
  const region = parts.length > 1 ? (parts.shift() ?? '') : ''
  const rest = pieces(parts.join('·'), /[·，,]/)
  const at = Math.max(
    0,
    rest.findIndex((piece) => piece.includes('村')),
  )
  const towns = rest.slice(0, at)
  const detail = rest.slice(at + 1).join(', ')
  const surroundings = [...towns, detail, /[县区市]/.test(region) ? region : '']
  return {
    region,
    towns,
    village: rest[at] ?? '',
    detail,
    surroundings: surroundings.filter(Boolean).join(', '),
  }
}

const pieces = (text: string, separator: RegExp) =>
  text
    .split(separator)
    .map((piece) => piece.trim())
    .filter(Boolean)

/** An unedited detail leaves the text as it was written. */
export function withDetail(location: string, newDetail: string) {
  const {region, towns, village, detail} = locationParts(location)
  if (newDetail.trim() === detail) return location
  return [region, ...towns, village, newDetail.trim()].filter(Boolean).join('·')
}
