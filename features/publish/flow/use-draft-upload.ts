import {useState} from 'react'
import type {PublishDraft} from '@/features/publish/draft/publish-draft'
import {uploadDraftFiles} from './publish-submission'

type Upload = {arrived: number; count: number; stop: () => void}

/** Sends the files of a draft, for as long as the person lets it. What has arrived is not sent again. */
export function useDraftUpload() {
  const [upload, setUpload] = useState<Upload>()

  /** Answers nothing when it was stopped. */
  async function start(draft: PublishDraft) {
    const control = new AbortController()
    const show = (fractions: number[]) =>
      setUpload({
        arrived: fractions.filter((fraction) => fraction === 1).length,
        count: fractions.length,
        stop: () => control.abort(),
      })
    try {
      return await uploadDraftFiles(draft, show, control.signal)
    } catch (error) {
      if (!control.signal.aborted) throw error
    } finally {
      setUpload(undefined)
    }
  }

  return {upload, start}
}
