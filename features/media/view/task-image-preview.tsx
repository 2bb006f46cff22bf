/*
 * Fills a window with a black screen: a page counter and a close button above, the zoomable pages
 * below. The parent decides whether the window is open, while Pages keeps the page number.
 * ZoomableImages reports a turn through onPage and gets the number back as its index, so counter
 * and picture follow the same value.
 */
import {StatusBar} from 'expo-status-bar'
import {useState} from 'react'
import {StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {IconButton} from '@/shell/controls/icon-button'
import {X} from '@/shell/icons/glyphs'
import {Window} from '@/shell/windows/window'
import {type PreviewSource, ZoomableImages} from './zoomable-images'

type PagesProps = {
  /** At least one while the viewer is open. */
  sources: PreviewSource[]
  /** Read when the viewer opens. */
  initialIndex: number
  onClose: () => void
}

/** Pictures over the whole screen, to zoom and to leaf through. */
export const TaskImagePreview = ({open, ...pages}: PagesProps & {open: boolean}) => (
  <Window open={open} onClose={pages.onClose} aria-label="图片预览">
    <Pages {...pages} />
  </Window>
)

function Pages({sources, initialIndex, onClose}: PagesProps) {
  // The toolbar sits 8 points below the top inset, clear of the status bar or a notch: an inset of
  // 47 gives a margin of 55.
  const insets = useSafeAreaInsets()
  // These sizes serve only as the key of ZoomableImages. A new key mounts it afresh, which drops
  // zoom, offset and loading states; the page number lives here and outlasts that.
  const {width, height} = useWindowDimensions()
  // Taken from the prop at mounting alone; a later initialIndex does not move a mounted viewer.
  const [index, setIndex] = useState(initialIndex)
  return (
    <View style={styles.screen}>
      <StatusBar style="light" />
      <View style={[styles.toolbar, {marginTop: insets.top + 8}]}>
        <Text style={styles.counter}>
          {index + 1} / {sources.length}
        </Text>
        <IconButton label="关闭图片预览" onPress={onClose} style={styles.close}>
          <X size={26} color="#FFFFFF" />
        </IconButton>
      </View>
      <View style={styles.page}>
        <ZoomableImages
          // A turned phone starts unzoomed.
          key={`${width}-${height}`}
          sources={sources}
          index={index}
          onPage={setIndex}
          onClose={onClose}
        />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: '#000000'},
  toolbar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: 20,
    paddingRight: 8,
  },
  counter: {color: '#FFFFFF', fontSize: 15, fontVariant: ['tabular-nums']},
  close: {width: 48, height: 48},
  page: {flex: 1, overflow: 'hidden'},
})
