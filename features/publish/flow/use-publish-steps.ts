import {useRouter} from 'expo-router'
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {AppState, Keyboard} from 'react-native'
import {transcribeVoiceMessage} from '@/api/messages'
import {
  fillPublishFields,
  polishPublishText,
  recognizePublishImage,
  requirePublicationSupport,
} from '@/api/publish-assist'
import {changed} from '@/api/queries/changed'
import {coverTitle, suggestCoverTemplate} from '@/api/schema/publication'
import type {PublishSuggestion} from '@/api/schema/publish-suggestion'
import {newId} from '@/api/schema/values/new-id'
import {withDates} from '@/api/schema/values/spoken-days'
import {useAuth} from '@/api/session'
import {serverNow} from '@/api/wire/server-clock'
import {usePublishMedia} from '@/features/media/view/published-media'
import {
  type ChangeDraft,
  isDraftComplete,
  makeDraft,
  MOST_MEDIA,
  type PublishDraft,
  type PublishMediaEntry,
  type PublishPage,
  type PublishType,
} from '@/features/publish/draft/publish-draft'
import {isKeptInDraft} from '@/features/publish/draft/publish-draft-file'
import {usePublishFlow} from '@/features/publish/draft/publish-flow-store'
import {chooseMedia, discardMedia} from '@/platform/camera/media'
import {isDeviceFile} from '@/platform/storage/files'
import {DOUBLE_TAP_MS, useAction} from '@/shell/controls/use-action'
import {useGoBack} from '@/shell/pages/use-go-back'
import {useIsOpen} from '@/shell/pages/use-is-open'
import {showDialog, tellFailure} from '@/shell/windows/dialog'
import {agreedPrice, submitDraft} from './publish-submission'
import {useDraftUpload} from './use-draft-upload'
import {useSavedDraft} from './use-saved-draft'
import {useSpokenNeed} from './use-spoken-need'

const LONGEST_CONTENT = 1000

/** What somebody says or photographs comes to what they wrote before. */
const added = (content: string, text: string) =>
  content.includes(text) ? content : [content.trim(), text].filter(Boolean).join('\n')

/** The suggestion without what the person has written or chosen already. */
function besideOwn(draft: PublishDraft, changes: Partial<PublishDraft>): Partial<PublishDraft> {
  const own = (draft.ownFields ?? []).filter((field) => draft[field as keyof PublishDraft])
  // A price and its unit belong together.
  if (own.includes('amount') || own.includes('amountUnit')) own.push('amount', 'amountUnit')
  return Object.fromEntries(Object.entries(changes).filter(([field]) => !own.includes(field)))
}

const detailsPageOf = (draft?: PublishDraft): PublishPage => (draft?.audioUri ? 'voice' : 'details')

/** Gives back what was picked or recorded for a draft that is over. A saved draft keeps its own files. */
function discardFiles({audioUri, media = []}: PublishDraft) {
  for (const uri of [audioUri, ...media.map((entry) => entry.uri)])
    if (uri && isDeviceFile(uri) && !isKeptInDraft(uri)) discardMedia(uri)
}

