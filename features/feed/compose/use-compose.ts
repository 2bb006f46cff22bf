import {useQuery} from '@tanstack/react-query'
import {useIsFocused, useNavigation, useRouter} from 'expo-router'
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {AppState} from 'react-native'
import {activityQuery} from '@/api/queries/activities'
import {chooseFromAlbum} from '@/features/feed/capture/album'
import {
  type ActivityComposeDraft,
  type ComposeMediaItem,
  deleteComposeDraft,
  draftKeyOf,
  type DraftSlot,
  emptyDraft,
  mediaParams,
  mostMedia,
  occupy,
  readComposeDraft,
  saveComposeDraft,
  withAdded,
} from '@/features/feed/draft/compose-draft'
import {filmStill} from '@/platform/camera/media'
import {createQueue} from '@/platform/queue'
import {successBuzz} from '@/platform/screen/haptics'
import {useAction} from '@/shell/controls/use-action'
import {useGoBack} from '@/shell/pages/use-go-back'
import {useOpenTab} from '@/shell/pages/use-open-tab'
import {showDialog} from '@/shell/windows/dialog'
import {broughtUpToDate, draftOfPost} from './post-draft'
import {publishPost} from './publish-post'
import {type ComposeParams, mediaIn, placeIn, takenUp} from './route-params'

/** A pause in writing after which the draft is kept. */
const REST_MS = 800

