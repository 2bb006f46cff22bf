/*
 * Turns land, water, rivers, roads, villages and parcels into plain Shape records: a path with its
 * colours and line widths and, for what is not empty land, a bounding box. Nothing is painted
 * here. Features and parcels are shifted from world pixels to a centre that the caller passes, so
 * the shapes of one drawing must share that centre. Each list runs from the lowest layer to the
 * highest. Feature shapes are kept between calls, parcel shapes are built anew.
 */
import {boxAround, leftPolygon, type PlanePoint, projectMapPoint} from '@/api/schema/land/land-geometry'
import type {ProjectedParcel} from '@/api/schema/land/land-layout'
import {tenure} from '@/api/schema/land/land-parcel'
import {type MapFeature, simplifyMapLine, type WorldRect} from '@/api/schema/land/map-features'
import {groundGlow, groundLines} from './ground-shape'
import {landColors} from './land-colors'
import type {ParcelVisualTheme} from './parcel-visual-theme'
import {pathOf, type Shape} from './shape'
import {HOUSE_HEIGHT, HOUSE_WIDTH, houseCorners, villageGround, villageScale} from './village-shape'

/** How much a box reaches over an outline for the width of its line. */
const EDGE = 10
const widened = ({left, top, right, bottom}: ReturnType<typeof boxAround>) => ({
  left: left - EDGE,
  top: top - EDGE,
  right: right + EDGE,
  bottom: bottom + EDGE,
})

/** The empty land. `bounds` are counted from the map's middle. */
export function groundShapes({x, y, width, height}: WorldRect, dark: boolean): Shape[] {
  const {ground, line} = landColors(dark)
  const path = `M${x} ${y}h${width}v${height}h${-width}Z`
  const {stops, opacity, ...glow} = groundGlow
  // The glow's place and radius are shares of the bounds, the radius of the longer side, so the
  // glow grows with the land. The ground lines keep their own fixed coordinates.
  const center: PlanePoint = [x + glow.x * width, y + glow.y * height]
  return [
    {path, fill: ground},
    ...(dark ? [{path, opacity, fill: {center, radius: glow.radius * Math.max(width, height), stops}}] : []),
    ...groundLines.map((wave) => ({path: wave, stroke: line, strokeWidth: 2, opacity: 0.2})),
  ]
}

/**
 * Brings every geometry to one flat list of lines. Rings of polygons count as lines, holes
 * included, and a point gives an empty list.
 */
const linesOf = ({geometry}: MapFeature) => {
  if (geometry.type === 'LineString') return [geometry.coordinates]
  if (geometry.type === 'MultiLineString' || geometry.type === 'Polygon') return geometry.coordinates
  return geometry.type === 'MultiPolygon' ? geometry.coordinates.flat() : []
}

const waterColors = (dark: boolean) =>
  dark
    ? {fill: '#465e62', shore: '#526c70', river: '#526c70', road: '#909096', roadOpacity: 0.55}
    : {fill: '#abc6c0', shore: '#88aba7', river: '#8aaea9', road: '#ffffff', roadOpacity: 0.8}

function lookOf({kind, roadClass = '', tunnel}: MapFeature['properties'], dark: boolean): Partial<Shape> {
  const colors = waterColors(dark)
  if (kind === 'water') return {fill: colors.fill, hasHoles: true, stroke: colors.shore, strokeWidth: 2}
  if (kind === 'river') return {stroke: colors.river, strokeWidth: 7, isRound: true}
  // The pattern is bound to the start only, so a class such as primary_link is major too and gets
  // a width of 8. A road without a class gets 4.
  const isMajor = /^(motorway|trunk|primary|secondary)/.test(roadClass)
  const opacity = tunnel === 'yes' ? 0.35 : colors.roadOpacity
  return {stroke: colors.road, strokeWidth: isMajor ? 8 : 4, isRound: true, opacity}
}

