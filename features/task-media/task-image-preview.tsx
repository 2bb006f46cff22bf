import {StatusBar} from 'expo-status-bar'
import {useState} from 'react'
import {Modal, Platform, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {GestureHandlerRootView} from 'react-native-gesture-handler'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {useBackToClose} from '@/platform/back'
import {IconButton} from '@/shell/icon-button'
import {X} from '@/shell/icons/glyphs'
import {type PreviewSource, ZoomableImages} from './zoomable-images'

type TaskImagePreviewProps = {
  /** At least one. */
  sources: PreviewSource[]
  /** Read when the viewer opens. */
  initialIndex: number
  /** The caller then takes the viewer away. */
  onClose: () => void
}

/** Pictures over the whole screen, to zoom and to leaf through. */
export function TaskImagePreview({sources, initialIndex, onClose}: TaskImagePreviewProps) {
  const insets = useSafeAreaInsets()
  const {width, height} = useWindowDimensions()
  const [index, setIndex] = useState(initialIndex)
  const [isShown, setIsShown] = useState(true)
  // A phone's window fades out by itself once it is taken away, a browser's only while it is still there.
  const leave = Platform.OS === 'web' ? () => setIsShown(false) : onClose
  useBackToClose(isShown, leave)

  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="fade"
      visible={isShown}
      onRequestClose={leave}
      onDismiss={onClose}
    >
      <StatusBar style="light" />
      <GestureHandlerRootView style={styles.screen}>
        <View style={[styles.toolbar, {marginTop: insets.top + 8}]}>
          <Text style={styles.counter}>
            {index + 1} / {sources.length}
          </Text>
          <IconButton label="关闭图片预览" onPress={leave} style={styles.close}>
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
            onClose={leave}
          />
        </View>
      </GestureHandlerRootView>
    </Modal>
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
