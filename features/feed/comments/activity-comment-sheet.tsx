/*
 * Shows a post's comments in a sheet at the bottom of the screen, with a field to write one. The
 * post's name and count come from the feed's store if it is listed there, and otherwise from the
 * comments query. The sheet remembers the last post it was given, and everything below reads that
 * id instead of the prop. Sending runs in the composer, which first tells the sheet, so that the
 * list follows its own growth down to the new comment.
 */
import {useRef, useState} from 'react'
import {
  ActivityIndicator,
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  TextInput,
  useWindowDimensions,
  View,
} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {ActivityComment} from '@/api/activity-post'
import {failureText} from '@/api/wire/failure-text'
import {useActivityFeed} from '@/features/feed/activity-feed-store'
import {KeyboardAvoidingView} from '@/platform/screen/keyboard'
import {IconButton} from '@/shell/controls/icon-button'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {RefreshFailed} from '@/shell/lists/list-state'
import {pageColumn} from '@/shell/pages/page-column'
import {radii, textSelectionColors, type, typography} from '@/shell/theme'
import {Window} from '@/shell/windows/window'
import {sendComment, useCommentText} from './send-comment'
import {useComments} from './use-comments'

type ActivityCommentSheetProps = {
  /** Whose comments: the last one's stay while the sheet fades away. */
  postId?: string
  /**
   * Opens and closes the window. `postId` alone does neither.
   */
  visible: boolean
  onClose: () => void
}

/**
 * Share of the window's height that the sheet may take: 544 of 800.
 */
const HIGHEST = 0.68

/** The comments of a post over what shows it, with a line to write another one. It is dark on every screen. */
export function ActivityCommentSheet({postId, visible, onClose}: ActivityCommentSheetProps) {
  // Follows `postId` but skips its absence: after "a", `undefined` leaves "a" in place, and "b"
  // replaces it.
  const [shownId, setShownId] = useState(postId)
  // Set during render, so React renders again at once, before the children see the old id. The
  // comparison ends this after one extra pass. An effect would first show the former post's
  // comments.
  if (postId && postId !== shownId) setShownId(postId)
  // Focused when the window reports that it is shown, which brings up the keyboard with the sheet.
  const input = useRef<TextInput>(null)
  const list = useRef<ScrollView>(null)
  // A ref, as it is read in a callback and changes nothing that is drawn. Until something is sent
  // the list stays at its top while comments load. After that each change of its height scrolls to
  // the end.
  const hasWritten = useRef(false)
  const {height} = useWindowDimensions()
  // The larger of 12 and the bottom inset pads the sheet: 34 stays 34, and 0 becomes 12.
  const {top, bottom} = useSafeAreaInsets()
  // `undefined` if the store does not hold the post, so each use below needs a second source.
  const listed = useActivityFeed(({posts}) => posts.find(({id}) => id === shownId))
  const query = useComments(shownId, visible)
  // Empty while the first request runs, too, so emptiness alone does not mean that nobody has
  // commented. The list therefore asks in order: first answer still awaited, then failure, then
  // truly none. Comments that are already there stay in view when a refetch fails.
  const comments = query.data?.comments ?? []
  // The store's name comes first, as it can fill the placeholder before the query has answered.
  const name = listed?.name ?? query.data?.post.name ?? ''
  return (
    <Window open={visible} onClose={onClose} onShow={() => input.current?.focus()} aria-label="评论">
      <KeyboardAvoidingView behavior="padding" style={[styles.window, {paddingTop: top + 12}]}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="关闭评论"
          onPress={onClose}
          style={StyleSheet.absoluteFill}
        />
        <View
          accessibilityViewIsModal
          style={[styles.sheet, {maxHeight: height * HIGHEST, paddingBottom: Math.max(12, bottom)}]}
        >
          <View style={styles.head}>
            <Text role="heading" style={styles.title}>
              评论 {listed?.comments ?? comments.length}
            </Text>
            <IconButton label="关闭评论" onPress={onClose} style={styles.close}>
              <SymbolView name="xmark" size={22} tintColor="#FFFFFF" />
            </IconButton>
          </View>
          <ScrollView
            ref={list}
            // One's own comment comes last.
            onContentSizeChange={() => hasWritten.current && list.current?.scrollToEnd()}
            keyboardShouldPersistTaps="handled"
            style={styles.list}
            contentContainerStyle={styles.rows}
          >
            {comments.map((comment) => (
              <CommentRow key={comment.id} comment={comment} />
            ))}
            {!comments.length &&
              (query.isFetching && !query.data ? (
                <ActivityIndicator accessibilityLabel="正在加载" color="#FFFFFF" />
              ) : query.isError ? (
                <RefreshFailed query={query} title={failureText(query.error)} />
              ) : (
                <Text style={styles.nothing}>还没有评论，来说点什么吧</Text>
              ))}
          </ScrollView>
          <Composer
            // Each opening begins anew.
            key={`${shownId} ${visible}`}
            ref={input}
            postId={shownId}
            comments={comments}
            placeholder={`评论 ${name}`}
            onSend={() => (hasWritten.current = true)}
          />
        </View>
      </KeyboardAvoidingView>
    </Window>
  )
}