/**
 * Lowest first. A feature of a kind that is not listed here, such as a village, gets no shape from
 * featureShapes.
 */
const order = ['water', 'river', 'road']

function featureShape(feature: MapFeature, [centerX, centerY]: PlanePoint, dark: boolean, tolerance: number) {
  const lines = linesOf(feature).map((line) => {
    const points = line.map(([longitude, latitude]): PlanePoint => {
      const [x, y] = projectMapPoint({longitude, latitude})
      return [x - centerX, y - centerY]
    })
    // The points are projected by now, so the tolerance is in world pixels and not in degrees. At
    // 1 or less the line keeps all its points.
    return tolerance > 1 ? simplifyMapLine(points, tolerance) : points
  })
  return {
    path: pathOf(lines, feature.properties.kind === 'water'),
    box: widened(boxAround(lines.flat())),
    ...lookOf(feature.properties, dark),
  }
}

/** Each page of the map comes with all that came before it. */
const known = new WeakMap<MapFeature, {key: string; shape: Shape}>()

/** Water below rivers below roads. What is closer to a line than `tolerance` world pixels is left out. */
export function featureShapes(
  features: readonly MapFeature[],
  center: PlanePoint,
  dark: boolean,
  tolerance: number,
): Shape[] {
  // The key must hold everything besides the feature that changes its shape: centre [100, 200],
  // dark and tolerance 2 give "100,200 true 2". Only the last shape of a feature is kept, so a new
  // key replaces it. Features are told apart by identity: one changed in place would keep its old
  // shape.
  const key = `${center} ${dark} ${tolerance}`
  const shapeOf = (feature: MapFeature) => {
    const last = known.get(feature)
    if (last?.key === key) return last.shape
    const shape = featureShape(feature, center, dark, tolerance)
    known.set(feature, {key, shape})
    return shape
  }
  return order.flatMap((kind) => features.filter(({properties}) => properties.kind === kind).map(shapeOf))
}

/**
 * All houses are one path, built once, because neither the scheme nor the place changes it.
 * Colours and position are added in villageShapes.
 */
const housesPath = houseCorners
  .map(([left, top]) => `M${left} ${top}h${HOUSE_WIDTH}v${HOUSE_HEIGHT}h${-HOUSE_WIDTH}Z`)
  .join('')

/** A village without its name. */
export function villageShapes(at: PlanePoint, dark: boolean): Shape[] {
  const colors = landColors(dark)
  const place = {at, scale: villageScale(), box: {left: -150, top: -150, right: 150, bottom: 150}}
  return [
    {...place, path: villageGround, fill: colors.village, stroke: colors.villageEdge, strokeWidth: 5},
    {...place, path: housesPath, fill: colors.house, stroke: colors.houseEdge},
  ]
}

/** The part of an outline between two upright lines. */
export function bandOf(shape: readonly PlanePoint[], from: number, to: number): PlanePoint[] {
  // leftPolygon limits the right side only, so the left limit is cut in a mirror: x becomes -x,
  // the cut is made at -from, and the result is turned back. For 100 to 300, the first cut keeps x
  // up to 300 and the second keeps -300 to -100. An infinite limit skips its cut.
  const mirrored = (ring: readonly PlanePoint[]) => ring.map(([x, y]): PlanePoint => [-x, y])
  const left = Number.isFinite(to) ? leftPolygon(shape, to) : [...shape]
  return Number.isFinite(from) ? mirrored(leftPolygon(mirrored(left), -from)) : left
}

const HATCH_STEP = 26
const DOT_STEP = 25

function hatching({minX, minY, width, height}: ProjectedParcel) {
  // A line joins two points equally far from the top left corner, so it slants by 45 degrees. The
  // bottom right corner is met at a reach of width plus height: a box of 100 by 56 needs 156 / 26
  // = 6 lines. They run beyond the box, so the caller has to clip them.
  const count = Math.ceil((width + height) / HATCH_STEP)
  return Array.from({length: count}, (_, index) => {
    const reach = (index + 1) * HATCH_STEP
    return `M${minX} ${minY + reach}L${minX + reach} ${minY}`
  }).join('')
}

