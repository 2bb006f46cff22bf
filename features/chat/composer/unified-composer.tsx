import {type ReactNode, type RefObject, useEffect, useEffectEvent, useRef, useState} from 'react'
import {ActivityIndicator, Keyboard, StyleSheet, Text, TextInput, View} from 'react-native'
import {GestureDetector} from 'react-native-gesture-handler'
import Animated, {interpolate, useAnimatedStyle} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {useKeyboardProgress} from '@/platform/screen/keyboard'
import {IconButton} from '@/shell/controls/icon-button'
import {awaitSecondTap} from '@/shell/controls/last-touch'
import {Plus} from '@/shell/icons/glyphs'
import {SymbolView} from '@/shell/icons/symbol-view'
import {FittedText} from '@/shell/looks/fitted-text'
import {textSelectionColors, type, useAppTheme} from '@/shell/theme'
import {ChatControlMaterial} from './chat-control-material'
import {ComposerButtons} from './composer-buttons'
import {ComposerMenu} from './composer-menu'
import {RecordingOverlay} from './recording-overlay'
import {useComposerDictation} from './use-composer-dictation'
import {useHoldToTalk} from './use-hold-to-talk'
import type {VoiceMessageRecorder} from './use-voice-message-recorder'

export type UnifiedComposerProps = {
  value: string
  onChangeText: (text: string) => void
  canSend: boolean
  onSend: () => void
  /** The screen is working: nothing can be written or said meanwhile. */
  busy: boolean
  /** The screen is turning what was said into text. */
  transcribing: boolean
  voice: VoiceMessageRecorder
  /** Whether the menu with the tiles is open. */
  expanded: boolean
  onExpandedChange: (open: boolean) => void
  /** The menu's tiles: `UnifiedComposerAction`. */
  actions: ReactNode
  attachments?: ReactNode
  aboveInput?: ReactNode
  /** With it there is a button for the emoji picker, which is the screen's. */
  onEmojiPress?: () => void
  emojiPickerOpen?: boolean
  blurTarget?: RefObject<View | null>
  solidBackground?: boolean
  /** Keeps the space below the bar while the keyboard is open. */
  stableKeyboardLayout?: boolean
  /** Of everything above that space. */
  onHeightChange?: (height: number) => void
  onInputFocus?: () => void
  onInputBlur?: () => void
}

/** From this length on the text has the whole width, and the buttons stand below it. */
export const LONG_TEXT = 12
export const BELOW_LONG_TEXT = 40
const KEYBOARD_GAP = 8
/** A phone has shown by then what was drawn. */
const SHOWN_MS = 100

export const composerInset = (bottom: number) => Math.max(bottom, 10)

/**
 * Where a chat is written and spoken. It floats over the bottom edge of its screen, which keeps that edge above the
 * keyboard. Put it directly into the screen's outermost view: while somebody speaks it covers everything in there.
 */
