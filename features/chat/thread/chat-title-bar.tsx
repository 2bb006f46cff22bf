/*
 * Draws the bar as a row of separate floating pieces over an optional blurred backdrop, so
 * messages show through between them. Whether an identity is passed decides the middle: a
 * pressable pill with portrait and name, or else a title centred on the screen. What the buttons
 * do comes in as callbacks, and the only things read here are the theme, the window width and the
 * safe area. The same floating look is shared by the title, the buttons and the pill.
 */
import type {ReactNode, RefObject} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, useWindowDimensions, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {IconButton} from '@/shell/controls/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {BlurredBackdrop} from '@/shell/looks/blurred-backdrop'
import {CappedText} from '@/shell/looks/capped-text'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {radii, useAppTheme} from '@/shell/theme'

type ChatTitleBarProps = {
  /** Shows when the chat is with more than one person. */
  title: string
  /**
   * When present, the title is not drawn at all.
   */
  identity?: {name: string; avatarUrl?: string; subtitle: string}
  /**
   * Without it the identity still shows, but disabled.
   */
  onIdentityPress?: () => void
  onBack: () => void
  /**
   * Leaving it out removes the call button and gives its room to the title.
   */
  onVideoCall?: () => void
  /** A call is on its way to the server. */
  isCalling: boolean
  onMore: () => void
  blurTarget: RefObject<View | null>
  /** The user can have the bar blur what passes beneath it. */
  blurEnabled: boolean
  /**
   * Opacity of the tint laid over the blur, not the strength of the blur. In dark mode it
   * multiplies with the tint's own alpha: 0.5 gives 0.42 × 0.5 = 0.21, while the white of light
   * mode gives 0.5.
   */
  blurOpacity: number
}

/**
 * Exported so that the chat can start its content where the bar ends: an inset of 47 gives 111.
 * The 64 has to match the height of styles.row.
 */
export const chatTitleBarHeight = (topInset: number) => topInset + 64

/** Floats over the top of a chat. */
export function ChatTitleBar(props: ChatTitleBarProps) {
  const {title, identity, onBack, onVideoCall, isCalling, onMore, blurTarget, blurEnabled, blurOpacity} =
    props
  const {colors, isDark} = useAppTheme()
  const {top} = useSafeAreaInsets()
  const material = useFloatingMaterial()
  // With box-none on the bar and the row, and none on the spacer, touches between the buttons
  // reach the messages beneath.
  return (
    <View pointerEvents="box-none" style={[styles.bar, {height: chatTitleBarHeight(top), paddingTop: top}]}>
      {blurEnabled && (
        <View style={styles.backdrop}>
          <BlurredBackdrop blurTarget={blurTarget} />
          <View
            style={[
              StyleSheet.absoluteFill,
              {backgroundColor: isDark ? 'rgba(22,22,24,0.42)' : '#FFFFFF', opacity: blurOpacity},
            ]}
          />
          <View style={[styles.hairline, {backgroundColor: colors.separator}]} />
        </View>
      )}
      <View pointerEvents="box-none" style={styles.row}>
        {!identity && (
          <View style={[styles.titlePlace, {right: onVideoCall ? 124 : 70}]}>
            {/* Keeps a short title in the middle of the screen, and gives way to a long one. */}
            {!!onVideoCall && <View style={styles.balance} />}
            <CappedText
              largest={1.3}
              role="heading"
              numberOfLines={1}
              style={[styles.title, material, {color: colors.text}]}
            >
              {title}
            </CappedText>
          </View>
        )}
        <FloatingButton label="返回消息" icon="chevron.left" onPress={onBack} />
        {identity && <Identity {...identity} onPress={props.onIdentityPress} />}
        <View pointerEvents="none" style={styles.space} />
        {onVideoCall && (
          <FloatingButton label="发起视频通话" icon="video.fill" busy={isCalling} onPress={onVideoCall} />
        )}
        <FloatingButton label="更多聊天操作" icon="ellipsis" onPress={onMore} />
      </View>
    </View>
  )
}

