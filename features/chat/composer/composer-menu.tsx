/*
 * Shows a panel of tiles with a close button, and provides the tile itself. The panel keeps no
 * open state: the parent mounts it to open it, and both the back key and the close button merely
 * call `onClose`. Once mounted it fades in, then moves the focus to its close button. What the
 * tiles do is left to the callbacks they are given.
 */
import {type ReactNode, type RefObject, useEffect, useRef} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import Animated, {FadeIn} from 'react-native-reanimated'
import {useBackToClose} from '@/platform/screen/back'
import {IconButton} from '@/shell/controls/icon-button'
import {X} from '@/shell/icons/glyphs'
import {SymbolView} from '@/shell/icons/symbol-view'
import {type, useAppTheme} from '@/shell/theme'
import {ChatControlMaterial} from './chat-control-material'

/**
 * Times both the fade and the wait before focusing; the two have to stay equal.
 */
const FADE_MS = 140

type ComposerMenuProps = {
  /** The tiles. */
  children: ReactNode
  onClose: () => void
  /**
   * This and `solidBackground` travel on in `material` to the panel's own ground, not to the small
   * one behind the close button.
   */
  blurTarget?: RefObject<View | null>
  solidBackground?: boolean
}

/** Stands in place of the bar, and offers what else can be sent. */
export function ComposerMenu({children, onClose, ...material}: ComposerMenuProps) {
  const {colors, isDark} = useAppTheme()
  // Constantly on, since the menu is mounted only while it is open.
  useBackToClose(true, onClose)
  const first = useRef<View>(null)
  // The button that opened it has gone, and a browser's focus with it. What still fades in can't take that.
  useEffect(() => {
    const opened = setTimeout(() => first.current?.focus(), FADE_MS)
    // A menu closed within those 140 ms leaves no timer behind.
    return () => clearTimeout(opened)
  }, [])
  return (
    <Animated.View
      aria-modal
      entering={FadeIn.duration(FADE_MS)}
      style={[styles.panel, {borderColor: isDark ? 'rgba(255, 255, 255, 0.14)' : 'rgba(255, 255, 255, 0.7)'}]}
    >
      <ChatControlMaterial radius={32} {...material} />
      <IconButton ref={first} label="关闭附件菜单" onPress={onClose} style={styles.close}>
        <ChatControlMaterial compact radius={26} />
        <X size={22} color={colors.text} />
      </IconButton>
      <View style={styles.tiles}>{children}</View>
    </Animated.View>
  )
}

/**
 * With `onLongPress` a touch held for 350 ms runs that instead of `onPress`, and a screen reader
 * is told of it. Without it there is no hint.
 */
type UnifiedComposerActionProps = {
  label: string
  icon: string
  onPress: () => void
  onLongPress?: () => void
}

/** A tile of the menu. */
export function UnifiedComposerAction({label, icon, onPress, onLongPress}: UnifiedComposerActionProps) {
  const {colors} = useAppTheme()
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityHint={onLongPress && '长按录像'}
      onPress={onPress}
      onLongPress={onLongPress}
      delayLongPress={350}
      style={({pressed}) => [styles.action, pressed && styles.pressed]}
    >
      <View style={styles.icon}>
        <ChatControlMaterial compact radius={18} />
        <SymbolView name={icon} size={34} tintColor={colors.text} />
      </View>
      <Text style={[type(12, '600'), styles.label, {color: colors.text}]}>{label}</Text>
    </Pressable>
  )
}

/**
 * Four tiles fit a row once it is 500 points wide: 4 × 22% leaves 12%, which is the 60 points of
 * three gaps. Narrower rows wrap sooner, and the tiles grow to fill what is left. The top padding
 * clears the close button, which ends at 20 + 52 = 72.
 */
const styles = StyleSheet.create({
  panel: {
    minHeight: 380,
    marginHorizontal: -8,
    paddingTop: 112,
    paddingHorizontal: 28,
    paddingBottom: 28,
    borderRadius: 32,
    borderWidth: StyleSheet.hairlineWidth,
  },
  close: {position: 'absolute', top: 20, right: 20, width: 52, height: 52},
  tiles: {flexDirection: 'row', flexWrap: 'wrap', gap: 20},
  action: {flexGrow: 1, flexBasis: '22%', minWidth: 68, alignItems: 'center', gap: 8},
  pressed: {opacity: 0.92, transform: [{scale: 0.96}]},
  icon: {width: 72, height: 72, alignItems: 'center', justifyContent: 'center'},
  label: {textAlign: 'center'},
})
