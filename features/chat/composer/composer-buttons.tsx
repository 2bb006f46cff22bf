/*
 * Draws the buttons at the right of the composer's bar and holds back a voice toggle that comes
 * too soon after a send. Props decide what stands in the last place; the one thing kept here is
 * the time of the last send, which one handler writes and the other reads. The buttons are placed
 * absolutely, so the parent has to leave them room.
 */
import {useRef} from 'react'
import {ActivityIndicator, StyleSheet} from 'react-native'
import {IconButton} from '@/shell/controls/icon-button'
import {DOUBLE_TAP_MS} from '@/shell/controls/last-touch'
import {ArrowUp, AudioLines, KeyboardIcon, Mic} from '@/shell/icons/glyphs'
import {SymbolView} from '@/shell/icons/symbol-view'
import {radii, useAppTheme} from '@/shell/theme'

type ComposerButtonsProps = {
  busy: boolean
  canSend: boolean
  transcribing: boolean
  /**
   * Blocks the dictation button alone; the others look at `busy`.
   */
  voice: {isRecording: boolean}
  onSend: () => void
  onEmojiPress?: () => void
  emojiPickerOpen?: boolean
  isVoiceMode: boolean
  onDictate: () => void
  onToggleVoiceMode: () => void
}

/** What stands at the right of the bar. The last button sends, or changes between writing and speaking. */
export function ComposerButtons(props: ComposerButtonsProps) {
  const {busy, canSend, transcribing, voice, emojiPickerOpen, isVoiceMode} = props
  const {colors} = useAppTheme()
  // Zero means nothing was sent yet, so a first toggle passes. A ref, as the time must outlast
  // renders without causing one.
  const sentAt = useRef(0)
  function send() {
    // Stamped before the callback, which may empty the field and so bring the toggle here.
    sentAt.current = Date.now()
    props.onSend()
  }
  function toggleVoiceMode() {
    // A second tap on the button that sends hits this one, which has taken its place.
    if (Date.now() - sentAt.current > DOUBLE_TAP_MS) props.onToggleVoiceMode()
  }
  // A running transcription wins over `canSend`: its spinner shows even with text ready.
  return (
    <>
      {!!props.onEmojiPress && (
        <IconButton
          label={emojiPickerOpen ? '返回键盘输入' : '选择表情'}
          disabled={busy}
          onPress={props.onEmojiPress}
          style={[styles.emoji, busy && styles.off]}
        >
          <SymbolView name={emojiPickerOpen ? 'keyboard' : 'face.smiling'} tintColor={colors.text} />
        </IconButton>
      )}
      <IconButton
        label="语音转文字"
        accessibilityHint="点击开始听写，完成后填入输入框"
        disabled={busy || voice.isRecording}
        onPress={props.onDictate}
        style={[styles.dictate, busy && styles.off]}
      >
        <Mic size={23} color={colors.text} />
      </IconButton>
      {transcribing ? (
        <ActivityIndicator color={colors.tint} style={styles.toggle} />
      ) : canSend ? (
        <IconButton
          label="发送"
          disabled={busy}
          onPress={send}
          hitSlop={6}
          style={[styles.send, {backgroundColor: colors.tint}]}
        >
          <ArrowUp size={20} color={colors.background} />
        </IconButton>
      ) : (
        <IconButton
          label={isVoiceMode ? '切换键盘输入' : '切换语音输入'}
          accessibilityHint={isVoiceMode ? '返回文字输入' : '切换后按住说话，松开发送，上滑取消'}
          disabled={busy}
          onPress={toggleVoiceMode}
          style={[styles.toggle, busy && styles.off]}
        >
          {isVoiceMode ? (
            <KeyboardIcon size={24} color={colors.text} />
          ) : (
            <AudioLines size={24} color={colors.text} />
          )}
        </IconButton>
      )}
    </>
  )
}

/**
 * Slots of 40 points lie edge to edge, from 4 to 44, 84 and 124 off the right. The smaller send
 * button keeps the toggle's centre: 6 + 18 = 4 + 20 across, 16 + 18 = 12 + 22 up.
 */
const styles = StyleSheet.create({
  off: {opacity: 0.4},
  emoji: {position: 'absolute', right: 84, bottom: 12, width: 40},
  dictate: {position: 'absolute', right: 44, bottom: 12, width: 40},
  toggle: {position: 'absolute', right: 4, bottom: 12, width: 40, height: 44},
  send: {position: 'absolute', right: 6, bottom: 16, width: 36, height: 36, borderRadius: radii.round},
})