/** The road from a need to its publication, page by page. */
export function usePublishSteps() {
  const phone = useAuth(({user}) => user?.phone) ?? ''
  const router = useRouter()
  const goBack = useGoBack()
  const [launch] = useState(() => usePublishFlow.getState().launch)
  const [draft, setDraft] = useState(launch?.draft)
  const [page, setPage] = useState<PublishPage>(launch?.page ?? 'entry')
  const [type, setType] = useState<PublishType>()
  const [suggestion, setSuggestion] = useState<PublishSuggestion>()
  /** What was heard in the last recording. */
  const [spoken, setSpoken] = useState<string>()
  const redone = useRef<string>(undefined)
  const [isCameraOpen, setIsCameraOpen] = useState(false)
  const [publishedId, setPublishedId] = useState<string>()
  const saved = useSavedDraft()
  const {upload, start: startUpload} = useDraftUpload()

  const holdsAnything =
    type ||
    (draft &&
      (draft.content.trim() ||
        draft.audioUri ||
        draft.imageUri ||
        draft.media?.length ||
        draft.amount ||
        draft.location ||
        draft.phone !== phone))
  // A phone that needs room ends the app while its owner chooses a picture or looks something up elsewhere.
  const hold = useEffectEvent(() => draft && holdsAnything && page !== 'success' && saved.hold(draft, type))
  useEffect(() => {
    const app = AppState.addEventListener('change', (state) => state === 'background' && hold())
    return () => app.remove()
  }, [])

  const turnedAt = useRef(0)
  function turnTo(next: PublishPage) {
    turnedAt.current = Date.now()
    setPage(next)
  }
  const isOpen = useIsOpen()
  // The next flow starts afresh, however this one is left.
  useEffect(() => usePublishFlow.getState().clear(), [])

  /** One step at a time, whatever it is. */
  const step = useAction(
    (error) => tellFailure('操作未完成', error),
    (work: () => Promise<unknown>) => work(),
  )
  /** What a second tap hits was meant for the page before. */
  const isHeld = () => step.busy || Date.now() - turnedAt.current < DOUBLE_TAP_MS
  const run = (failure: string, work: () => Promise<unknown>, fallback?: string) =>
    void step.run(async () => {
      try {
        await work()
      } catch (error) {
        if (isOpen.current) tellFailure(failure, error, fallback)
      }
    })

  const speech = useSpokenNeed(() => toggleRecording())
  const begun = (source: PublishDraft['source']) => draft ?? makeDraft(source, {phone})
  /** Builds on the newest draft, since several fields may change at once. */
  const edit = (changes: Partial<PublishDraft>) => setDraft((now) => now && {...now, ...changes})
  const change: ChangeDraft = (field, value) =>
    setDraft(
      (now) => now && {...now, [field]: value, ownFields: [...new Set([...(now.ownFields ?? []), field])]},
    )

  function write() {
    setDraft(begun('form'))
    turnTo(detailsPageOf(draft))
  }

  const toggleRecording = () =>
    !isHeld() &&
    run(
      '录音未完成',
      async () => {
        if (!speech.isRecording) return speech.start()
        const {uri, durationMs} = await speech.stop()
        if (draft?.audioUri) discardFiles({...draft, media: []})
        setDraft({...begun('voice'), source: 'voice', audioUri: uri, audioDuration: durationMs})
        turnTo('recognizing')
        try {
          const {audioUri, text} = await transcribeVoiceMessage(uri)
          const former = redone.current
          redone.current = undefined
          setDraft((now) => {
            if (!now) return now
            const {content} = now
            const isRedone = former && content.includes(former)
            return {
              ...now,
              audioUri,
              content: isRedone ? content.replace(former, () => text) : added(content, text),
            }
          })
          setSpoken(text)
          discardMedia(uri)
        } catch (error) {
          console.warn('[publish] speech not understood', error)
          if (isOpen.current) showDialog('没有识别到文字', '录音已保留。', [{text: '知道了'}])
        }
        turnTo('voice')
      },
      '请稍后重试。',
    )

  /** What is said now takes the place of what was heard before. */
  function rerecord() {
    redone.current = spoken
    turnTo('entry')
  }

  function addMedia(entries: PublishMediaEntry[]) {
    const kept = begun('photo')
    setDraft({...kept, media: [...(kept.media ?? []), ...entries].slice(0, MOST_MEDIA)})
    turnTo(detailsPageOf(draft))
  }

  function pickMedia(camera: boolean) {
    const room = MOST_MEDIA - (draft?.media?.length ?? 0)
    if (room <= 0 || speech.isRecording || isHeld()) return
    if (camera) return setIsCameraOpen(true)
    run(
      '无法添加媒体',
      async () => {
        const picked = await chooseMedia(['image', 'video'], room)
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
    if (removed) discardFiles({...makeDraft('form'), media: [removed]})
    edit({media: draft?.media?.filter((_, at) => at !== index)})
  }

  /** A job is for one day, which others read on another. An offer stands for long. */
  const dated = (schedule?: string) =>
    type === 'ability' || !schedule ? schedule : withDates(schedule, serverNow())

  function next() {
    if (!draft?.content.trim() || !type || isHeld()) return
    if (page !== 'cover') return prepareCover()
    if (!isDraftComplete(draft, type)) return
    Keyboard.dismiss()
    edit({schedule: dated(draft.schedule)})
    turnTo('payment')
  }

  function prepareCover() {
    if (!draft || isHeld()) return
    Keyboard.dismiss()
    const {content, title, template, amountUnit, coverMode, media} = draft
    const hasPhoto = media?.some((entry) => entry.type === 'image')
    edit({
      title: title || coverTitle(content),
      template: template ?? suggestCoverTemplate(content),
      amountUnit: amountUnit ?? 'total',
      coverMode: coverMode ?? (hasPhoto ? 'photo' : 'illustration'),
    })
    turnTo('cover')
    run('', async () => {
      const found = await polishPublishText(content).catch((error: unknown) =>
        console.warn('[publish] text not polished', error),
      )
      if (!isOpen.current) return
      if (!found?.optimized)
        return showDialog('暂时无法智能整理', '已保留原文，你可以直接编辑标题并选择封面。')
      const polished = {...found, schedule: dated(found.schedule) ?? ''}
      setDraft((now) => now && {...now, ...besideOwn(now, fillPublishFields(now, polished))})
      setSuggestion(polished)
    })
  }

  function applySuggestion() {
    if (!draft || !suggestion) return
    const {title, content, template} = suggestion
    edit({
      ...besideOwn(draft, {
        ...fillPublishFields(draft, suggestion, true),
        title: title.slice(0, 30),
        template,
      }),
      originalContent: draft.originalContent ?? draft.content,
      content,
    })
    setSuggestion(undefined)
  }

  function recognizePhoto() {
    const photo = draft?.media?.find((entry) => entry.type === 'image')
    if (!photo || isHeld()) return
    run(
      '识别未完成',
      async () => {
        const text = await recognizePublishImage(photo.uri)
        if (!isOpen.current) return
        if (text.length > LONGEST_CONTENT)
          return showDialog('识别内容过长', '请裁剪图片后重试，每条需求最多1000字。')
        // The note itself is no cover, and often has a phone number on it.
        const take = () =>
          setDraft(
            (now) =>
              now && {
                ...now,
                originalContent: now.content,
                content: added(now.content, text),
                coverMode: 'illustration',
              },
          )
        showDialog('照片识别结果', text, [
          {text: '取消', style: 'cancel'},
          {text: '采用文字', onPress: take},
        ])
      },
      '请重试或手动填写。',
    )
  }

  function back() {
    if (upload) return upload.stop()
    if (isHeld()) return
    if (page === 'payment') turnTo('cover')
    else if (page === 'cover') {
      setSuggestion(undefined)
      turnTo(detailsPageOf(draft))
    } else if (page === 'entry' || page === 'success') close()
    else turnTo('entry')
  }

  function close() {
    if (isHeld()) return
    if (page === 'success') return goBack()
    if (speech.isRecording)
      return showDialog('录音还在进行', '结束录音后可以保存草稿。', [
        {text: '继续录音', style: 'cancel'},
        {text: '结束录音', onPress: toggleRecording},
      ])
    if (!holdsAnything) return giveUp()
    showDialog('保存这次发布？', '保存后可以从草稿继续编辑。', [
      {text: '继续编辑', style: 'cancel'},
      {text: '放弃本次修改', style: 'destructive', onPress: giveUp},
      {text: '保存草稿', onPress: save},
    ])
  }

  function abandon() {
    if (draft) discardFiles(draft)
    goBack()
  }
  function giveUp() {
    abandon()
    saved.release()
  }

  const save = () =>
    draft &&
    saved.makeRoom(() =>
      run(
        '草稿未保存',
        async () => {
          await saved.save(draft, type)
          abandon()
        },
        '请检查剩余存储空间后重试。',
      ),
    )

  function resume() {
    const found = isHeld() ? undefined : saved.resume()
    if (!found) return
    setDraft(found.draft)
    setType(found.type ?? undefined)
    turnTo(detailsPageOf(found.draft))
  }

  function finish() {
    if (!draft || !type || !isDraftComplete(draft, type) || !(Number(draft.amount) > 0) || isHeld()) return
    const price = agreedPrice(draft, type)
    if (!price) return showDialog('计费信息不完整', '请填写有效单价和计费数量，按人天计费时还需填写天数。')
    const submissionKey = draft.submissionKey ?? newId('publish')
    const sent = {...draft, submissionKey}
    setDraft(sent)
    run(
      '发布失败',
      async () => {
        saved.hold(sent, type)
        if (draft.template) await requirePublicationSupport(true)
        const files = await startUpload(sent)
        if (!files) return
        const {id, payload, isEarlier} = await submitDraft(sent, type, price, files)
        if (draft.submissionKey && isEarlier) {
          // Whoever publishes once more now wants a second one.
          edit({submissionKey: undefined})
          saved.forget()
          void changed(type)
          return showDialog('上次已经发布成功', '之后的修改没有提交。再次发布会另外发布一条。', [
            {text: '继续编辑', style: 'cancel'},
            {text: '查看发布', onPress: () => view(id)},
          ])
        }
        const media = (payload.mediaItems ?? []).map(({mediaType, mediaUrl}) => ({
          type: mediaType,
          uri: mediaUrl,
        }))
        if (type !== 'ability') usePublishMedia.getState().register(type, id, media)
        usePublishFlow.getState().complete({...payload, type, id, createdAt: '刚刚'})
        setDraft({...sent, ...price, media, audioUri: payload.audioUri})
        setPublishedId(id)
        turnTo('success')
        discardFiles(sent)
        void changed(type)
        saved.forget()
      },
      '请稍后重试，已填写的内容仍然保留。',
    )
  }

  const view = (id?: string) =>
    id && type && router.replace({pathname: '/explore/[kind]/[id]', params: {kind: type, id}})

  return {
    draft,
    page,
    type,
    suggestion:
      suggestion && draft?.title && draft.ownFields?.includes('title')
        ? {...suggestion, title: draft.title}
        : suggestion,
    busy: step.busy,
    upload,
    speech,
    isCameraOpen,
    closeCamera: () => setIsCameraOpen(false),
    turnTo,
    setType,
    change,
    write,
    toggleRecording,
    pickMedia,
    capture,
    removeMedia,
    next,
    prepareCover,
    applySuggestion,
    keepOriginal: () => setSuggestion(undefined),
    recognizePhoto,
    back,
    close,
    resume,
    finish,
    viewPublished: () => view(publishedId),
    rerecord,
  }
}
export type PublishSteps = ReturnType<typeof usePublishSteps>
