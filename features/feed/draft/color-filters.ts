/*
 * Describes each colour filter twice: as numbers for a shader, and as a translucent colour that
 * can lie over a picture. `FILTER_SHADERS` holds the numbers by id, the presets hold order, label
 * and overlay, and both are joined once into `ACTIVITY_FILTERS` when the module loads. Lookups by
 * id go through `getActivityFilter`, which falls back to the first entry. `isFiltered` relies on
 * that: it compares the found object with the first entry itself, so a missing or unknown id
 * counts as unfiltered.
 */
import type {ColorMatrix} from '@/platform/pictures/look-shader'

export type FilterShader = {
  matrix: ColorMatrix
  tint: readonly [red: number, green: number, blue: number, alpha: number]
  grain: number
}

export type ActivityFilter = {
  id: string
  label: string
  /** Lies over a film until it is drawn through the matrix. */
  overlay: string
  shader: FilterShader
}

/**
 * The alpha row of the matrix: it takes alpha times one and nothing else, so transparency stays as
 * it was.
 */
const OPAQUE = [0, 0, 0, 1, 0]
/**
 * Joins four rows of five into one flat list of 20 numbers. A row weighs red, green, blue and
 * alpha, then adds a constant. With `invert`, a red of 0.2 becomes -1 × 0.2 + 1 = 0.8. The rows
 * are plain number arrays, so a wrong length isn't caught here.
 */
const shader = (
  red: number[],
  green: number[],
  blue: number[],
  tint: FilterShader['tint'],
  grain = 0,
): FilterShader => ({matrix: [...red, ...green, ...blue, ...OPAQUE], tint, grain})

const plain = shader([1, 0, 0, 0, 0], [0, 1, 0, 0, 0], [0, 0, 1, 0, 0], [0, 0, 0, 0])
/**
 * The weights add up to 1, so white stays white. `mono` uses this row for all three colours, which
 * makes them equal.
 */
const GREY = [0.299, 0.587, 0.114, 0, 0]

export const FILTER_SHADERS: Readonly<Record<string, FilterShader>> = {
  original: plain,
  naturalBeauty: shader(
    [0.96, 0, 0, 0, 0.035],
    [0, 0.96, 0, 0, 0.035],
    [0, 0, 0.96, 0, 0.035],
    [1, 0.52, 0.32, 0.06],
  ),
  mono: shader(GREY, GREY, GREY, [0.06, 0.06, 0.06, 0.08]),
  noir: shader(
    [1.18, 0, 0, 0, -0.08],
    [0, 1.18, 0, 0, -0.08],
    [0, 0, 1.18, 0, -0.08],
    [0.01, 0.01, 0.03, 0.2],
  ),
  sepia: shader(
    [0.393, 0.769, 0.189, 0, 0],
    [0.349, 0.686, 0.168, 0, 0],
    [0.272, 0.534, 0.131, 0, 0],
    [0.08, 0.03, 0, 0.12],
    0.015,
  ),
  warm: shader([1.05, 0, 0, 0, 0.02], [0, 1, 0, 0, 0], [0, 0, 0.9, 0, -0.01], [1, 0.35, 0.08, 0.14]),
  sunset: shader([1.1, 0, 0, 0, 0.04], [0, 0.95, 0, 0, 0], [0, 0, 0.82, 0, -0.02], [1, 0.08, 0, 0.16]),
  invert: shader([-1, 0, 0, 0, 1], [0, -1, 0, 0, 1], [0, 0, -1, 0, 1], [0, 0, 0, 0]),
  rose: shader([1.04, 0, 0, 0, 0.02], [0, 0.92, 0, 0, 0], [0, 0, 1.02, 0, 0.02], [0.9, 0.04, 0.38, 0.12]),
  cool: shader([0.94, 0, 0, 0, 0], [0, 1, 0, 0, 0], [0, 0, 1.08, 0, 0.02], [0.08, 0.32, 1, 0.12]),
  ice: shader([0.9, 0, 0, 0, 0], [0, 1.02, 0, 0, 0], [0, 0, 1.12, 0, 0.04], [0.02, 0.72, 1, 0.16]),
  forest: shader([0.92, 0, 0, 0, 0], [0, 1.04, 0, 0, 0.01], [0, 0, 0.92, 0, 0], [0.02, 0.5, 0.2, 0.14]),
  tealOrange: shader([1.08, 0, 0, 0, 0.03], [0, 1, 0, 0, 0], [0, 0, 0.9, 0, 0], [0, 0.45, 0.45, 0.12], 0.01),
  pastel: shader([0.94, 0, 0, 0, 0.04], [0, 0.94, 0, 0, 0.04], [0, 0, 0.94, 0, 0.04], [1, 0.55, 0.75, 0.08]),
  neon: shader([1.2, 0, 0, 0, 0], [0, 1.05, 0, 0, 0], [0, 0, 1.2, 0, 0.04], [0.1, 0.24, 1, 0.14]),
}

/**
 * The order is the order of `ACTIVITY_FILTERS`, and the first entry must stay the one without
 * effect, since lookups fall back to it. An id without an entry in `FILTER_SHADERS` still
 * compiles, but gets the plain shader.
 */
const presets: [id: string, label: string, overlay: string][] = [
  ['original', '原图', 'transparent'],
  ['naturalBeauty', '自然', 'rgba(255, 226, 208, 0.1)'],
  ['mono', '黑白', 'rgba(110, 110, 110, 0.42)'],
  ['noir', '暗调', 'rgba(8, 8, 14, 0.3)'],
  ['sepia', '怀旧', 'rgba(150, 104, 50, 0.3)'],
  ['warm', '暖阳', 'rgba(255, 160, 70, 0.15)'],
  ['sunset', '晚霞', 'rgba(255, 106, 50, 0.18)'],
  ['invert', '反色', 'rgba(255, 255, 255, 0.4)'],
  ['rose', '玫瑰', 'rgba(240, 80, 150, 0.14)'],
  ['cool', '清凉', 'rgba(60, 130, 255, 0.13)'],
  ['ice', '冰蓝', 'rgba(40, 180, 255, 0.17)'],
  ['forest', '森林', 'rgba(30, 140, 70, 0.15)'],
  ['tealOrange', '青橙', 'rgba(255, 150, 80, 0.13)'],
  ['pastel', '柔和', 'rgba(255, 220, 232, 0.14)'],
  ['neon', '霓虹', 'rgba(120, 70, 255, 0.16)'],
]

/** The first one stands for no filter. */
export const ACTIVITY_FILTERS: readonly ActivityFilter[] = presets.map(([id, label, overlay]) => ({
  id,
  label,
  overlay,
  shader: FILTER_SHADERS[id] ?? plain,
}))

/** An unknown one is none. */
export const getActivityFilter = (id?: string) =>
  ACTIVITY_FILTERS.find((filter) => filter.id === id) ?? (ACTIVITY_FILTERS[0] as ActivityFilter)

export const getNativeFilterShaderParams = (id?: string) => getActivityFilter(id).shader

/** Whether a filter shows at all. */
export const isFiltered = (id?: string) => getActivityFilter(id) !== ACTIVITY_FILTERS[0]
