/** Four rows (red, green, blue, alpha) of five columns; the last column is an offset from 0 to 1. */
export type ColorMatrix = readonly number[]

/** Whole numbers from 0 to 100. */
export type BeautySettings = Record<
  'smooth' | 'whiten' | 'rosy' | 'clarity' | 'slimFace' | 'bigEyes' | 'nose' | 'mouth',
  number
>

/** What a photo or film is drawn with: colours, and how far faces are made more beautiful. */
export type Look = {matrix?: ColorMatrix; beauty?: BeautySettings}