/**
 * `avatar` is text and not an address. It does not grow with the system's font size, as its circle
 * is a fixed 32 wide.
 */
const CommentRow = ({comment: {avatar, name, time, content}}: {comment: ActivityComment}) => (
  <View style={styles.row}>
    <View style={styles.badge}>
      <Text allowFontScaling={false} style={styles.initial}>
        {avatar}
      </Text>
    </View>
    <View style={styles.words}>
      <Text style={styles.author}>
        {name} · {time}
      </Text>
      <Text selectable style={styles.content}>
        {content}
      </Text>
    </View>
  </View>
)

type ComposerProps = {
  /**
   * Taken as an ordinary prop and passed on to the field, so that the sheet can focus it.
   */
  ref: React.Ref<TextInput>
  /**
   * Without one, sending does nothing.
   */
  postId?: string
  comments: ActivityComment[]
  placeholder: string
  /**
   * Called before the comment goes out, not once it has arrived.
   */
  onSend: () => void
}

/**
 * The send key and the button share one `run`. `blurOnSubmit` is off, so the keyboard stays for
 * another comment.
 */
function Composer({ref, postId, comments, placeholder, onSend}: ComposerProps) {
  const {text, setText, clear} = useCommentText(postId, comments)
  // Both what is sent and what decides whether there is anything to send: " hi " goes out as "hi",
  // and spaces alone count as nothing.
  const written = text.trim()
  const {busy, run} = useAction('评论失败', async () => {
    // The keyboard's send key calls `run` even while the button is disabled, so the check is
    // needed here as well.
    if (!postId || !written) return
    // Has to precede the wait: the list may grow before `sendComment` resolves, and would not
    // scroll if it were told afterwards.
    onSend()
    await sendComment(postId, written)
    // Reached just when sending succeeded. If it throws, the text stays in the field for another
    // try.
    clear()
  })
  const canSend = !!written && !busy
  return (
    <View style={styles.composer}>
      <TextInput
        ref={ref}
        value={text}
        onChangeText={setText}
        onSubmitEditing={run}
        blurOnSubmit={false}
        enterKeyHint="send"
        accessibilityLabel="输入评论"
        placeholder={placeholder}
        placeholderTextColor="rgba(255, 255, 255, 0.5)"
        selectionColor={textSelectionColors.dark.tint}
        style={styles.input}
      />
      <IconButton
        label="发送评论"
        aria-busy={busy}
        disabled={!canSend}
        onPress={run}
        style={[styles.send, !canSend && styles.faint]}
      >
        <SymbolView name="arrow.up" size={22} tintColor="#111111" />
      </IconButton>
    </View>
  )
}

/**
 * `head` has a fixed height, while `list` may shrink below its 280 when the sheet reaches its
 * greatest height or the keyboard leaves less room. Tabular figures keep the title from shifting
 * as the count changes.
 */
const styles = StyleSheet.create({
  window: {flex: 1, justifyContent: 'flex-end', backgroundColor: 'rgba(0, 0, 0, 0.28)'},
  sheet: {
    ...pageColumn,
    flexShrink: 1,
    borderTopLeftRadius: radii.panel,
    borderTopRightRadius: radii.panel,
    borderCurve: 'continuous',
    overflow: 'hidden',
    backgroundColor: 'rgba(24, 24, 26, 0.97)',
  },
  head: {height: 56, alignItems: 'center', justifyContent: 'center'},
  title: {...type(17, '700'), color: '#FFFFFF', fontVariant: ['tabular-nums']},
  close: {position: 'absolute', right: 8, top: 6},
  list: {minHeight: 90, maxHeight: 280, flexShrink: 1},
  rows: {paddingHorizontal: 16, paddingVertical: 8, gap: 16},
  nothing: {...typography.body, paddingVertical: 20, textAlign: 'center', color: 'rgba(255, 255, 255, 0.6)'},
  row: {flexDirection: 'row', gap: 10},
  badge: {
    width: 32,
    height: 32,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255, 255, 255, 0.16)',
  },
  initial: {...type(14, '700'), color: '#FFFFFF'},
  words: {flex: 1, gap: 2},
  author: {...type(13), color: 'rgba(255, 255, 255, 0.6)'},
  content: {...typography.body, fontSize: 16, color: '#FFFFFF'},
  composer: {flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 16, paddingTop: 10},
  input: {
    flex: 1,
    minHeight: 44,
    paddingHorizontal: 16,
    borderRadius: 22,
    fontSize: 16,
    color: '#FFFFFF',
    backgroundColor: 'rgba(255, 255, 255, 0.12)',
  },
  send: {borderRadius: radii.round, backgroundColor: '#FFFFFF'},
  faint: {opacity: 0.4},
})
