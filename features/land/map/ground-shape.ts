/** Faint lines in the empty land above and below the village, each one gentle wave. */
export const groundLines = [
  'M-1100 -560C-800 -640 -500 -640 -200 -600S770 -440 1110 -490',
  'M-1100 -530C-800 -606 -490 -606 -190 -567S775 -402 1110 -453',
  'M-1100 -498C-800 -572 -480 -572 -180 -534S780 -364 1110 -416',
  'M-1100 420C-800 330 -500 340 -200 400S770 580 1110 510',
  'M-1100 454C-800 364 -500 374 -200 434S770 614 1110 544',
]

/** In the dark scheme the ground is a little lighter toward its upper left. */
export const groundGlow = {
  x: 0.38,
  y: 0.28,
  radius: 0.85,
  opacity: 0.55,
  stops: [
    [0, '#303033'],
    [0.55, '#222225'],
    [1, '#151518'],
  ],
} as const