/** Lines too short to see, whose round ends are the dots. */
function dots({minX, minY, width, height}: ProjectedParcel) {
  const columns = Math.ceil(width / DOT_STEP)
  const rows = Math.ceil(height / DOT_STEP)
  // Dots are counted row by row and sit in the middle of their cells. A box of 60 by 40 has 3
  // columns and 2 rows, and index 4 lands at 37.5, 37.5 from the corner. The last column is at
  // 62.5, outside the box, so this needs a clip as well.
  return Array.from({length: columns * rows}, (_, index) => {
    const x = minX + ((index % columns) + 0.5) * DOT_STEP
    const y = minY + (Math.floor(index / columns) + 0.5) * DOT_STEP
    return `M${x} ${y}h0.01`
  }).join('')
}

/** A parcel with its leased and rented-out bands. A draft is dashed. */
export function parcelShapes(
  item: ProjectedParcel,
  [centerX, centerY]: PlanePoint,
  theme: ParcelVisualTheme,
  draft?: {dark: boolean},
): Shape[] {
  // Both cuts are upright lines in the coordinates of the outline: leased land lies between cut
  // and rentCut, rented-out land from rentCut to the right end.
  const {shape, minX, minY, width, height, cut, rentCut} = item
  const {leased, rented} = tenure(item.parcel)
  const place = {
    at: [item.x - centerX, item.y - centerY] as PlanePoint,
    box: widened({left: minX, top: minY, right: minX + width, bottom: minY + height}),
  }
  const outline = pathOf([shape], true)
  // Fills, patterns and dividers are all weakened by the theme's layerOpacity: 0.56 * 0.42 makes
  // about 0.24 for the light hatch. The outline takes the bare place instead and is not weakened.
  const layer = (opacity: number) => ({...place, opacity: theme.layerOpacity * opacity})
  const band = (from: number, to: number) => pathOf([bandOf(shape, from, to)], true)
  const shapes: Shape[] = [{...layer(theme.fillOpacity), path: outline, fill: theme.fill}]
  if (leased > 0) {
    const path = band(cut, rentCut)
    shapes.push(
      {...layer(theme.leasedTintOpacity), path, fill: theme.leasedTint},
      {
        ...layer(theme.hatchOpacity),
        path: hatching(item),
        clip: path,
        stroke: theme.hatch,
        strokeWidth: theme.hatchWidth,
      },
    )
  }
  if (rented > 0) {
    const path = band(rentCut, Infinity)
    shapes.push(
      {...layer(theme.rentedTintOpacity), path, fill: theme.rentedTint},
      {
        ...layer(theme.dotOpacity),
        path: dots(item),
        clip: path,
        stroke: theme.dot,
        strokeWidth: 2 * theme.dotRadius,
        isRound: true,
      },
    )
  }
  // The set draws two equal cuts once. A cut within 3.5 of either side is left out, since it would
  // run along the edge: with minX 0 and width 200, one at 3 is dropped and one at 50 is drawn.
  if (theme.showDividers)
    for (const x of new Set([cut, rentCut]))
      if (x > minX + 3.5 && x < minX + width - 3.5)
        shapes.push({
          ...layer(0.7),
          path: `M${x} ${minY}v${height}`,
          clip: outline,
          stroke: theme.divider,
          strokeWidth: 2.5,
        })
  // The outline comes last, so that no fill or pattern covers it.
  shapes.push(
    draft
      ? {...place, path: outline, stroke: draft.dark ? '#f0f3e8' : '#3c5140', strokeWidth: 2, dash: [14, 10]}
      : {...place, path: outline, stroke: theme.border, strokeWidth: theme.borderWidth},
  )
  return shapes
}
