import {useEffect, useRef, useState} from 'react'
import {failureText} from '@/api/wire/failure-text'
import {type BeautySettings, isBeautified} from '@/features/feed/draft/beauty-settings'
import type {ComposeMediaItem} from '@/features/feed/draft/compose-draft'
import type {MusicTrack} from '@/features/feed/draft/music-tracks'
import {renditionOf} from '@/features/feed/draft/renditions'
import {successBuzz} from '@/platform/screen/haptics'
import {showDialog} from '@/shell/windows/dialog'
import {withProgress} from '@/shell/windows/progress'

const LONGEST_BEAUTY_MS = 60000

/** What a photo is drawn with into a file. Its filter lies over that as it is shown, and can change at once. */
const drawnOf = (item: ComposeMediaItem): ComposeMediaItem =>
  item.type === 'video' ? item : {...item, filterId: undefined}
const keyOf = ({uri, filterId, beautySettings}: ComposeMediaItem) =>
  JSON.stringify([uri, filterId, beautySettings])

/** The photos and the film that were taken or chosen, with what somebody does to them. */
export function useCaptureItems(first: ComposeMediaItem[], firstMusic?: MusicTrack) {
  const [items, setItems] = useState(first)
  const [currentId, setCurrentId] = useState<string>()
  /** `null` stands for none, which somebody chose. */
  const [music, setMusic] = useState<MusicTrack | null | undefined>(firstMusic)
  /** While the sliders move. Nobody has confirmed it. */
  const [tried, setTried] = useState<BeautySettings>()
  const [isCompared, setCompared] = useState(false)
  const [finished, setFinished] = useState<Record<string, string>>({})
  const [isFiltering, setFiltering] = useState(false)
  const current: ComposeMediaItem | undefined = items.find(({id}) => id === currentId) ?? items[0]

  /** Only the newest of a kind counts. */
  const newest = useRef<{filter?: AbortController; beauty?: AbortController; music?: AbortController}>({})
  function supersede(kind: keyof typeof newest.current) {
    newest.current[kind]?.abort()
    return (newest.current[kind] = new AbortController()).signal
  }
  const works = useRef(new Set<Promise<unknown>>())
  const isHandedOn = useRef(false)
  useEffect(() => {
    const kinds = newest.current
    return () => {
      // What was handed on is asked for again soon, and goes on until then.
      if (!isHandedOn.current) for (const stop of Object.values(kinds)) stop.abort()
    }
  }, [])

  async function finish(item: ComposeMediaItem, options: Parameters<typeof renditionOf>[2]) {
    const drawn = drawnOf(item)
    const work = renditionOf(drawn, undefined, options)
    works.current.add(work)
    try {
      const file = await work
      setFinished((files) => ({...files, [keyOf(drawn)]: file, [item.uri]: file}))
    } finally {
      works.current.delete(work)
    }
  }

  const change = (changes: Partial<ComposeMediaItem>, isChanged: (item: ComposeMediaItem) => boolean) =>
    setItems((all) => all.map((item) => (isChanged(item) ? {...item, ...changes} : item)))

  async function selectFilter(filterId: string, toAll = false) {
    const isChanged = (item: ComposeMediaItem) => toAll || item === current
    change({filterId}, isChanged)
    const signal = supersede('filter')
    const film = items.find((item) => item.type === 'video' && isChanged(item))
    setFiltering(film !== undefined && filterId !== 'original')
    if (!film || filterId === 'original') return
    try {
      await finish({...film, filterId}, {signal})
    } catch (error) {
      if (signal.aborted) return
      console.warn('[capture] film not filtered', error)
      showDialog('滤镜预览失败', '视频滤镜暂时无法生成，请重试。')
    }
    if (!signal.aborted) setFiltering(false)
  }

  const tellBeauty = (error: unknown) =>
    showDialog('美颜处理失败', `${failureText(error, '暂时无法处理该文件。')}\n\n已保留原文件。`)

  async function tryBeauty(beautySettings: BeautySettings) {
    if (!current) return
    const signal = supersede('beauty')
    setTried(beautySettings)
    if (!isBeautified(beautySettings)) return
    try {
      await finish({...current, beautySettings}, {signal})
    } catch (error) {
      if (!signal.aborted) tellBeauty(error)
    }
  }

  /** Answers whether it is done, or the panel should stay. */
  async function selectBeauty(beautySettings: BeautySettings) {
    if (!current) return
    const chosen = {...current, beautySettings}
    supersede('beauty')
    if (isBeautified(beautySettings)) {
      if (current.type === 'video' && (current.duration ?? 0) > LONGEST_BEAUTY_MS)
        return showDialog('视频过长', '美颜暂只支持 60 秒以内的视频，可以继续发布原视频。')
      try {
        const isDone = await withProgress('正在处理', async (options) => {
          await finish(chosen, options)
          return true
        })
        if (!isDone) return
      } catch (error) {
        return tellBeauty(error)
      }
      successBuzz()
    }
    change({beautySettings}, ({id}) => id === current.id)
  }

  async function selectMusic(track?: MusicTrack) {
    setMusic(track ?? null)
    const signal = supersede('music')
    if (!track || current?.type !== 'video') return
    try {
      // The film is heard with it only when it is published. That it can be done shows now.
      await renditionOf(current, track, {signal})
    } catch (error) {
      if (signal.aborted) return
      console.warn('[capture] film without its music', error)
      showDialog('配乐处理失败', '视频配乐暂时无法替换，请稍后重试。')
    }
  }

  /** The file that shows an item as it will be, and the filter that has to lie over it. */
  function shownOf(item: ComposeMediaItem): ComposeMediaItem {
    const isCurrent = item === current
    const beautySettings = isCurrent && isCompared ? undefined : (isCurrent && tried) || item.beautySettings
    const drawn = drawnOf({...item, beautySettings})
    const file = finished[keyOf(drawn)]
    if (item.type === 'video') return file ? {...item, uri: file, filterId: undefined} : item
    // Until a slider's new place is drawn, the one before stays.
    return isBeautified(beautySettings) ? {...item, uri: file ?? finished[item.uri] ?? item.uri} : item
  }

  return {
    items,
    current,
    music: music ?? undefined,
    /** As a draft takes it up. */
    chosenMusic: music,
    isFiltering,
    select: setCurrentId,
    show(next: ComposeMediaItem[]) {
      setItems(next)
      setCurrentId(next[0]?.id)
    },
    reorder: (ids: string[]) =>
      setItems((all) => ids.flatMap((id) => all.find((item) => item.id === id) ?? [])),
    selectFilter,
    selectMusic,
    selectBeauty,
    tryBeauty,
    /** What was tried and not confirmed is gone. */
    endBeauty() {
      supersede('beauty')
      setTried(undefined)
      setCompared(false)
    },
    compare: setCompared,
    shownOf,
    /** Ends when nothing reads the files any more. */
    async handOn() {
      isHandedOn.current = true
      await Promise.allSettled(works.current)
    },
  }
}
