/** Colours of parcels: in the light scheme one for all, in the dark one a fill and its edge. */
const hues = [
  {light: '#b5f0d8', darkFill: '#355f50', darkBorder: '#a1ddbf'},
  {light: '#fff0b5', darkFill: '#66582e', darkBorder: '#e6cc85'},
  {light: '#c5e8ff', darkFill: '#35566c', darkBorder: '#a4d3ef'},
  {light: '#edd8fa', darkFill: '#584461', darkBorder: '#d1b2e1'},
  {light: '#e7f3bf', darkFill: '#505d32', darkBorder: '#c6d896'},
] as const

const lightDrawing = {
  /** Of everything that is drawn of a parcel. */
  layerOpacity: 0.56,
  fillOpacity: 1,
  borderWidth: 2.4,
  leasedTint: '#fff8dc',
  leasedTintOpacity: 0.28,
  rentedTint: '#fffaf0',
  rentedTintOpacity: 0.35,
  /** Lines over the land that is leased. */
  hatch: '#53644b',
  hatchOpacity: 0.42,
  hatchWidth: 1,
  /** Dots over the land that is rented out. */
  dot: '#566451',
  dotOpacity: 0.78,
  dotRadius: 1.3,
  divider: '#51644f',
  showDividers: false,
}
const darkDrawing: typeof lightDrawing = {
  layerOpacity: 1,
  fillOpacity: 0.94,
  borderWidth: 4,
  leasedTint: '#ead8a2',
  leasedTintOpacity: 0.12,
  rentedTint: '#101b24',
  rentedTintOpacity: 0.38,
  hatch: '#e0d9bd',
  hatchOpacity: 0.8,
  hatchWidth: 3.5,
  dot: '#d5e1e8',
  dotOpacity: 0.95,
  dotRadius: 3.6,
  divider: '#cfddd4',
  showDividers: true,
}

export type ParcelVisualTheme = typeof lightDrawing & {fill: string; border: string}

/** How a parcel looks. The map counts by its place, which it keeps, the lists by its row. */
export function parcelVisualTheme(dark: boolean, index: number): ParcelVisualTheme {
  const {light, darkFill, darkBorder} = hues[index % hues.length] ?? hues[0]
  return dark
    ? {fill: darkFill, border: darkBorder, ...darkDrawing}
    : {fill: light, border: light, ...lightDrawing}
}
