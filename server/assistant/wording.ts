/**
 * Joins strings into numbered lines, or into one sentence without empty parts.
 */
export const numbered = (lines: string[]) => lines.map((line, index) => `${index + 1}. ${line}`).join('\n')
export const listed = (parts: string[]) => `${parts.filter(Boolean).join('，')}。`
