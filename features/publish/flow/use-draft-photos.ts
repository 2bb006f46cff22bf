/*
 * Adds photos and films to a draft, removes them, and turns a photographed note into text. Picked
 * and captured entries both pass through `addMedia`, which begins a draft if there is none and
 * then calls `onAdded`. Picking and recognising run as the road's single step, so a failure is
 * told there, while the dialogs that follow a recognition change the draft through `editWith`.
 */
import {useState} from 'react'
import {recognizePublishImage} from '@/api/publish-assist'
import {chooseOrTell} from '@/features/media/take/choose-or-tell'
import {MOST_MEDIA, type PublishMediaEntry} from '@/features/publish/draft/publish-draft'
import {showDialog} from '@/shell/windows/dialog'
import {added, discardFiles, type OpenDraft} from './use-open-draft'
import type {PublishRoad} from './use-publish-road'

const LONGEST_CONTENT = 1000

/** The photos and films of a draft, and the words on a photographed note. `onAdded` leads on. */
export function useDraftPhotos(
  {run, waitFor, ignoresTaps, isOpen}: PublishRoad,
  {draft, setDraft, edit, editWith, begun}: OpenDraft,
  onAdded: () => void,
) {
  const [isCameraOpen, setIsCameraOpen] = useState(false)

  function addMedia(entries: PublishMediaEntry[]) {
    // A photo may be the first thing in a draft, so this begins one when none is open.
    const kept = begun('photo')
    // Cut from the end: what was there before stays, and entries beyond `MOST_MEDIA` are dropped.
    setDraft({...kept, media: [...(kept.media ?? []), ...entries].slice(0, MOST_MEDIA)})
    onAdded()
  }

  function pickMedia(camera: boolean) {
    const room = MOST_MEDIA - (draft?.media?.length ?? 0)
    if (room <= 0 || ignoresTaps()) return
    // The camera only opens here. Its picture arrives later through `capture`, so there is no work
    // to run.
    if (camera) return setIsCameraOpen(true)
    run(
      '无法添加媒体',
      async () => {
        const picked = await chooseOrTell(['image', 'video'], room)
        // When nothing was picked, no draft is begun and the page does not turn.
        if (picked.length)
          addMedia(picked.map(({type, uri}) => ({type: type === 'video' ? type : 'image', uri})))
      },
      '请稍后重试。',
    )
  }

  function capture(entry: PublishMediaEntry) {
    addMedia([entry])
    setIsCameraOpen(false)
  }

  function removeMedia(index: number) {
    const removed = draft?.media?.[index]
    // Only the removed entry is passed on, so the files of the others stay.
    if (removed) discardFiles({media: [removed]})
    edit({media: draft?.media?.filter((_, at) => at !== index)})
  }

  function recognizePhoto() {
    // The first image is read, and films before it are passed over.
    const photo = draft?.media?.find((entry) => entry.type === 'image')
    if (!photo || ignoresTaps()) return
    run(
      '识别未完成',
      async () => {
        const text = await waitFor((signal) => recognizePublishImage(photo.uri, signal))
        // Undefined means that the person stopped waiting. Neither then nor after the page has
        // closed should a dialog appear.
        if (!isOpen.current || text === undefined) return
        if (text.length > LONGEST_CONTENT)
          return showDialog('识别内容过长', '请裁剪图片后重试，每条需求最多1000字。')
        // Runs when the button is pressed, after the step has ended, so it builds on the draft as
        // it is then. `originalContent` keeps the words from before the note was added.
        const take = () => {
          // The note itself is no cover.
          editWith(({content}) => ({
            originalContent: content,
            content: added(content, text),
            coverMode: 'illustration',
          }))
          askAboutNote(photo)
        }
        showDialog('照片识别结果', text, [
          {text: '取消', style: 'cancel'},
          {text: '采用文字', onPress: take},
        ])
      },
      '请重试或手动填写。',
    )
  }

  /** Its words are in the draft now, and there is often a phone number on it. */
  function askAboutNote(note: PublishMediaEntry) {
    // Matches by uri and not by position, since the list may have changed by the time of the
    // answer. Without the note, the illustration chosen on its account is no longer needed, so
    // `coverMode` is cleared.
    function leaveOut() {
      discardFiles({media: [note]})
      editWith(({media}) => ({media: media?.filter(({uri}) => uri !== note.uri), coverMode: undefined}))
    }
    showDialog('这张照片也要发布吗？', '发布后，所有人都能看到照片上的内容，包括电话。', [
      {text: '只发文字', onPress: leaveOut},
      {text: '一起发布'},
    ])
  }

  return {
    isCameraOpen,
    closeCamera: () => setIsCameraOpen(false),
    pickMedia,
    capture,
    removeMedia,
    recognizePhoto,
  }
}
