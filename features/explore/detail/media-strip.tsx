/*
 * Pages through a job's slides side by side in a list, or shows a lone slide without one. The
 * caller draws the slides through renderSlide, while the strip holds which page is in front. When
 * scrolling rests, the offset becomes a page and a swipe counter rises, which brings the page
 * number back until a timer hides it again.
 */
import {type ReactElement, useEffect, useState} from 'react'
import {FlatList, StyleSheet, Text, View} from 'react-native'
import Animated, {FadeIn, FadeOut} from 'react-native-reanimated'
import {type GallerySlide, pageAt} from '@/features/media/view/gallery-slides'
import {useScrollRest} from '@/features/media/view/use-scroll-rest'
import {SymbolView} from '@/shell/icons/symbol-view'
import {radii, useAppTheme} from '@/shell/theme'

const PILL_MS = 2200

/**
 * The page is not reset when the slides change, so a caller whose number of slides can change must
 * remount the strip, for example with a key.
 */
type MediaStripProps = {
  slides: GallerySlide[]
  /**
   * Slides must be drawn exactly this wide: getItemLayout puts slide 2 of a strip 390 wide at 780
   * without measuring it.
   */
  width: number
  height: number
  renderSlide: (slide: GallerySlide, position: number, isCurrent: boolean) => ReactElement
}

/** Slides to swipe through, one at a time, with what tells the user where among them they are. */
export function MediaStrip({slides, width, height, renderSlide}: MediaStripProps) {
  const [page, setPage] = useState(0)
  const [swipes, setSwipes] = useState(0)
  // The page number shows while this differs from swipes. It starts at -1 against 0, so the number
  // is visible at once; the first timer sets it to 0 and hides it, and the next swipe makes 1
  // against 0.
  const [swipesWhenHidden, setSwipesWhenHidden] = useState(-1)
  const scrollRest = useScrollRest((offset) => {
    setPage(pageAt(offset, width, slides.length))
    setSwipes((count) => count + 1)
  })
  useEffect(() => {
    const timer = setTimeout(() => setSwipesWhenHidden(swipes), PILL_MS)
    return () => clearTimeout(timer)
  }, [swipes])
  // With no slides the box keeps its size but stays empty.
  const hasPages = slides.length > 1

  return (
    <View style={[styles.gallery, {width, height: hasPages ? height + DOTS_HEIGHT : height}]}>
      <View style={[styles.strip, {height}]}>
        {hasPages ? (
          <FlatList
            {...scrollRest}
            horizontal
            pagingEnabled
            nestedScrollEnabled
            showsHorizontalScrollIndicator={false}
            data={slides}
            keyExtractor={(_slide, position) => String(position)}
            renderItem={({item, index}) => renderSlide(item, index, index === page)}
            getItemLayout={(_slides, index) => ({length: width, offset: width * index, index})}
            initialNumToRender={1}
            windowSize={3}
            removeClippedSubviews={false}
          />
        ) : (
          // A list would take drags to the side away from the page below.
          slides[0] && renderSlide(slides[0], 0, true)
        )}
      </View>
      {hasPages && swipesWhenHidden !== swipes && (
        <Animated.View entering={FadeIn} exiting={FadeOut} style={styles.pill}>
          <Text style={styles.pillText}>
            {page + 1} / {slides.length}
          </Text>
        </Animated.View>
      )}
      {slides.some(({kind}) => kind === 'video') && (
        <View style={[styles.videoTag, {bottom: hasPages ? DOTS_HEIGHT + 10 : 10}]}>
          <SymbolView name="video.fill" size={11} tintColor="#FFFFFF" />
          <Text style={styles.videoTagText}>含视频</Text>
        </View>
      )}
      {hasPages && <PageDots page={page} count={slides.length} />}
    </View>
  )
}

/**
 * The current dot is 16 wide and the others 6, so three dots with their two gaps take 40 whichever
 * page is current.
 */
function PageDots({page, count}: {page: number; count: number}) {
  const {isDark} = useAppTheme()
  const current = isDark ? '#EEEEEE' : '#555555'
  const other = isDark ? '#555555' : '#D1D1D1'
  return (
    <View style={styles.dots}>
      {Array.from({length: count}, (_, position) => (
        <View
          key={position}
          style={[
            styles.dot,
            position === page ? {width: 16, backgroundColor: current} : {backgroundColor: other},
          ]}
        />
      ))}
    </View>
  )
}

/**
 * Added below the slides when there are several: a strip 300 high gets a box of 320. The dots take
 * the lowest 6 of it, and the video tag is raised by the same 20 to stay on the picture.
 */
const DOTS_HEIGHT = 20

const styles = StyleSheet.create({
  gallery: {alignSelf: 'center'},
  strip: {overflow: 'hidden', borderRadius: radii.panel, borderCurve: 'continuous'},
  pill: {
    position: 'absolute',
    pointerEvents: 'none',
    top: 10,
    right: 10,
    minWidth: 46,
    alignItems: 'center',
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: 12,
    backgroundColor: 'rgba(17,19,22,0.5)',
  },
  pillText: {color: '#FFFFFF', fontSize: 12, fontWeight: '800', fontVariant: ['tabular-nums']},
  videoTag: {
    position: 'absolute',
    pointerEvents: 'none',
    left: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: 11,
    backgroundColor: 'rgba(17,19,22,0.46)',
  },
  videoTagText: {color: '#FFFFFF', fontSize: 11, fontWeight: '700'},
  dots: {
    position: 'absolute',
    pointerEvents: 'none',
    bottom: 0,
    left: 0,
    right: 0,
    flexDirection: 'row',
    justifyContent: 'center',
    gap: 6,
  },
  dot: {width: 6, height: 6, borderRadius: 3},
})