export function UnifiedComposer(props: UnifiedComposerProps) {
  const {value, onChangeText, busy, voice, expanded, onExpandedChange} = props
  const {colors} = useAppTheme()
  const input = useRef<TextInput>(null)
  const menuButton = useRef<View>(null)
  const [isVoiceMode, setVoiceMode] = useState(false)
  const [isFocused, setFocused] = useState(false)

  function startTyping() {
    setVoiceMode(false)
    setFocused(true)
    onExpandedChange(false)
    input.current?.focus()
  }

  const dictation = useComposerDictation((text) => {
    onChangeText(value ? `${value} ${text}` : text)
    setFocused(true)
  })
  const isDictating = dictation.phase !== 'idle'
  const goOnTyping = useEffectEvent(() => {
    if (isFocused && !isDictating) input.current?.focus()
  })
  // A phone gives the keyboard to no field that can't be written in yet, and would take it for focused ever after.
  useEffect(() => {
    const timer = setTimeout(() => goOnTyping(), SHOWN_MS)
    return () => clearTimeout(timer)
  }, [isDictating])
  const isBusy = busy || isDictating
  // A second tap would choose what the menu has there, a call even, or take back what the first one has begun.
  useEffect(awaitSecondTap, [expanded, props.emojiPickerOpen, isVoiceMode, isDictating])

  const hold = useHoldToTalk(!isBusy, {
    voice,
    onHold() {
      Keyboard.dismiss()
      onExpandedChange(false)
    },
    onTap() {
      if (!isVoiceMode) startTyping()
    },
  })

  // The back key takes only the keyboard away, and an empty field would still stand where one can hold to talk.
  useEffect(() => {
    const subscription = Keyboard.addListener('keyboardDidHide', () => input.current?.blur())
    return () => subscription.remove()
  }, [])

  function openMenu() {
    Keyboard.dismiss()
    input.current?.blur()
    setFocused(false)
    onExpandedChange(true)
  }
  function closeMenu() {
    onExpandedChange(false)
    requestAnimationFrame(() => menuButton.current?.focus())
  }
  function dictate() {
    Keyboard.dismiss()
    setVoiceMode(false)
    onExpandedChange(false)
    void dictation.start()
  }
  function toggleVoiceMode() {
    if (isVoiceMode) return startTyping()
    Keyboard.dismiss()
    setVoiceMode(true)
  }

  function typeOnEnter(event: KeyboardEvent) {
    if (event.key !== 'Enter' || isVoiceMode) return
    // Else the field would take it for a line's end.
    event.preventDefault()
    startTyping()
  }

  const isStrip = !isDictating && (isVoiceMode || (!value && !isFocused))
  const isTyping = !isDictating && !isStrip
  const beside = [styles.beside, {paddingRight: isDictating ? 12 : props.onEmojiPress ? 132 : 92}]
  const material = {blurTarget: props.blurTarget, solidBackground: props.solidBackground}
  return (
    <>
      <Dock stable={props.stableKeyboardLayout} onHeightChange={props.onHeightChange}>
        {props.aboveInput}
        {props.attachments}
        {expanded && (
          <ComposerMenu onClose={closeMenu} {...material}>
            {props.actions}
          </ComposerMenu>
        )}
        <View style={[styles.bar, expanded && styles.hidden]}>
          <ChatControlMaterial {...material} />
          <View style={value.length < LONG_TEXT || !isTyping ? beside : styles.above}>
            {isDictating && <DictationStatus {...dictation} />}
            {isStrip && (
              <GestureDetector gesture={hold}>
                <View
                  accessible
                  accessibilityRole="button"
                  accessibilityLabel={isVoiceMode ? '按住说话' : '发消息或按住说话'}
                  {...{onKeyDown: typeOnEnter}}
                  style={styles.strip}
                >
                  <StripLabel transcribing={props.transcribing} isVoiceMode={isVoiceMode} />
                </View>
              </GestureDetector>
            )}
            <TextInput
              ref={input}
              accessibilityLabel="Wenlo输入框"
              value={value}
              onChangeText={onChangeText}
              editable={!isDictating}
              multiline
              placeholder={isStrip ? undefined : '发消息…'}
              placeholderTextColor={colors.secondaryText}
              selectionColor={textSelectionColors.light.tint}
              onFocus={() => {
                setFocused(true)
                setVoiceMode(false)
                onExpandedChange(false)
                props.onInputFocus?.()
              }}
              onBlur={() => {
                setFocused(false)
                props.onInputBlur?.()
              }}
              style={[styles.input, {color: colors.text}, !isTyping && styles.unseen]}
            />
          </View>
          {isDictating ? (
            <IconButton label="取消语音听写" onPress={dictation.cancel} style={styles.add}>
              <SymbolView name="xmark.circle.fill" size={26} tintColor={colors.secondaryText} />
            </IconButton>
          ) : (
            <IconButton
              ref={menuButton}
              label="添加图片、视频或文件"
              disabled={busy}
              onPress={openMenu}
              style={[styles.add, busy && styles.off]}
            >
              <Plus size={24} color={colors.text} />
            </IconButton>
          )}
          {!isDictating && (
            <ComposerButtons
              {...props}
              // With the panel open it is the way back to the keyboard, which closes the panel.
              onEmojiPress={props.emojiPickerOpen ? startTyping : props.onEmojiPress}
              isVoiceMode={isVoiceMode}
              onDictate={dictate}
              onToggleVoiceMode={toggleVoiceMode}
            />
          )}
        </View>
      </Dock>
      {voice.isRecording && <RecordingOverlay {...voice} blurTarget={props.blurTarget} />}
      {(voice.showShortRecordingNotice || dictation.showShortRecordingNotice) && <ShortRecordingNotice />}
    </>
  )
}

