/** The first `length` units of a text. A character of two units, such as an emoji, is never cut in half. */
export function cutText(text: string, length: number): string {
  const cut = text.slice(0, length)
  return /[\uD800-\uDBFF]$/.test(cut) && cut.length < text.length ? cut.slice(0, -1) : cut
}

/** The same, with "…" in place of what is missing. */
export function shortened(text: string, length: number): string {
  const cut = cutText(text, length)
  return cut === text ? text : `${cut}…`
}
