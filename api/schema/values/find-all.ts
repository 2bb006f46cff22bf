/** All that the pattern finds. The engine of phones forgets the named groups in what `matchAll` finds. */
export function findAll(text: string, pattern: RegExp) {
  const seeker = new RegExp(pattern, `g${pattern.flags.replace('g', '')}`)
  const found: RegExpExecArray[] = []
  for (let next = seeker.exec(text); next; next = seeker.exec(text)) {
    found.push(next)
    if (!next[0]) seeker.lastIndex++
  }
  return found
}
