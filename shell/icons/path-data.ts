// Each piece takes the blanks behind it along. The phone's parser knows these four blanks only.
const START = /[ \t\r\n]*(?=m)/iy
const COMMAND = /([mlhvcsqtaz])[ \t\r\n]*/iy
const NUMBER = /[+-]?(?:\d+\.?\d*|\.\d+)(?:e[+-]?\d+)?[ \t\r\n]*,?[ \t\r\n]*/iy
const FLAG = /[01],?[ \t\r\n]*/y

const one = [NUMBER]
const two = [NUMBER, NUMBER]
const four = [...two, ...two]
const operands: Record<string, RegExp[]> = {
  m: two,
  l: two,
  t: two,
  h: one,
  v: one,
  s: four,
  q: four,
  c: [...four, ...two],
  a: [...two, NUMBER, FLAG, FLAG, ...two],
  z: [],
}

/** Whether the phone can draw this path. Its SVG parser ends the whole app over one that it can't read. */
export function isPathData(text: string) {
  let position = 0
  function read(piece: RegExp) {
    piece.lastIndex = position
    const match = piece.exec(text)
    if (match) position = piece.lastIndex
    return match
  }

  if (!read(START)) return false
  let expected: RegExp[] = []
  while (position < text.length) {
    const command = read(COMMAND)
    if (command) expected = operands[command[1]!.toLowerCase()]!
    // Further operands repeat the last command, which a closing one can't be.
    else if (!expected.length) return false
    for (const piece of expected) {
      const operand = read(piece)
      if (!operand || !Number.isFinite(Math.fround(parseFloat(operand[0])))) return false
    }
  }
  return true
}
