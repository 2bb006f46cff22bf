/** A figure as screens show it. One that was not read yet is no zero: that would frighten its owner. */
export const knownFigure = (figure?: string | number) => figure ?? '—'
