/*
 * Fills in the cover fields at once from the draft's own text, then lets the server's polished
 * version improve them when it arrives. What the person has set is filtered out of both later
 * edits by besideOwn. The suggestion stays in state until it is applied or turned down, and both
 * ways end in keepOriginal.
 */
import {useState} from 'react'
import {Keyboard} from 'react-native'
import {fillPublishFields, polishPublishText} from '@/api/publish-assist'
import {coverTitle, suggestCoverTemplate} from '@/api/schema/publication'
import type {PublishSuggestion} from '@/api/schema/publish-suggestion'
import type {PublishDraft} from '@/features/publish/draft/publish-draft'
import {showDialog} from '@/shell/windows/dialog'
import type {OpenDraft} from './use-open-draft'
import type {PublishRoad} from './use-publish-road'

/** The suggestion without what the person has written or chosen already. */
function besideOwn(draft: PublishDraft, changes: Partial<PublishDraft>): Partial<PublishDraft> {
  // A field counts as the person's own only while it holds something, so one that was cleared can
  // be filled again.
  const own = (draft.ownFields ?? []).filter((field) => draft[field as keyof PublishDraft])
  // A price and its unit belong together.
  if (own.includes('amount') || own.includes('amountUnit')) own.push('amount', 'amountUnit')
  return Object.fromEntries(Object.entries(changes).filter(([field]) => !own.includes(field)))
}

/** What the cover begins with, and how the server would put the text in order. */
export function useSuggestion(road: PublishRoad, {draft, edit, editWith, dated}: OpenDraft) {
  const [suggestion, setSuggestion] = useState<PublishSuggestion>()

  function prepareCover() {
    if (!draft || road.ignoresTaps()) return
    Keyboard.dismiss()
    const {content, title, template, amountUnit, coverMode, media} = draft
    const hasPhoto = media?.some((entry) => entry.type === 'image')
    edit({
      title: title || coverTitle(content),
      template: template ?? suggestCoverTemplate(content),
      amountUnit: amountUnit ?? 'total',
      coverMode: coverMode ?? (hasPhoto ? 'photo' : 'illustration'),
    })
    road.turnTo('cover')
    road.run('', async () => {
      const found = await road
        .waitFor((signal) => polishPublishText(content, signal))
        .catch((error: unknown) => {
          console.warn('[publish] text not polished', error)
          return null
        })
      // Undefined means the wait ended without an answer and nothing is said; null, from the catch
      // above, goes on to the dialog.
      if (!road.isOpen.current || found === undefined) return
      if (!found?.optimized)
        return showDialog('暂时无法智能整理', '已保留原文，你可以直接编辑标题并选择封面。')
      const polished = {...found, schedule: dated(found.schedule) ?? ''}
      // Merges into the draft as it is now, since the person may have edited it during the wait.
      editWith((now) => besideOwn(now, fillPublishFields(now, polished)))
      setSuggestion(polished)
    })
  }

  const keepOriginal = () => setSuggestion(undefined)

  function applySuggestion() {
    if (!draft || !suggestion) return
    const {title, content, template} = suggestion
    // The content stands outside the filter and is replaced in any case. The first original text
    // survives a second application because of the ??.
    edit({
      ...besideOwn(draft, {
        ...fillPublishFields(draft, suggestion, true),
        title: title.slice(0, 30),
        template,
      }),
      originalContent: draft.originalContent ?? draft.content,
      content,
    })
    keepOriginal()
  }

  const ownTitle = draft?.ownFields?.includes('title') && draft.title
  return {
    suggestion: suggestion && ownTitle ? {...suggestion, title: ownTitle} : suggestion,
    prepareCover,
    applySuggestion,
    keepOriginal,
  }
}
