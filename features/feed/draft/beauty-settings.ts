/*
 * Keeps the strengths of the beauty effects, the list of settings to choose from and the test of
 * whether any is in use. Zero is off throughout: missing settings, an empty object and
 * `EMPTY_BEAUTY_SETTINGS` all count as not beautified, while a single value above zero is enough.
 */
import type {BeautySettings} from '@/platform/pictures/look-shader'

export type {BeautySettings}

export const EMPTY_BEAUTY_SETTINGS: Readonly<BeautySettings> = {
  smooth: 0,
  whiten: 0,
  rosy: 0,
  clarity: 0,
  slimFace: 0,
  bigEyes: 0,
  nose: 0,
  mouth: 0,
}

export type BeautyItem = {
  /**
   * Must be a key of the shader's settings, or the entry won't compile. A setting without an entry
   * isn't noticed.
   */
  key: keyof BeautySettings
  group: 'skin' | 'shape'
  label: string
  icon: string
}

export const BEAUTY_ITEMS: readonly BeautyItem[] = [
  {key: 'smooth', group: 'skin', label: '磨皮', icon: 'drop.fill'},
  {key: 'whiten', group: 'skin', label: '美白', icon: 'sun.max.fill'},
  {key: 'rosy', group: 'skin', label: '红润', icon: 'heart.fill'},
  {key: 'clarity', group: 'skin', label: '清晰', icon: 'sparkles'},
  {key: 'slimFace', group: 'shape', label: '瘦脸', icon: 'face.smiling'},
  {key: 'bigEyes', group: 'shape', label: '大眼', icon: 'eye.fill'},
  {key: 'nose', group: 'shape', label: '鼻子', icon: 'triangle'},
  {key: 'mouth', group: 'shape', label: '嘴型', icon: 'mouth.fill'},
]

/** Whether anything of it shows. */
export const isBeautified = (settings?: Partial<BeautySettings>) =>
  Object.values(settings ?? {}).some((value) => value > 0)