type DockProps = {stable?: boolean; onHeightChange?: (height: number) => void; children: ReactNode}

function Dock({stable = false, onHeightChange, children}: DockProps) {
  const {bottom} = useSafeAreaInsets()
  const progress = useKeyboardProgress()
  const closedInset = composerInset(bottom)
  const openInset = stable ? closedInset : KEYBOARD_GAP
  const place = useAnimatedStyle(() => ({
    bottom: interpolate(progress.get(), [0, 1], [closedInset, openInset]),
  }))
  return (
    <Animated.View
      pointerEvents="box-none"
      onLayout={({nativeEvent}) => onHeightChange?.(nativeEvent.layout.height)}
      style={[styles.dock, place]}
    >
      {children}
    </Animated.View>
  )
}

type DictationStatusProps = Pick<
  ReturnType<typeof useComposerDictation>,
  'phase' | 'durationMillis' | 'finish'
>

function DictationStatus({phase, durationMillis, finish}: DictationStatusProps) {
  const {colors} = useAppTheme()
  const isRecording = phase === 'recording'
  return (
    <View style={styles.dictation}>
      {!isRecording && <ActivityIndicator color={colors.text} />}
      <Text accessibilityLiveRegion="polite" style={[type(16), styles.status, {color: colors.text}]}>
        {isRecording ? `正在听写 · ${Math.floor(durationMillis / 1000)}秒` : '正在转成文字…'}
      </Text>
      {isRecording && (
        <IconButton label="完成语音转文字" onPress={() => void finish()} style={styles.done}>
          <Text style={[type(16, '600'), {color: colors.text}]}>完成</Text>
        </IconButton>
      )}
    </View>
  )
}

function StripLabel({transcribing, isVoiceMode}: {transcribing: boolean; isVoiceMode: boolean}) {
  const {colors} = useAppTheme()
  const idle = isVoiceMode ? '按住说话' : '发消息或按住说话…'
  return (
    <FittedText
      smallest={0.75}
      style={[type(17), isVoiceMode ? [styles.centred, {color: colors.text}] : {color: colors.secondaryText}]}
    >
      {transcribing ? '正在识别语音…' : idle}
    </FittedText>
  )
}

function ShortRecordingNotice() {
  const {colors} = useAppTheme()
  return (
    <View pointerEvents="none" style={styles.notice}>
      <Text
        accessibilityLiveRegion="polite"
        style={[type(15, '500'), styles.noticeText, {color: colors.background, backgroundColor: colors.text}]}
      >
        说话时间太短，请重试
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  off: {opacity: 0.4},
  dock: {position: 'absolute', left: 20, right: 20, zIndex: 30, maxWidth: 620, marginHorizontal: 'auto'},
  bar: {minHeight: 68, paddingVertical: 12},
  hidden: {display: 'none'},
  beside: {minHeight: 44, justifyContent: 'center', paddingLeft: 52},
  above: {paddingHorizontal: 20, paddingBottom: BELOW_LONG_TEXT},
  strip: {minHeight: 44, justifyContent: 'center'},
  centred: {textAlign: 'center'},
  input: {
    minHeight: 44,
    maxHeight: 98,
    paddingHorizontal: 0,
    paddingVertical: 10,
    fontSize: 17,
    lineHeight: 24,
    textAlignVertical: 'center',
  },
  // It stays, so that it can take the keyboard at once.
  unseen: {position: 'absolute', minHeight: 0, width: 1, height: 1, paddingVertical: 0, opacity: 0},
  dictation: {minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8},
  status: {flex: 1},
  done: {width: 'auto', paddingHorizontal: 12},
  add: {position: 'absolute', left: 8, bottom: 12},
  notice: {position: 'absolute', left: 20, right: 20, bottom: 140, zIndex: 210, alignItems: 'center'},
  noticeText: {paddingHorizontal: 20, paddingVertical: 12, borderRadius: 24, overflow: 'hidden'},
})
