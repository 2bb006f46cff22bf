type TextBox = {
  fontSize: number
  width: number
  /** For a text of several lines: how many there may be, how high each is, and the room for them. */
  lines?: {most: number; lineHeight: number; height: number}
}

/** Chinese characters are as wide as the font is high. The others are taken as in the widest of the usual fonts. */
const widthInEms = (text: string) =>
  [...text].reduce((sum, character) => {
    if (' /.·'.includes(character)) return sum + 0.37
    return sum + (character < '\u2e80' ? 0.7 : 1)
  }, 0)

/**
 * By how much a text must shrink to fit its box. It is reckoned from the characters, because the browser
 * can't shrink a text by itself, and so that a card looks the same everywhere from its first frame.
 */
export function fittingScale(text: string, {fontSize, width, lines}: TextBox) {
  const ems = widthInEms(text)
  const scales = [width / (ems * fontSize)]
  for (let count = 2; lines && count <= lines.most; count++) {
    // Each line but the last may end with room for less than a character.
    const byWidth = (count * width) / ((ems + count - 1) * fontSize)
    const byHeight = lines.height / (count * lines.lineHeight)
    scales.push(Math.min(byWidth, Math.max(0.75, byHeight)))
  }
  // Beyond three quarters it gets small, but a price without its last digits is another price.
  return Math.min(1, Math.max(0.4, ...scales))
}
