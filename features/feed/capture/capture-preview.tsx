/*
 * Shows the chosen photo or film over the whole screen and moves between several. The parent owns
 * the choice: a timer or a swipe merely calls `onSelect`, and the new item comes back as `shown`.
 * `PreviewMedia` picks the view for its type. Films play muted in a loop above a still, which
 * `useStill` makes and discards again.
 */
import {Image} from 'expo-image'
import {VideoView} from 'expo-video'
import {useEffect, useEffectEvent, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {Gesture, GestureDetector} from 'react-native-gesture-handler'
import {scheduleOnRN} from 'react-native-worklets'
import {getActivityFilter, isFiltered} from '@/features/feed/draft/color-filters'
import type {ComposeMediaItem} from '@/features/feed/draft/compose-draft'
import {useAsyncVideoPlayer} from '@/features/media/play/use-async-video-player'
import {discardMedia, filmStill} from '@/platform/camera/media'
import {FilterImage} from './filter-image'

const SLIDE_MS = 2600
/**
 * In points. A sideways move must be longer than this to change the picture.
 */
const SWIPE = 40

type CapturePreviewProps = {
  /** The file, and the filter that lies over it. */
  shown: ComposeMediaItem
  items: ComposeMediaItem[]
  /** Photos then stay. */
  rests: boolean
  onSelect: (id: string) => void
}

/** Fills the screen with a photo or film. Photos follow each other by themselves, and a swipe leads to the next. */
export function CapturePreview({shown, items, rests, onSelect}: CapturePreviewProps) {
  const place = items.findIndex(({id}) => id === shown.id)
  // Wraps around: with three items, place 2 leads to 0. As an effect event it reads the current
  // place, so the interval need not start anew for each photo.
  const showNext = useEffectEvent(() => {
    const next = items[(place + 1) % items.length]
    if (next) onSelect(next.id)
  })
  // A film, a live photo or a single item stays until somebody swipes.
  const slides = items.length > 1 && shown.type === 'image' && !rests
  useEffect(() => {
    if (!slides) return
    const timer = setInterval(showNext, SLIDE_MS)
    return () => clearInterval(timer)
  }, [slides])

  // Does not wrap, unlike the timer: past either end there is no item, and nothing happens.
  function move(by: number) {
    const next = items[place + by]
    if (next) onSelect(next.id)
  }
  // The pan begins after 12 points sideways and gives up after 24 up or down, which leaves
  // vertical gestures to others.
  const swipe = Gesture.Pan()
    .activeOffsetX([-12, 12])
    .failOffsetY([-24, 24])
    .onEnd(({translationX}) => {
      // The gesture's callback runs on the UI thread, so `move` has to be scheduled on the React
      // Native one. A move of -60 leads to the next item, 60 to the one before, and 30 to neither.
      if (Math.abs(translationX) > SWIPE) scheduleOnRN(move, translationX < 0 ? 1 : -1)
    })

  return (
    <GestureDetector gesture={swipe}>
      <View collapsable={false} style={StyleSheet.absoluteFill}>
        <PreviewMedia item={shown} />
      </View>
    </GestureDetector>
  )
}

/**
 * A live photo without its film is shown like an ordinary photo.
 */
function PreviewMedia({item: {type, uri, filterId, pairedVideoUri}}: {item: ComposeMediaItem}) {
  if (type === 'video') return <VideoCapturePreview uri={uri} filterId={filterId} />
  if (type === 'live' && pairedVideoUri)
    return (
      <>
        <FilterImage uri={uri} filterId={filterId} fit="cover" />
        <VideoCapturePreview uri={pairedVideoUri} filterId={filterId} />
      </>
    )
  return <FilterImage uri={uri} filterId={filterId} />
}

/**
 * The layers are the still, the film and the filter's colour, from back to front. The colour takes
 * no touches.
 */
function VideoCapturePreview({uri, filterId}: {uri: string; filterId?: string}) {
  const still = useStill(uri)
  const player = useAsyncVideoPlayer(
    uri,
    (created) => Object.assign(created, {loop: true, muted: true}),
    (ready) => ready.play(),
  )
  return (
    <View style={StyleSheet.absoluteFill}>
      {still && <Image source={still} contentFit="cover" style={StyleSheet.absoluteFill} />}
      <VideoView player={player} nativeControls={false} contentFit="cover" style={styles.film} />
      {isFiltered(filterId) && (
        <View
          pointerEvents="none"
          style={[StyleSheet.absoluteFill, {backgroundColor: getActivityFilter(filterId).overlay}]}
        />
      )}
    </View>
  )
}

/** The first picture of a film. Without it a film is black until it plays. */
export function useStill(film?: string) {
  const [still, setStill] = useState<{of: string; uri: string}>()
  useEffect(() => {
    if (!film) return
    let isCurrent = true
    // Remembers the file that this run made, so that the cleanup can discard it. A still that
    // arrives after the cleanup is discarded on arrival instead.
    let made: string | undefined
    filmStill(film).then(
      ({uri}) => {
        made = uri
        if (isCurrent) setStill({of: film, uri})
        else discardMedia(uri)
      },
      (error: unknown) => console.warn('[capture] no still', error),
    )
    return () => {
      isCurrent = false
      if (made) discardMedia(made)
    }
  }, [film])
  // Right after a change of film the state still holds the old still, whose file is being
  // discarded. Comparing `of` keeps it from being shown.
  return still && still.of === film ? still.uri : undefined
}

const styles = StyleSheet.create({
  // A browser sizes a film by itself, unless it is told both.
  film: {position: 'absolute', width: '100%', height: '100%'},
})
