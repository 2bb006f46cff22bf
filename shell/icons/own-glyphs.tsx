/*
 * Draws icons in a 24 by 24 box, nearly all as one path filled by the even-odd rule: a piece
 * inside another becomes a hole, pieces side by side both stay filled. Each piece starts with an
 * absolute M, so the strings can be joined without a separator. They are joined as the module
 * loads, so a piece has to stand above the icon that uses it.
 */
import Svg, {Path, Rect} from 'react-native-svg'
import {glyph} from './glyph'

/** One filled shape, whose inner outlines are holes, and at most one line beside it. */
function filled(shape: string, line?: string) {
  // The line has no fill of its own and takes "none" from the Svg; otherwise the area it spans
  // would be filled black.
  return glyph((props) => (
    <Svg viewBox="0 0 24 24" fill="none" {...props}>
      <Path d={shape} fill="currentColor" fillRule="evenodd" />
      {line && <Path d={line} stroke="currentColor" strokeWidth={1.5} strokeLinecap="round" />}
    </Svg>
  ))
}

/**
 * Two half turns, since an arc that ends where it starts is not drawn. oval(8.25, 12, 7.75) starts
 * at x 0.5, goes 15.5 right to 16 and the same way back.
 */
const oval = (x: number, y: number, rx: number, ry = rx) =>
  `M${x - rx} ${y}a${rx} ${ry} 0 1 0 ${2 * rx} 0a${rx} ${ry} 0 1 0 ${-2 * rx} 0Z`

const scallopedRim =
  'M15.17 2.25A4.2 4.2 0 0 1 20.29 5.98A4.2 4.2 0 0 1 22.25 12A4.2 4.2 0 0 1 20.29 18.02A4.2 4.2 0 0 1 15.17 21.75A4.2 4.2 0 0 1 8.83 21.75A4.2 4.2 0 0 1 3.71 18.02A4.2 4.2 0 0 1 1.75 12A4.2 4.2 0 0 1 3.71 5.98A4.2 4.2 0 0 1 8.83 2.25A4.2 4.2 0 0 1 15.17 2.25Z'
const checkMark =
  'M7.28 11.68A.95 .95 0 0 1 8.62 11.68L10.62 13.68A.12 .12 0 0 0 10.8 13.67L15.44 8.47A.95 .95 0 0 1 16.86 9.73L11.46 15.78A.95 .95 0 0 1 10.08 15.82L7.28 13.02A.95 .95 0 0 1 7.28 11.68Z'
export const BadgeCheckSolid = filled(scallopedRim + checkMark)

export const BellSolid = filled(
  'M12 1.25C7.8 1.25 4.75 4.35 4.75 8.4V11.3C4.75 12.6 4.3 13.75 3.45 14.7L2.3 16C1.3 17.15 2.1 18.9 3.6 18.9H20.4C21.9 18.9 22.7 17.15 21.7 16L20.55 14.7C19.7 13.75 19.25 12.6 19.25 11.3V8.4C19.25 4.35 16.2 1.25 12 1.25Z',
  'M9.4 21.5C10.05 22.15 10.95 22.5 12 22.5C13.05 22.5 13.95 22.15 14.6 21.5',
)

/**
 * The outer arc mirrors the circle beside it and ends at x 23.5. The inner one has that circle's
 * centre but radius 9.15 instead of 7.75, which leaves an even gap of 1.4.
 */
const crescent = 'M13.58 4.56A7.75 7.75 0 1 1 13.58 19.44A9.15 9.15 0 0 0 13.58 4.56Z'
export const CircleBadge2Fill = filled(oval(8.25, 12, 7.75) + crescent)

// The ribbon is the gap between the halves.
const lid =
  'M1.75 8.4A1.4 1.4 0 0 1 3.15 7H11.2V11.4H3.15A1.4 1.4 0 0 1 1.75 10ZM12.8 7H20.85A1.4 1.4 0 0 1 22.25 8.4V10A1.4 1.4 0 0 1 20.85 11.4H12.8Z'
const box =
  'M3.25 12.9H11.2V22.5H5.45A2.2 2.2 0 0 1 3.25 20.3ZM12.8 12.9H20.75V20.3A2.2 2.2 0 0 1 18.55 22.5H12.8Z'
const leftLoop =
  'M12 6.2C10.9 3.3 9.3 1.5 7.4 1.5C5.95 1.5 4.9 2.55 4.9 3.85C4.9 5.25 6 6.2 7.6 6.2ZM9.9 4.7H7.6C6.85 4.7 6.4 4.35 6.4 3.85C6.4 3.35 6.8 3 7.4 3C8.3 3 9.2 3.6 9.9 4.7Z'
