import {useQueryClient} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {useWindowDimensions, type View} from 'react-native'
import {useSharedValue, withTiming} from 'react-native-reanimated'
import {scheduleOnRN} from 'react-native-worklets'
import {jobQuery} from '@/api/queries/jobs'
import type {ExploreCardItem} from '@/features/cards/waterfall/explore-card-item'
import {mayLeadOn} from '@/shell/controls/last-touch'
import {useExploreOverlay} from '@/shell/start/explore-overlay'

/**
 * A card of the waterfall that opens in place. `progress` tells where its page stands between the full screen
 * (0) and the card it came from (1).
 */
export function useCardOverlay() {
  const router = useRouter()
  const cache = useQueryClient()
  const {width, height} = useWindowDimensions()
  const [opened, setOpened] = useState<ExploreCardItem | null>(null)
  const [settled, setSettled] = useState(false)
  // A second press can come before the page of the first one is there.
  const isUp = useRef(false)
  const cardViews = useRef(new Map<string, View>())
  const progress = useSharedValue(1)
  const drag = useSharedValue({x: 0, y: 0, scale: 1})
  const origin = useSharedValue({x: 0, y: 0, width: 0, height: 0})

  const isOpen = opened !== null
  useEffect(() => {
    useExploreOverlay.getState().setDetailOpen(isOpen)
    return () => useExploreOverlay.getState().setDetailOpen(false)
  }, [isOpen])

  const settle = () => setSettled(true)

  const growPage = useEffectEvent(() =>
    progress.set(
      withTiming(0, {duration: 300}, (finished) => {
        if (finished) scheduleOnRN(settle)
      }),
    ),
  )
  useEffect(() => {
    // A slow phone takes several frames to draw the page, which would then appear in mid-flight.
    if (isOpen) growPage()
  }, [isOpen])

  function grow(card: ExploreCardItem, x: number, y: number, cardWidth: number, cardHeight: number) {
    origin.set({x, y, width: cardWidth || 0.45 * width, height: cardHeight || 0.36 * height})
    drag.set({x: 0, y: 0, scale: 1})
    progress.set(1)
    setOpened(card)
  }

  function open(card: ExploreCardItem) {
    const {id, entityType} = card
    if (entityType === 'ability') return router.navigate({pathname: '/abilities/[id]', params: {id}})
    if (isUp.current) return
    isUp.current = true
    if (entityType === 'task' || entityType === 'contract') void cache.prefetchQuery(jobQuery(entityType, id))
    const view = cardViews.current.get(id)
    if (!view) return grow(card, 0.55 * width, 0.3 * height, 0, 0)
    view.measureInWindow((x, y, cardWidth, cardHeight) => grow(card, x, y, cardWidth, cardHeight))
  }

  function forget() {
    isUp.current = false
    setOpened(null)
    setSettled(false)
  }
  function close() {
    if (!mayLeadOn()) return
    setSettled(false)
    progress.set(
      withTiming(1, {duration: 220}, (finished) => {
        if (finished) scheduleOnRN(forget)
      }),
    )
  }

  return {
    opened,
    /** While the page still grows or already shrinks, a finger means what was there before. */
    settled,
    settle,
    open,
    close,
    forget,
    progress,
    drag,
    origin,
    /** Remembers where a card lies, for the page that grows from it. */
    cardRef: (id: string) => (view: View | null) => {
      if (!view) return
      cardViews.current.set(id, view)
      return () => {
        if (cardViews.current.get(id) === view) cardViews.current.delete(id)
      }
    },
  }
}

export type CardOverlayState = ReturnType<typeof useCardOverlay>
