/*
 * Keeps two kinds of notes by message and renders the one that belongs under a message.
 * Transcriptions are written to storage at every change, while translations live only as long as
 * the component. Both go from loading to either text or an error, and a retry runs the same
 * function again.
 */
import {useRef, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {translateChatText} from '@/api/assistant'
import {transcribeVoiceMessage} from '@/api/messages'
import type {ChatMessage} from '@/api/schema/message'
import {AskerLeftError, mayPass} from '@/api/wire/error'
import {failureText} from '@/api/wire/failure-text'
import {useMessageBubble} from '@/features/chat/looks/message-bubble-context'
import {TextButton} from '@/shell/controls/text-button'
import {type} from '@/shell/theme'
import type {Language} from './message-menu'
import {
  type MessageTranscription,
  readMessageTranscriptions,
  saveMessageTranscriptions,
} from './voice-transcriptions'

type Translation = MessageTranscription & {language: Language; isRefused?: boolean}

/** What stands under messages: voices as text, and texts in the other language. */
export function useMessageNotes(conversationId: string) {
  const [transcriptions, setTranscriptions] = useState(() => readMessageTranscriptions(conversationId))
  // Always holds the newest map, ahead of the next render. Two voices transcribed at once would
  // otherwise each build on an old map, and the later one would erase the other's note.
  const latest = useRef(transcriptions)
  const [translations, setTranslations] = useState<Record<string, Translation | undefined>>({})
  const keyOf = ({id}: ChatMessage) => `${conversationId}:${id}`

  // The ref is set first, as both the state and the storage take their map from it.
  function noteTranscription(key: string, transcription: MessageTranscription) {
    latest.current = {...latest.current, [key]: transcription}
    setTranscriptions(latest.current)
    saveMessageTranscriptions(conversationId, latest.current)
  }

  async function transcribe(message: ChatMessage) {
    const key = keyOf(message)
    // Read from the ref, so a second tap before the next render is already turned away.
    if (!message.audioUri || latest.current[key]?.loading) return
    noteTranscription(key, {loading: true})
    try {
      // A voice that already carries words needs no request. Only blank text leads to the service.
      const text = message.text.trim() || (await transcribeVoiceMessage(message.audioUri)).text
      noteTranscription(key, {text})
    } catch (error) {
      // By now somebody else's notes are kept.
      if (error instanceof AskerLeftError) return
      // Stored like a result, and it replaces the loading mark, which lets a retry pass the check
      // above.
      noteTranscription(key, {error: failureText(error, '转文字失败，请重试。')})
    }
  }

  async function translate(message: ChatMessage, language: Language) {
    const key = keyOf(message)
    // Built on the known map and not on the one of this render, as several translations can end in
    // any order. Undefined takes a note away.
    const note = (translation?: Translation) => setTranslations((known) => ({...known, [key]: translation}))
    note({loading: true, language})
    try {
      // Made of chat, message and language, so a retry uses the same session again and another
      // language gets its own.
      const session = `translation-${conversationId}-${message.id}-${language}`
      note({text: await translateChatText(message.text, language, session), language})
    } catch (error) {
      // A failure that will not pass by itself is marked as refused, and noteOf then offers no
      // retry.
      note({error: failureText(error, '翻译失败'), language, isRefused: !mayPass(error)})
    }
  }

  function noteOf(message: ChatMessage) {
    const key = keyOf(message)
    const transcription = transcriptions[key]
    const translation = translations[key]
    // Comes first, so a message with a transcription shows that and no translation. It has no
    // close button, as no onClose is given.
    if (transcription)
      return <Note {...transcription} waiting="正在转文字…" large onRetry={() => void transcribe(message)} />
    if (!translation) return undefined
    return (
      <Note
        {...translation}
        waiting="翻译中…"
        onRetry={translation.isRefused ? undefined : () => void translate(message, translation.language)}
        onClose={() => setTranslations((known) => ({...known, [key]: undefined}))}
      />
    )
  }

  return {transcribe, translate, noteOf}
}

type NoteProps = MessageTranscription & {
  waiting: string
  large?: boolean
  /** Without it, asking again would not help. */
  onRetry?: () => void
  onClose?: () => void
}

/**
 * Loading hides everything else, and the error shows only where text is missing. Where there is a
 * close button but no retry, an empty view takes the left place, or the row's spacing would move
 * the close button there.
 */
function Note({text, error, loading, waiting, large = false, onRetry, onClose}: NoteProps) {
  const {foreground: color} = useMessageBubble()
  return (
    <>
      <Text accessibilityLiveRegion="polite" selectable style={[large ? styles.large : styles.text, {color}]}>
        {loading ? waiting : (text ?? error)}
      </Text>
      {((!!error && !!onRetry) || !!onClose) && (
        <View style={styles.buttons}>
          {error && onRetry ? <NoteButton label="重试" onPress={onRetry} /> : <View />}
          {onClose && <NoteButton label="收起译文" onPress={onClose} />}
        </View>
      )}
    </>
  )
}

function NoteButton(props: {label: string; onPress: () => void}) {
  const {foreground} = useMessageBubble()
  return (
    <TextButton
      hitSlop={10}
      color={foreground}
      style={styles.button}
      labelStyle={type(13, '600')}
      {...props}
    />
  )
}

const styles = StyleSheet.create({
  large: {fontSize: 16, lineHeight: 23},
  text: {fontSize: 14, lineHeight: 21},
  buttons: {flexDirection: 'row', justifyContent: 'space-between', gap: 20},
  button: {minWidth: 0, minHeight: 28},
})