/**
 * The left loop mirrored at x 12: each x becomes 24 - x, so a change to one belongs in both. The
 * second outline in each is its hole.
 */
const rightLoop =
  'M12 6.2C13.1 3.3 14.7 1.5 16.6 1.5C18.05 1.5 19.1 2.55 19.1 3.85C19.1 5.25 18 6.2 16.4 6.2ZM14.1 4.7H16.4C17.15 4.7 17.6 4.35 17.6 3.85C17.6 3.35 17.2 3 16.6 3C15.7 3 14.8 3.6 14.1 4.7Z'
export const GiftSolid = filled(lid + box + leftLoop + rightLoop)

/**
 * Outlined, so it doesn't go through `filled`. The steps of .01 are keys: round caps turn so short
 * a line into a dot.
 */
export const KeyboardIcon = glyph((props) => (
  <Svg viewBox="0 0 24 24" fill="none" {...props}>
    <Rect x={2.75} y={5.75} width={18.5} height={12.5} rx={2.5} stroke="currentColor" />
    <Path
      d="M6.5 9.75h.01M9.25 9.75h.01M12 9.75h.01M14.75 9.75h.01M17.5 9.75h.01M8.5 14.5h7"
      stroke="currentColor"
      strokeLinecap="round"
    />
  </Svg>
))

const padlock = 'M6 14.5A2 2 0 0 1 8 12.5H16A2 2 0 0 1 18 14.5V18.5A2 2 0 0 1 16 20.5H8A2 2 0 0 1 6 18.5Z'
/**
 * Lies wholly within the padlock's body; any part beyond its edge would be filled instead of cut
 * out.
 */
const keyhole =
  'M12 14.6A1.3 1.3 0 0 0 11.35 17.02V17.9A.65 .65 0 0 0 12.65 17.9V17.02A1.3 1.3 0 0 0 12 14.6Z'
export const LockSolid = filled(padlock + keyhole, 'M8.25 12.5V8.25A3.75 3.75 0 0 1 15.75 8.25V12.5')

export const MessageFill = filled(
  'M8.24 20.12A11 9.6 0 1 0 2.29 15.61C3.43 17.49 3.35 19.6 1.95 21.25C1.45 21.85 1.85 22.7 2.6 22.65C5 22.5 7 21.7 8.24 20.12Z',
)

const lips =
  'M1.75 12.1C4.6 8.5 7.6 6.9 9.6 6.9C10.7 6.9 11.3 7.7 12 7.7C12.7 7.7 13.3 6.9 14.4 6.9C16.4 6.9 19.4 8.5 22.25 12.1C19.7 16.1 15.9 18.1 12 18.1C8.1 18.1 4.3 16.1 1.75 12.1Z'
const smile =
  'M5.4 12C7.8 11.4 9.9 11.3 12 11.7C14.1 11.3 16.2 11.4 18.6 12C16.4 13.1 14.2 13.6 12 13.6C9.8 13.6 7.6 13.1 5.4 12Z'
export const MouthFill = filled(lips + smile)

const disc = oval(12, 12, 10.75)
/**
 * Head and shoulders must not overlap, or the shared part would be filled again. The head ends at
 * y 12.75, the shoulders begin at 14.2.
 */
export const PersonCropCircleFill = filled(disc + oval(12, 9, 3.35, 3.75) + oval(12, 17.35, 6.1, 3.15))

/**
 * One outline around both bars. Two crossing bars would fill the middle again, where they overlap.
 */
const plus =
  'M11.05 7.55a.95 .95 0 0 1 1.9 0v3.5h3.5a.95 .95 0 0 1 0 1.9h-3.5v3.5a.95 .95 0 0 1 -1.9 0v-3.5h-3.5a.95 .95 0 0 1 0 -1.9h3.5Z'
export const PlusCircleFill = filled(disc + plus)

export const StarFilled = filled(
  'M10.8 2.53A1.35 1.35 0 0 1 13.2 2.53L15.64 7.34A.9 .9 0 0 0 16.31 7.82L21.64 8.65A1.35 1.35 0 0 1 22.38 10.94L18.56 14.75A.9 .9 0 0 0 18.3 15.53L19.16 20.85A1.35 1.35 0 0 1 17.21 22.27L12.41 19.81A.9 .9 0 0 0 11.59 19.81L6.79 22.27A1.35 1.35 0 0 1 4.84 20.85L5.7 15.53A.9 .9 0 0 0 5.44 14.75L1.62 10.94A1.35 1.35 0 0 1 2.36 8.65L7.69 7.82A.9 .9 0 0 0 8.36 7.34Z',
)