/** A post that is being written or changed. */
export function useCompose(slot: DraftSlot, params: ComposeParams) {
  const {editId, copy} = slot
  const key = draftKeyOf(slot)
  const router = useRouter()
  const navigation = useNavigation()
  const goBack = useGoBack()
  const openTab = useOpenTab()

  /** Nothing until somebody has written something, now or earlier. */
  const [own, setOwn] = useState(() => readFitting(slot))
  const post = useQuery({...activityQuery(editId), refetchOnMount: 'always'})
  const published = post.isFetchedAfterMount && post.data ? draftOfPost(post.data.post) : undefined
  // Changes that waited here must not undo what was done elsewhere since.
  const caughtUp = own && published && broughtUpToDate(own, published)
  if (caughtUp !== own && caughtUp) setOwn(caughtUp)
  const start = editId ? published : emptyDraft
  const draft = own ?? start
  const change = (changes: Partial<ActivityComposeDraft> | ((now: ActivityComposeDraft) => object)) =>
    setOwn((before) => {
      const now = before ?? start
      if (!now) return now
      const next = {...now, ...(typeof changes === 'function' ? changes(now) : changes)}
      // Whoever begins anew writes another post. One that may have been published already stays as it is.
      const isBegunAnew = !next.title.trim() && !next.body.trim() && !next.media.length
      return isBegunAnew ? {...next, sent: undefined} : next
    })

  const [selectedId, select] = useState<string>()
  const covers = useCovers(draft)
  const media = (draft?.media ?? []).map((item) => ({...item, posterUri: item.posterUri ?? covers[item.id]}))
  const current = media.find(({id}) => id === selectedId) ?? media[0]
  const type = (editId && media[0]?.type) || slot.type
  const canPublish = draft !== undefined && (draft.body.trim() !== '' || media.length > 0)

  /** So that no late writing brings back what was deleted. */
  const [inTurn] = useState(createQueue)

  async function save() {
    if (!draft) return
    const kept = await inTurn(() => saveComposeDraft(key, {...draft, media}))
    const addresses = new Map(kept.media.map((item) => [item.id, item]))
    change((now) => ({
      media: now.media.map((item) => {
        const {uri, pairedVideoUri, posterUri} = addresses.get(item.id) ?? item
        return {...item, uri, pairedVideoUri, posterUri}
      }),
    }))
  }

  /** The page has done with the draft, or lets other pages add to it. */
  const isOver = useRef(false)
  const isElsewhere = useRef(false)
  const kept = useRef(own)
  const keep = useEffectEvent(async () => {
    if (!own || own === kept.current || isElsewhere.current) return
    kept.current = own
    const step = async () => {
      if (isOver.current) return
      if (hasContent(own)) await saveComposeDraft(key, own)
      else deleteComposeDraft(key)
    }
    await inTurn(step).catch((error: unknown) => console.warn('[activity-draft] not kept', error))
  })
  useEffect(() => {
    const timer = setTimeout(() => void keep(), REST_MS)
    return () => clearTimeout(timer)
  }, [own])
  // Two tabs show one draft, or the first words in one would take away what the other has saved.
  const followOtherTab = useEffectEvent(() => {
    if (own !== kept.current) return
    kept.current = readFitting(slot)
    setOwn(kept.current)
  })
  useEffect(() => occupy(key, () => followOtherTab()), [key])
  // Timers rest behind another app, where a phone may end this one.
  useEffect(() => {
    const app = AppState.addEventListener('change', (state) => state === 'background' && void keep())
    return () => app.remove()
  }, [])

  const arrive = useEffectEvent(async () => {
    if (isElsewhere.current) {
      isElsewhere.current = false
      setOwn(readFitting(slot))
    }
    const place = placeIn(params)
    const added = mediaIn(params, slot.type)
    if (!added.length && !Object.keys(place).length) return
    router.setParams(takenUp)
    if (added.length)
      await inTurn(() =>
        saveComposeDraft(key, withAdded(readFitting(slot) ?? emptyDraft, slot.type, {media: added})),
      ).then(setOwn, (error: unknown) => console.warn('[compose] media not taken up', error))
    change(place)
  })
  const isFocused = useIsFocused()
  const {mediaUri, selectedLocation, selectedLongitude, selectedLatitude} = params
  useEffect(() => {
    if (isFocused) void inTurn(async () => {}).then(() => arrive())
  }, [isFocused, mediaUri, selectedLocation, selectedLongitude, selectedLatitude, inTurn])

  function leave() {
    if (editId || copy) goBack()
    else openTab('/activity')
  }

  const saving = useAction('草稿未保存', save, () => {
    successBuzz()
    isOver.current = true
    showDialog('草稿已保存', '下次打开发布动态时会自动恢复。', [{text: '完成', onPress: leave}])
  })

  function discard() {
    isOver.current = true
    void inTurn(async () => deleteComposeDraft(key))
    leave()
  }

  function close() {
    // Without a word of one's own there is nothing to delete but what could not be read.
    if (!draft || !hasContent(draft)) return own ? discard() : leave()
    showDialog('退出发布？', '你可以先保存草稿，下次继续编辑。', [
      {text: '继续编辑', style: 'cancel'},
      {text: '不保存', style: 'destructive', onPress: discard},
      {text: '存草稿', onPress: () => void saving.run()},
    ])
  }

  const publishing = useAction(
    '发布失败',
    async () => {
      if (!draft || !canPublish) return
      await inTurn(() => publishPost({...slot, type}, {...draft, media}))
      // Whoever has opened another page comes back to this one, and must not publish the same again.
      isOver.current = navigation.isFocused()
      if (!isOver.current) setOwn((now) => (now === own ? undefined : now))
    },
    () => isOver.current && openTab('/activity'),
  )

  /** Leads to another page that may add to the draft. `open` answers whether it did: a chooser can be closed again. */
  const leading = useAction('草稿未保存', async (open: () => boolean | Promise<boolean>) => {
    await save()
    if (!navigation.isFocused()) return
    isElsewhere.current = true
    try {
      isElsewhere.current = await open()
    } catch (error) {
      isElsewhere.current = false
      throw error
    }
  })

  function choosePlace() {
    const {latitude, longitude} = draft ?? {}
    const point = latitude && longitude ? {latitude: String(latitude), longitude: String(longitude)} : {}
    void leading.run(() => {
      router.push({pathname: '/location-picker', params: {...slot, type, ...point}})
      return true
    })
  }

  function addMedia() {
    const free = mostMedia[type] - media.length
    if (free <= 0)
      return showDialog(
        type === 'video' ? '只能添加 1 个视频' : '最多添加 9 张照片',
        '请先删除已添加的媒体。',
      )
    void leading.run(async () => {
      const chosen = await chooseFromAlbum(type === 'video' ? type : 'image', free, {again: false, ...slot})
      // A phone has opened a page for it. What is chosen there goes to the camera, too.
      if (!chosen) return true
      if (!chosen.length) return false
      const items = chosen.map((file, index): ComposeMediaItem => ({
        id: String(index),
        type: file.type === 'video' ? 'video' : 'image',
        uri: file.uri,
        duration: file.durationMs,
      }))
      router.push({pathname: '/activity-capture', params: {...slot, type, ...mediaParams(items)}})
      return true
    })
  }

  return {
    post,
    draft,
    media,
    current,
    type,
    canPublish,
    busy: publishing.busy || saving.busy || leading.busy,
    select,
    change,
    changeItem: (id: string, changes: object) =>
      change((now) => ({media: now.media.map((item) => (item.id === id ? {...item, ...changes} : item))})),
    remove: (id: string) => change((now) => ({media: now.media.filter((item) => item.id !== id)})),
    reorder(items: ComposeMediaItem[]) {
      if (items[0]?.id !== media[0]?.id) select(items[0]?.id)
      change({media: items})
    },
    choosePlace,
    addMedia,
    save: () => void saving.run(),
    close,
    publish: () => void publishing.run(),
    goOn: () => router.setParams({stage: 'publish'}),
  }
}

const hasContent = ({title, body, media, location, topics}: ActivityComposeDraft) =>
  Boolean(title.trim() || body.trim() || media.length || location || topics.length)

/** The saved draft, with what its kind of post may have. */
function readFitting(slot: DraftSlot) {
  const draft = readComposeDraft(draftKeyOf(slot))
  if (!draft || slot.editId) return draft
  const media = draft.media.filter((item) => (item.type === 'video') === (slot.type === 'video'))
  return {...draft, media: media.slice(0, mostMedia[slot.type])}
}

/** Pictures of the films that have none yet. */
function useCovers(draft?: ActivityComposeDraft) {
  const [covers, setCovers] = useState<Record<string, string>>({})
  const bare = draft?.media.find((item) => item.type === 'video' && !item.posterUri && !covers[item.id])
  const {id, uri} = bare ?? {}
  useEffect(() => {
    if (!id || !uri) return
    let isCurrent = true
    filmStill(uri, 1000, 1).then(
      (still) => isCurrent && setCovers((known) => ({...known, [id]: still.uri})),
      () => {},
    )
    return () => {
      isCurrent = false
    }
  }, [id, uri])
  return covers
}