/** What floats over messages stays readable over any picture. */
function useFloatingMaterial() {
  const {isDark} = useAppTheme()
  return {
    backgroundColor: isDark ? 'rgba(38,38,41,0.88)' : 'rgba(255,255,255,0.88)',
    borderColor: isDark ? 'rgba(255,255,255,0.14)' : 'rgba(17,24,39,0.08)',
    borderWidth: StyleSheet.hairlineWidth,
    boxShadow: isDark ? '0 2px 8px rgba(0,0,0,0.4)' : '0 2px 8px rgba(17,24,39,0.08)',
  }
}

type FloatingButtonProps = {label: string; icon: string; busy?: boolean; onPress: () => void}

/**
 * While busy the button is disabled as well as showing a spinner, so a second press cannot start
 * the same action again.
 */
function FloatingButton({label, icon, busy = false, onPress}: FloatingButtonProps) {
  const {colors} = useAppTheme()
  const material = useFloatingMaterial()
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      aria-busy={busy}
      disabled={busy}
      hitSlop={2}
      onPress={onPress}
      style={({pressed}) => [styles.button, material, pressed && styles.pressed]}
    >
      {busy ? (
        <ActivityIndicator color={colors.text} />
      ) : (
        <SymbolView name={icon} size={icon === 'chevron.left' ? 24 : 22} tintColor={colors.text} />
      )}
    </Pressable>
  )
}

type IdentityProps = NonNullable<ChatTitleBarProps['identity']> & {onPress?: () => void}

/** Below this width the bar has no room for a portrait and a name. */
const NARROW = 330

/**
 * From a width of 330 up the portrait is drawn; at 320 it is left out, which returns 32 for the
 * portrait and 8 for the gap to the text. The label carries the full name even where the visible
 * one is cut to a single line.
 */
function Identity({name, avatarUrl, subtitle, onPress}: IdentityProps): ReactNode {
  const {width} = useWindowDimensions()
  const {colors} = useAppTheme()
  const material = useFloatingMaterial()
  return (
    <IconButton
      label={`查看${name}主页`}
      disabled={!onPress}
      onPress={onPress}
      style={[styles.identity, material]}
    >
      {width >= NARROW && (
        <UserAvatar
          uri={avatarUrl}
          label={name}
          size={32}
          backgroundColor={colors.separator}
          textColor={colors.text}
        />
      )}
      <View style={styles.names}>
        <CappedText largest={1.4} numberOfLines={1} style={[styles.name, {color: colors.text}]}>
          {name}
        </CappedText>
        <CappedText largest={1.4} numberOfLines={1} style={[styles.subtitle, {color: colors.secondaryText}]}>
          {subtitle}
        </CappedText>
      </View>
    </IconButton>
  )
}

/**
 * The title's numbers follow from the row: padding 16, button 44 and gap 10 make 70 on either
 * side, and a second button with its gap adds 54, giving 124. The balance view is those same 54,
 * placed before the title, which brings a short title back to the middle of the screen. Only the
 * balance can shrink, so a long title uses up its width first and is then cut at the full width of
 * its place. Change a button's size or the gap and all three numbers must follow.
 */
const styles = StyleSheet.create({
  bar: {position: 'absolute', top: 0, left: 0, right: 0, zIndex: 20},
  backdrop: {...StyleSheet.absoluteFill, pointerEvents: 'none'},
  hairline: {position: 'absolute', left: 0, right: 0, bottom: 0, height: StyleSheet.hairlineWidth},
  row: {height: 64, flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 16},
  titlePlace: {
    position: 'absolute',
    left: 70,
    pointerEvents: 'none',
    flexDirection: 'row',
    justifyContent: 'center',
  },
  balance: {width: 54, flexShrink: 1},
  title: {
    flexShrink: 0,
    maxWidth: '100%',
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: 20,
    overflow: 'hidden',
    fontSize: 17,
    lineHeight: 24,
    fontWeight: '600',
  },
  button: {width: 44, height: 44, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
  pressed: {transform: [{scale: 0.94}]},
  space: {flex: 1},
  identity: {
    width: 'auto',
    height: 48,
    maxWidth: 160,
    flexShrink: 1,
    marginLeft: -2,
    flexDirection: 'row',
    gap: 8,
    paddingLeft: 8,
    paddingRight: 14,
    borderRadius: radii.round,
  },
  names: {flexShrink: 1},
  name: {fontSize: 14, lineHeight: 18, fontWeight: '600'},
  subtitle: {fontSize: 9, lineHeight: 12},
})
