/*
 * Lays out an editor as a head, a scrolling body and a footer that is held over the body's lower
 * end, either in place or in a window of its own. The outer component wraps `close` so that it
 * does nothing while busy, and both the window and the button in the head get that wrapped
 * version. The footer's measured height flows back into the body, which keeps its last lines and
 * the focused input clear of it.
 */
import {LinearGradient} from 'expo-linear-gradient'
import {type ReactNode, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {KeyboardAwareScrollView, KeyboardStickyView} from '@/platform/screen/keyboard'
import {IconButton} from '@/shell/controls/icon-button'
import {X} from '@/shell/icons/glyphs'
import {pageColumn} from '@/shell/pages/page-column'
import {type, typography, useAppTheme} from '@/shell/theme'
import {SheetHead} from '@/shell/windows/sheet-head'
import {Window} from '@/shell/windows/window'

type AbilityFullScreenEditorProps = {
  title: string
  subtitle?: string
  icon: ReactNode
  children: ReactNode
  footer: ReactNode
  close: () => void
  /** It can't be closed meanwhile. */
  busy?: boolean
  /** In a window of its own over the page. */
  modal?: boolean
  /** Room between a focused input and the footer above the keyboard. */
  keyboardFocusSpacing?: number
}

/** The frame in which services and their categories are edited. Its footer stays above the keyboard. */
export function AbilityFullScreenEditor({modal = false, ...props}: AbilityFullScreenEditorProps) {
  // Must be the one handed on, not `props.close`: the window may ask to close by itself, and that
  // request has no disabled button in front of it.
  const close = () => {
    if (!props.busy) props.close()
  }
  // Without a window the editor fills the place its parent gives it, with the same guard on
  // closing.
  if (!modal) return <Editor {...props} close={close} />
  return (
    <Window open animationType="slide" onClose={close} aria-label={props.title}>
      <Editor {...props} close={close} />
    </Window>
  )
}

/**
 * The gradient comes first among the children so that the rest is painted over it. The plain
 * colour of the outer view lies beneath it.
 */
function Editor({
  title,
  subtitle,
  icon,
  children,
  footer,
  close,
  busy = false,
  keyboardFocusSpacing = 24,
}: Omit<AbilityFullScreenEditorProps, 'modal'>) {
  const {colors, isDark} = useAppTheme()
  // The footer's bottom padding is the larger of 16 and the bottom inset, not their sum: an inset
  // of 34 gives 34, an inset of 0 gives 16.
  const {top, bottom, left, right} = useSafeAreaInsets()
  // The footer is positioned absolutely and takes no room in the layout, so the body has to
  // reserve it. The 100 is a first guess until `onLayout` reports the real height, and again
  // whenever an error line makes the footer taller. At 130 the body's bottom padding is 154, and
  // an input is kept 154 above the keyboard with the default spacing.
  const [footerHeight, setFooterHeight] = useState(100)
  // Shared by the head, the body and the footer so that their edges line up, also where a side
  // inset widens one margin.
  const sides = {paddingLeft: left + 20, paddingRight: right + 20}
  return (
    <View
      accessibilityViewIsModal
      style={[styles.fill, {backgroundColor: isDark ? '#1C1C1E' : '#FFFFFF', paddingTop: top}]}
    >
      <LinearGradient
        colors={isDark ? ['#152237', '#1C2029', '#211E2B'] : ['#E8F1FF', '#F1F4FA', '#F5F0F8']}
        start={{x: 0, y: 0}}
        end={{x: 1, y: 1}}
        style={StyleSheet.absoluteFill}
      />
      <View style={[styles.grabber, {backgroundColor: colors.separator}]} />
      <SheetHead
        title={title}
        left={<View style={styles.icon}>{icon}</View>}
        right={
          <IconButton
            label="关闭"
            disabled={busy}
            onPress={close}
            style={[styles.icon, busy && styles.disabled]}
          >
            <X size={22} color={colors.text} />
          </IconButton>
        }
        style={[styles.head, sides]}
        titleStyle={type(18, '700')}
      />
      <KeyboardAwareScrollView
        bottomOffset={footerHeight + keyboardFocusSpacing}
        disableScrollOnKeyboardHide
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.content, sides, {paddingBottom: footerHeight + 24}]}
      >
        {!!subtitle && <Text style={[typography.body, {color: colors.secondaryText}]}>{subtitle}</Text>}
        {children}
      </KeyboardAwareScrollView>
      <KeyboardStickyView
        style={styles.footerPlace}
        onLayout={({nativeEvent}) => setFooterHeight(nativeEvent.layout.height)}
      >
        <View
          style={[
            sides,
            {backgroundColor: isDark ? '#211E2B' : '#F5F0F8', paddingBottom: Math.max(16, bottom)},
          ]}
        >
          <View style={styles.footer}>{footer}</View>
        </View>
      </KeyboardStickyView>
    </View>
  )
}

const styles = StyleSheet.create({
  fill: {flex: 1},
  grabber: {alignSelf: 'center', width: 36, height: 5, borderRadius: 3, marginTop: 8},
  head: {paddingTop: 8, paddingBottom: 8},
  icon: {width: 48, height: 48, alignItems: 'center', justifyContent: 'center'},
  disabled: {opacity: 0.35},
  content: {...pageColumn, paddingTop: 8, gap: 16},
  footerPlace: {position: 'absolute', left: 0, right: 0, bottom: 0},
  footer: {...pageColumn, paddingTop: 12, gap: 10},
})
