/*
 * Joins the hooks of publishing into one object for the pages: the road holds the current page,
 * the open draft holds the content, and speech, photos, suggestion and publication all work on
 * these two. `next` leads towards payment and `back` the other way, while `close` decides whether
 * the draft is saved, given up or simply left. Most taps first ask `ignoresTaps`, so that one step
 * runs at a time and a double tap does not act on the following page.
 */
import {useEffect, useState} from 'react'
import {Keyboard} from 'react-native'
import {isDraftComplete, type PublishDraft} from '@/features/publish/draft/publish-draft'
import {usePublishFlow} from '@/features/publish/draft/publish-flow-store'
import {isDeviceFile} from '@/platform/storage/files'
import {useGoBack} from '@/shell/pages/use-go-back'
import {showDialog} from '@/shell/windows/dialog'
import {useDraftPhotos} from './use-draft-photos'
import {discardFiles, useOpenDraft} from './use-open-draft'
import {usePublication} from './use-publication'
import {usePublishRoad} from './use-publish-road'
import {useSpokenNeed} from './use-spoken-need'
import {useSuggestion} from './use-suggestion'

/** The road from a need to its publication, page by page. */
export function usePublishSteps() {
  const goBack = useGoBack()
  // Read once, on the first render, so clearing the store afterwards does not change this flow.
  const [launch] = useState(() => usePublishFlow.getState().launch)
  // The next flow starts afresh, however this one is left.
  useEffect(() => usePublishFlow.getState().clear(), [])

  const road = usePublishRoad(launch?.page ?? 'entry')
  const {page, turnTo, ignoresTaps} = road
  const open = useOpenDraft(launch?.draft, page === 'success')
  const {draft, type, keeper} = open
  const {speech, toggleRecording, rerecord, hearKept} = useSpokenNeed(road, open)
  // Wrapped in an arrow because `turnToDetails` is declared further down, and naming it directly
  // here would throw.
  const photos = useDraftPhotos(road, open, () => turnToDetails())
  const {prepareCover, ...suggestion} = useSuggestion(road, open)
  const publication = usePublication(road, open)

  // A draft with a recording goes to the voice page, any other to the details.
  const turnToDetails = (of: PublishDraft | undefined = draft) => turnTo(of?.audioUri ? 'voice' : 'details')

  function write() {
    open.setDraft(open.begun('form'))
    turnToDetails()
  }

  function resume() {
    if (ignoresTaps()) return
    keeper.resume((found) => {
      // State set in this callback is seen only in the next render, so the steps below read
      // `found.draft` and not `draft`.
      const {audioUri, content} = found.draft
      open.setDraft(found.draft)
      open.setType(found.type)
      // What was understood lies on the server.
      if (audioUri && isDeviceFile(audioUri) && !content.trim()) hearKept(audioUri)
      else turnToDetails(found.draft)
    })
  }

  function next() {
    if (!draft?.content.trim() || !type || ignoresTaps()) return
    // Before the cover page the way on is to prepare a cover. Only from the cover page does it go
    // to payment, and only with a complete draft.
    if (page !== 'cover') return prepareCover()
    if (!isDraftComplete(draft, type)) return
    Keyboard.dismiss()
    open.edit({schedule: open.dated(draft.schedule)})
    turnTo('payment')
  }

  function back() {
    // Stopping comes before the check for taps. An upload or a wait keeps the step busy, so
    // `ignoresTaps` would otherwise swallow the very tap that should end it.
    if (publication.upload) return publication.upload.stop()
    if (road.stopWaiting) return road.stopWaiting()
    if (ignoresTaps()) return
    // The way back is payment, cover, then voice or details, then entry, and from entry the flow
    // closes.
    if (page === 'payment') turnTo('cover')
    else if (page === 'cover') {
      suggestion.keepOriginal()
      turnToDetails()
    } else if (page === 'entry' || page === 'success') close()
    else turnTo('entry')
  }

  function close() {
    if (ignoresTaps()) return
    // What is published needs no saving, so nothing is asked.
    if (page === 'success') return goBack()
    if (speech.isRecording)
      return showDialog('录音还在进行', '结束录音后可以保存草稿。', [
        {text: '继续录音', style: 'cancel'},
        {text: '结束录音', onPress: toggleRecording},
      ])
    if (!open.holdsAnything) return giveUp()
    showDialog('保存这次发布？', '保存后可以从草稿继续编辑。', [
      {text: '继续编辑', style: 'cancel'},
      {text: '放弃本次修改', style: 'destructive', onPress: giveUp},
      {text: '保存草稿', onPress: save},
    ])
  }

  function leave() {
    // Leaves alone the files that belong to a kept draft, see `discardFiles`.
    if (draft) discardFiles(draft)
    goBack()
  }
  function giveUp() {
    leave()
    keeper.givenUp()
  }

  const save = () =>
    draft &&
    keeper.makeRoom((keep) =>
      road.run(
        '草稿未保存',
        async () => {
          // Must finish before `leave`, which discards the picked files. If it throws, the page
          // and its files stay, and saving can be tried again.
          await keep(draft, type)
          leave()
        },
        '请检查剩余存储空间后重试。',
      ),
    )

  return {
    draft,
    type,
    page,
    busy: road.busy,
    isWorking: road.isWorking,
    stopWaiting: road.stopWaiting,
    turnTo,
    setType: open.setType,
    change: open.change,
    speech,
    toggleRecording,
    rerecord,
    ...photos,
    ...suggestion,
    prepareCover,
    ...publication,
    write,
    resume,
    next,
    back,
    close,
  }
}
export type PublishSteps = ReturnType<typeof usePublishSteps>
