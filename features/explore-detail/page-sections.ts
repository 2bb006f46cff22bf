export const pageSections = {content: '内容', requirements: '履约', publisher: '发布'}
export type SectionKey = keyof typeof pageSections

/** The last section that begins above a height of the page. */
export function sectionAt(height: number, tops: Record<SectionKey, number>): SectionKey {
  'worklet'
  if (tops.publisher <= height) return 'publisher'
  return tops.requirements <= height ? 'requirements' : 'content'
}
