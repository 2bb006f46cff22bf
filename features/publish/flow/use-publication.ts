/*
 * Checks a finished draft, sends its files, submits it and turns to the success page. `finish`
 * does this as the road's single step, with the files first because the submission needs what the
 * upload returned. A submission key in the draft ties repeated attempts together, so that a retry
 * after a failure can be recognised as one that had already succeeded.
 */
import {useRouter} from 'expo-router'
import {useState} from 'react'
import {requirePublicationSupport} from '@/api/publish-assist'
import {changed} from '@/api/queries/changed'
import {newId} from '@/api/schema/values/new-id'
import {usePublishMedia} from '@/features/media/view/published-media'
import {isDraftComplete} from '@/features/publish/draft/publish-draft'
import {usePublishFlow} from '@/features/publish/draft/publish-flow-store'
import {showDialog} from '@/shell/windows/dialog'
import {agreedPrice, submitDraft} from './publish-submission'
import {useDraftUpload} from './use-draft-upload'
import {discardFiles, type OpenDraft} from './use-open-draft'
import type {PublishRoad} from './use-publish-road'

/** Sends what is complete, and opens what came of it. */
export function usePublication(road: PublishRoad, {draft, type, keeper, setDraft, edit}: OpenDraft) {
  const router = useRouter()
  const {upload, start: startUpload} = useDraftUpload()
  const [publishedId, setPublishedId] = useState<string>()

  // Replaces the publishing page, so going back does not return to it. Nothing happens without an
  // id and a type.
  const view = (id?: string) =>
    id && type && router.replace({pathname: '/explore/[kind]/[id]', params: {kind: type, id, origin: 'mine'}})

  function finish() {
    // Written as `!(… > 0)` because text that is no number becomes NaN, which `<= 0` would let
    // through.
    if (!draft || !type || !isDraftComplete(draft, type) || !(Number(draft.amount) > 0) || road.ignoresTaps())
      return
    const price = agreedPrice(draft, type)
    if (!price) return showDialog('计费信息不完整', '请填写有效单价和计费数量，按人天计费时还需填写天数。')
    // A first attempt makes a key, and a retry uses the one that the earlier attempt left in the
    // draft.
    const submissionKey = draft.submissionKey ?? newId('publish')
    const sent = {...draft, submissionKey}
    // Set before anything is sent, so the key is still in the draft if the step fails.
    setDraft(sent)
    road.run(
      '发布失败',
      async () => {
        void keeper.written(sent, type)
        if (draft.template) await requirePublicationSupport(true)
        const files = await startUpload(sent)
        // The upload was stopped by hand. That is no failure, so nothing is told and the draft
        // stays as it is.
        if (!files) return
        const {id, payload, isEarlier} = await submitDraft(sent, type, price, files)
        // `draft` is still the one from before this tap. It has a key only if an earlier attempt
        // was made, whereas `sent` has one every time.
        if (draft.submissionKey && isEarlier) {
          // Whoever publishes once more now wants a second one.
          edit({submissionKey: undefined})
          keeper.publishedEarlier()
          void changed(type)
          return showDialog('上次已经发布成功', '之后的修改没有提交。再次发布会另外发布一条。', [
            {text: '继续编辑', style: 'cancel'},
            {
              text: '查看发布',
              onPress: () => {
                keeper.givenUp()
                view(id)
              },
            },
          ])
        }
        const media = (payload.mediaItems ?? []).map(({mediaType, mediaUrl}) => ({
          type: mediaType,
          uri: mediaUrl,
        }))
        if (type !== 'ability') usePublishMedia.getState().register(type, id, media)
        usePublishFlow.getState().complete({...payload, type, id, createdAt: '刚刚'})
        // The published addresses take the place of the device files before `discardFiles(sent)`
        // gives those up, so the success page does not show files that are gone.
        setDraft({...sent, ...price, media, audioUri: payload.audioUri})
        setPublishedId(id)
        // Being on this page is what `useOpenDraft` receives as `isPublished`, and from then on
        // its timer no longer writes the draft.
        road.turnTo('success')
        discardFiles(sent)
        void changed(type)
        keeper.published()
      },
      '请稍后重试，已填写的内容仍然保留。',
    )
  }

  return {upload, finish, viewPublished: () => view(publishedId)}
}
