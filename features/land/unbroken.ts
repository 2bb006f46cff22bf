/** A line may end between any two Chinese letters: these stay together. Readers are given the plain words. */
export const unbroken = (words: string) => [...words.replaceAll(' ', '\u00a0')].join('\u2060')

/** It may end a line, not begin one. */
export const SEPARATOR = '\u00a0· '
