/*
 * Shows the comments over the picture and sends new ones. What is typed goes straight into a store
 * of drafts under the open session's id and comes back from there as the field's value, so it
 * survives when this component is unmounted. Sending passes the trimmed text to the given function
 * and clears the draft only after that has succeeded. The list and the field move up together with
 * the keyboard.
 */
import {useRef} from 'react'
import {ScrollView, StyleSheet, Text, TextInput, View} from 'react-native'
import {create} from 'zustand'
import {onAccountChange} from '@/api/session'
import {type LiveRole, useLiveOverlay} from '@/features/live/live-overlay'
import {closeKeyboard, KeyboardStickyView} from '@/platform/screen/keyboard'
import {Button} from '@/shell/controls/button'
import {useAction} from '@/shell/controls/use-action'
import {PAGE_WIDTH} from '@/shell/pages/page-column'
import {radii, type} from '@/shell/theme'
import {tellFailure} from '@/shell/windows/dialog'
import type {CommentEntry} from './use-live-news'

type LiveCommentsProps = {
  role: LiveRole
  /** How far above the screen's lower edge they end. */
  bottom: number
  comments: CommentEntry[]
  send: (content: string) => Promise<void>
}

/** What is being written, by the session: it outlives the small window, which has no field. */
const useDrafts = create<Partial<Record<string, string>>>(() => ({}))
// The second argument replaces the whole state. Without it the empty object would be merged in,
// and the drafts of the last account would stay.
onAccountChange(() => useDrafts.setState({}, true))

const MOST_CHARACTERS = 200
/**
 * Also the lowest place for the comments in a browser window that the keyboard has made small.
 */
export const ABOVE_KEYBOARD = 12

/** The newest comments with the field to write one, above the room's lower edge and the keyboard. */
export function LiveComments({role, bottom, comments, send}: LiveCommentsProps) {
  const sessionId = useLiveOverlay(({connection}) => connection?.session.id ?? '')
  const text = useDrafts((drafts) => drafts[sessionId] ?? '')
  // Merged into the store, so the drafts of other sessions are left alone.
  const write = (text: string) => useDrafts.setState({[sessionId]: text})
  const list = useRef<ScrollView>(null)

  const sending = useAction(
    (error) => tellFailure('评论发送失败', error),
    async () => {
      // Only the copy that is sent is trimmed. Nothing but spaces sends nothing and leaves the
      // keyboard open.
      const content = text.trim()
      if (!content) return
      void closeKeyboard()
      // A failure leaves this function here and is told in a dialog, with the draft still in the
      // field. After a success the draft is compared with the untrimmed text of the tap: if “hi”
      // was sent and the field now says “hi there”, it is kept.
      await send(content)
      // Until then it stays where it is, and so does what was written meanwhile.
      if (useDrafts.getState()[sessionId] === text) write('')
    },
  )

  // The offset takes back the distance that the layer already has from the lower edge. With a
  // bottom of 198 it is 186, which leaves 12 above the open keyboard instead of 198.
  return (
    <KeyboardStickyView
      offset={{opened: bottom - ABOVE_KEYBOARD}}
      pointerEvents="box-none"
      style={[styles.layer, {bottom}]}
    >
      <ScrollView
        ref={list}
        accessibilityLabel="评论"
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        onContentSizeChange={() => list.current?.scrollToEnd({animated: comments.length > 1})}
        style={[styles.list, role === 'viewer' && styles.besideButtons]}
        contentContainerStyle={styles.entries}
      >
        {comments.map(({id, userId, name, content, createdAt}) => (
          // Below the last line of a text its own padding would show the next one.
          <View key={id ?? `${userId} ${createdAt} ${content}`} style={styles.entry}>
            <Text numberOfLines={2} style={styles.words}>
              <Text style={styles.name}>{name}: </Text>
              {content}
            </Text>
          </View>
        ))}
      </ScrollView>
      <View style={styles.composer}>
        <TextInput
          accessibilityLabel="说点什么"
          placeholder="说点什么"
          placeholderTextColor="rgba(255, 255, 255, 0.75)"
          value={text}
          onChangeText={write}
          maxLength={MOST_CHARACTERS}
          returnKeyType="done"
          style={styles.field}
        />
        <Button
          label="发送"
          accessibilityLabel="发送评论"
          fill="#FFFFFF"
          color="#111827"
          busy={sending.busy}
          onPress={() => void sending.run()}
          style={styles.send}
          labelStyle={type(15, '600')}
        />
      </View>
    </KeyboardStickyView>
  )
}

/**
 * The list has a fixed height and fills from below, so a few comments stand right above the field.
 * A viewer's list leaves room at the right for the rail of buttons; a host has none there.
 */
const styles = StyleSheet.create({
  layer: {position: 'absolute', left: 16, right: 16, maxWidth: PAGE_WIDTH, gap: 8},
  list: {height: 132, flexGrow: 0},
  besideButtons: {marginRight: 68},
  entries: {flexGrow: 1, justifyContent: 'flex-end', alignItems: 'flex-start', gap: 5},
  entry: {
    backgroundColor: 'rgba(0, 0, 0, 0.36)',
    borderRadius: radii.control,
    paddingHorizontal: 10,
    paddingVertical: 4,
  },
  words: {...type(14), color: '#FFFFFF'},
  name: {fontWeight: '700'},
  composer: {flexDirection: 'row', alignItems: 'center', gap: 8},
  field: {
    flex: 1,
    minWidth: 0,
    minHeight: 40,
    fontSize: 16,
    color: '#FFFFFF',
    backgroundColor: 'rgba(0, 0, 0, 0.42)',
    borderRadius: radii.round,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
  send: {minHeight: 40, minWidth: 68, paddingHorizontal: 14, borderRadius: radii.round},
})
