/** What a screen says of a figure or a list. One that was not read yet is no zero: that would frighten its owner. */
export const knownFigure = <Figure extends string | number>(figure?: Figure) => figure ?? '—'
