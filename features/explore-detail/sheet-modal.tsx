/*
 * Shows its children at the bottom of a transparent modal whose background is the given shade. The
 * shade fades in with the modal while the sheet slides up by itself. The caller owns `visible`, so
 * `onClose` has to set it to false for the sheet to go.
 */
import type {ReactNode} from 'react'
import {Modal, Pressable, StyleSheet, View} from 'react-native'
import Animated, {SlideInDown} from 'react-native-reanimated'
import {useBackToClose} from '@/platform/back'
import {pageColumn} from '@/shell/page-column'

type SheetModalProps = {
  visible: boolean
  onClose: () => void
  shade: string
  /**
   * Left out, it counts as false, and presses on the shade do nothing.
   */
  closesOnOutsidePress?: boolean
  children: ReactNode
}

/** Lets a sheet rise from the bottom edge over the dimmed page. */
export function SheetModal({visible, onClose, shade, closesOnOutsidePress, children}: SheetModalProps) {
  useBackToClose(visible, onClose)
  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      visible={visible}
      animationType="fade"
      onRequestClose={onClose}
    >
      <View style={[styles.window, {backgroundColor: shade}]}>
        {closesOnOutsidePress && (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel="关闭"
            onPress={onClose}
            style={StyleSheet.absoluteFill}
          />
        )}
        <Animated.View entering={SlideInDown.duration(280)} style={styles.sheet}>
          {children}
        </Animated.View>
      </View>
    </Modal>
  )
}

/**
 * The sheet sits at the lower edge and grows upwards with its content, up to the height of the
 * window.
 */
const styles = StyleSheet.create({
  window: {flex: 1, justifyContent: 'flex-end'},
  sheet: {...pageColumn, maxHeight: '100%'},
})
