import {Image} from 'expo-image'
import {VideoView} from 'expo-video'
import {type ReactElement, useEffect, useEffectEvent, useState} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text, View} from 'react-native'
import {GestureDetector} from 'react-native-gesture-handler'
import Animated from 'react-native-reanimated'
import {smallCopy} from '@/api/schema/media'
import {onLineBack} from '@/api/wire/line-back'
import {useAsyncVideoPlayer} from '@/features/media/play/use-async-video-player'
import {LONGEST_DRAWN} from '@/platform/pictures/picture-size'
import {isDeviceFile} from '@/platform/storage/files'
import {radii} from '@/shell/theme'
import type {Picture} from './task-media'
import {type PageTurns, usePictureGestures} from './use-picture-gestures'

type OwnPage = {content: ReactElement; width: number; height: number}
type Film = {film: string; name: string}
/** A picture, a film, or an element that is drawn at its own size and scaled to fit. */
export type PreviewSource = Picture | Film | OwnPage

const isPicture = (source?: PreviewSource) => typeof source === 'string' || typeof source === 'number'
const isFilm = (source?: PreviewSource): source is Film => typeof source === 'object' && 'film' in source

type ZoomableImagesProps = Omit<PageTurns, 'count'> & {sources: PreviewSource[]}

/** The pages of the full-screen viewer, of which one shows. */
export function ZoomableImages({sources, ...turns}: ZoomableImagesProps) {
  const {index} = turns
  const source = sources[index]
  const {gesture, place, onLayout} = usePictureGestures({
    ...turns,
    count: sources.length,
    hasControls: isFilm(source),
  })
  const [states, setStates] = useState<Record<number, 'loading' | 'shown' | 'failed'>>({})
  const [reloads, setReloads] = useState(0)
  useEffect(() => {
    const neighbours = [sources[index - 1], sources[index + 1]]
    void Image.prefetch(neighbours.filter((neighbour) => typeof neighbour === 'string'))
    // The pages stay the same while one leafs through them.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [index])
  const state = isPicture(source) ? (states[index] ?? 'loading') : 'shown'
  const setState = (next: typeof state) => setStates((known) => ({...known, [index]: next}))

  function reload() {
    setState('loading')
    setReloads(reloads + 1)
  }
  const reloadFailed = useEffectEvent(() => {
    if (state === 'failed') reload()
  })
  useEffect(() => onLineBack(() => reloadFailed()), [])

  if (source === undefined) return null
  return (
    <View style={styles.fill} onLayout={onLayout}>
      <GestureDetector gesture={gesture}>
        <View collapsable={false} style={styles.fill}>
          {/* Else a mouse would drag the picture out of the browser's window. */}
          <Animated.View
            key={index}
            pointerEvents={isFilm(source) ? 'auto' : 'none'}
            style={[styles.fill, place]}
          >
            {isFilm(source) ? (
              <FilmPage {...source} />
            ) : typeof source === 'object' ? (
              <FittedPage {...source} />
            ) : (
              <PicturePage
                key={reloads}
                source={source}
                onLoad={() => setState('shown')}
                onError={() => setState('failed')}
              />
            )}
          </Animated.View>
        </View>
      </GestureDetector>
      {state === 'loading' && (
        <View pointerEvents="none" style={styles.cover}>
          <ActivityIndicator color="#FFFFFF" />
        </View>
      )}
      {/* Touches beside the button still turn the page or close the viewer. */}
      {state === 'failed' && (
        <View style={[styles.cover, styles.failure]}>
          <Text style={styles.failureText}>图片加载失败</Text>
          <Pressable accessibilityRole="button" onPress={reload} style={styles.reload}>
            <Text style={styles.reloadText}>重新加载</Text>
          </Pressable>
        </View>
      )}
    </View>
  )
}

type PicturePageProps = {source: Picture; onLoad: () => void; onError: () => void}

/**
 * A phone reads a picture no larger than it is shown, unless the source tells a size. Small writing in what neighbours
 * sent must stay sharp when it is enlarged; a file of the phone's own may be too large for that.
 */
const inFull = (source: Picture) =>
  typeof source === 'string' && !isDeviceFile(source)
    ? {uri: source, width: LONGEST_DRAWN, height: LONGEST_DRAWN}
    : source

const PicturePage = ({source, onLoad, onError}: PicturePageProps) => (
  <Image
    source={inFull(source)}
    // What the list has shown already.
    placeholder={typeof source === 'string' ? smallCopy(source) : undefined}
    placeholderContentFit="contain"
    contentFit="contain"
    accessibilityLabel="放大预览图片"
    onLoad={onLoad}
    onError={onError}
    style={styles.fill}
  />
)

/** Plays at once, with the system's own controls. */
function FilmPage({film, name}: Film) {
  const player = useAsyncVideoPlayer({uri: film}, undefined, (loaded) => loaded.play())
  return (
    <VideoView
      player={player}
      nativeControls
      contentFit="contain"
      accessibilityLabel={`播放视频：${name}`}
      style={styles.fill}
    />
  )
}

function FittedPage({content, width, height}: OwnPage) {
  const [room, setRoom] = useState({width: 0, height: 0})
  const scale = Math.min(room.width / width, room.height / height)
  return (
    <View style={styles.cover} onLayout={({nativeEvent}) => setRoom(nativeEvent.layout)}>
      <View style={{width, height, transform: [{scale}]}}>{content}</View>
    </View>
  )
}

const styles = StyleSheet.create({
  fill: {flex: 1},
  cover: {...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center'},
  failure: {pointerEvents: 'box-none', gap: 16, backgroundColor: '#000000'},
  failureText: {pointerEvents: 'none', color: '#FFFFFF', fontSize: 15},
  reload: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 20,
    borderRadius: radii.round,
    backgroundColor: 'rgba(255,255,255,0.16)',
  },
  reloadText: {color: '#FFFFFF', fontSize: 15, fontWeight: '600'},
})
