/*
 * Frames the look pickers as a full-screen window with a title and one closing button. It never
 * hides itself: closing only calls onClose, and the parent has to unmount it.
 */
import type {ReactNode} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {pageColumn} from '@/shell/pages/page-column'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'
import {Window} from '@/shell/windows/window'

type LookSheetProps = {
  title: string
  /**
   * Both shown and read out; callers change it with what closing means at the moment.
   */
  closeLabel: string
  onClose: () => void
  /** It can't be closed meanwhile. */
  busy?: boolean
  children: ReactNode
}

/** Slides up over the whole screen for as long as it is mounted. */
export function LookSheet({title, closeLabel, onClose, busy = false, children}: LookSheetProps) {
  const {colors} = useAppTheme()
  const {top} = useSafeAreaInsets()
  // The window gets this function too, so busy also holds back a close request that doesn't come
  // from the button.
  const close = () => {
    if (!busy) onClose()
  }
  // Only the top inset is added here. Children must keep clear of the bottom one themselves.
  return (
    <Window open animationType="slide" onClose={close} aria-label={title}>
      <View
        accessibilityViewIsModal
        style={[styles.page, {backgroundColor: colors.background, paddingTop: top}]}
      >
        <View style={styles.header}>
          <Text role="heading" style={[styles.title, {color: colors.text}]}>
            {title}
          </Text>
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={closeLabel}
            disabled={busy}
            onPress={close}
            style={({pressed}) => [styles.close, (pressed || busy) && underFinger]}
          >
            <Text style={[type(17, '600'), {color: colors.text}]}>{closeLabel}</Text>
          </Pressable>
        </View>
        {children}
      </View>
    </Window>
  )
}

/**
 * The title takes all free width, which pushes the button to the right edge.
 */
const styles = StyleSheet.create({
  page: {flex: 1},
  header: {
    ...pageColumn,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 20,
    paddingRight: 8,
    paddingVertical: 6,
  },
  title: {...type(20, '700'), flex: 1},
  close: {minWidth: 60, minHeight: 44, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 12},
})
