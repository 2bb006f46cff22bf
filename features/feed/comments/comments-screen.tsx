/*
 * Shows a post's comments in a sheet, with a composer below them that takes typed text and picture
 * emoji. The screen reads the comments through a query and hands them on to the composer, whose
 * text hook compares them with a comment that got no answer. Typing goes straight from the field
 * to `setText`, while edits from the emoji picker go through `change`, which also moves the
 * remembered caret. A sent comment comes back by way of the query, and the flag set by `onSend`
 * then makes the list scroll to its end.
 */
import {useLocalSearchParams, useRouter} from 'expo-router'
import {type ComponentRef, useRef, useState} from 'react'
import {Pressable, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {ActivityComment} from '@/api/activity-post'
import {MAX_MESSAGE_INPUT_LENGTH} from '@/features/chat/composer/message-limits'
import {
  contentToPlainText,
  deleteBackwardAtSelection,
  emojiIdToToken,
  insertAtSelection,
} from '@/features/emoji/emoji-content'
import {FluentEmojiPicker, PICKER_HEIGHT} from '@/features/emoji/fluent-emoji-picker'
import {getFluentEmoji} from '@/features/emoji/fluent-emojis'
import {useActivityFeed} from '@/features/feed/activity-feed-store'
import {useBackToClose} from '@/platform/screen/back'
import {successBuzz} from '@/platform/screen/haptics'
import {closeKeyboard, KeyboardAwareScrollView} from '@/platform/screen/keyboard'
import {IconButton} from '@/shell/controls/icon-button'
import {awaitSecondTap} from '@/shell/controls/last-touch'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState} from '@/shell/lists/list-state'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {useGoBack} from '@/shell/pages/use-go-back'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import {SheetHead} from '@/shell/windows/sheet-head'
import {ComposerInput} from './composer-input'
import {RichEmojiTextInput} from './rich-emoji-text-input'
import type {RichEmojiTextInputHandle, Selection} from './rich-field'
import {sendComment, useCommentText} from './send-comment'
import {useComments} from './use-comments'

/** How much of the window the sheet has at first, and what of that its head, some comments and the composer need. */
const SHEET_SHARE = 0.62
const BESIDE_PICKER = 190

/** All comments on a post, and a line to write one with picture emoji. */
export function ActivityCommentsScreen() {
  // The post's id comes from the route and serves the query, the lookup in the feed and the
  // composer alike.
  const {id} = useLocalSearchParams<{id: string}>()
  const {colors} = useAppTheme()
  const goBack = useGoBack()
  const list = useRef<ComponentRef<typeof KeyboardAwareScrollView>>(null)
  // A ref is enough, as nothing drawn depends on it: the list reads it when its content changes
  // size. It is not reset, so after a first comment any later change in size scrolls down too.
  const hasWritten = useRef(false)
  const query = useComments(id)
  // The feed may hold the post already, so its author's name can stand in the placeholder before
  // the query has answered.
  const listed = useActivityFeed(({posts}) => posts.find((post) => post.id === id))
  const {post = listed, comments = []} = query.data ?? {}
  // `ListState` gets the query with its data narrowed to the array of comments, because that is
  // what its render function maps over.
  return (
    <View style={[styles.page, {backgroundColor: colors.surface}]}>
      <SheetHead
        title={`评论 ${comments.length}`}
        right={
          <IconButton label="关闭评论" onPress={goBack}>
            <SymbolView name="xmark" size={22} tintColor={colors.text} />
          </IconButton>
        }
      />
      <KeyboardAwareScrollView
        ref={list}
        // Without it a phone's sheet takes for itself the drag that leads back up.
        nestedScrollEnabled
        // One's own comment comes last.
        onContentSizeChange={() => hasWritten.current && list.current?.scrollToEnd()}
        keyboardShouldPersistTaps="handled"
        style={styles.list}
        contentContainerStyle={styles.rows}
      >
        <ListState
          query={{...query, data: query.data?.comments}}
          empty={{
            icon: <SymbolView name="text.bubble" size={40} tintColor={colors.tertiaryText} />,
            line: '还没有评论，来说点什么吧',
          }}
        >
          {(comments) => comments.map((comment) => <CommentRow key={comment.id} comment={comment} />)}
        </ListState>
      </KeyboardAwareScrollView>
      <Composer
        postId={id}
        comments={comments}
        name={post?.name ?? ''}
        onSend={() => (hasWritten.current = true)}
      />
    </View>
  )
}

/**
 * One comment with its author. Without a `userId` there is no profile to open, so the picture
 * can't be pressed, and the handler checks the id again before it builds the route.
 */
function CommentRow({comment}: {comment: ActivityComment}) {
  const {colors} = useAppTheme()
  const router = useRouter()
  const {userId, name, avatar, avatarUrl, time, content} = comment
  return (
    <View style={styles.row}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`查看${name}的主页`}
        disabled={!userId}
        hitSlop={5}
        onPress={() => userId && router.push({pathname: '/profile/[id]', params: {id: userId}})}
      >
        <UserAvatar uri={avatarUrl} label={avatar} size={36} backgroundColor="rgba(128, 128, 128, 0.2)" />
      </Pressable>
      <View style={styles.words}>
        <View style={styles.author}>
          <Text numberOfLines={1} style={[type(15, '700'), styles.name, {color: colors.text}]}>
            {name}
          </Text>
          <Text style={[type(13), {color: colors.tertiaryText}]}>{time}</Text>
        </View>
        <Text selectable style={[typography.bodyLarge, {color: colors.text}]}>
          {content}
        </Text>
      </View>
    </View>
  )
}

/**
 * `comments` lets the text hook see whether an unanswered comment has arrived after all. `onSend`
 * is called before the request goes out, not after it succeeds.
 */
type ComposerProps = {postId: string; comments: ActivityComment[]; name: string; onSend: () => void}

function Composer({postId, comments, name, onSend}: ComposerProps) {
  const {colors} = useAppTheme()
  // The inset at the bottom belongs to whatever lies lowest: the bar while the picker is shut, the
  // panel while it is open. That is why the bar's padding falls back to 10 when the picker opens.
  const {bottom} = useSafeAreaInsets()
  const {height} = useWindowDimensions()
  const field = useRef<RichEmojiTextInputHandle>(null)
  /** Where the next emoji goes. A field without the focus no longer tells. */
  const caret = useRef<Selection>({start: 0, end: 0})
  // The text may begin with an earlier comment that got no answer, so it need not be empty when
  // the composer first shows.
  const {text, setText, clear} = useCommentText(postId, comments)
  const [isPicking, setPicking] = useState(false)
  // While the picker is open, going back shuts it and leaves the sheet where it is.
  useBackToClose(isPicking, () => setPicking(false))

  // The text is cleared after `sendComment` has ended. If that throws, neither `clear` nor the
  // buzz is reached, and the words stay in the field for another try.
  const {busy, run: submit} = useAction('评论失败', async () => {
    // Emoji tokens become plain text before the trim, so the check for an empty comment looks at
    // what would really be sent. A text of three spaces ends here as an empty string.
    const written = contentToPlainText(text).trim()
    if (!written) return
    // This must come before the wait: `sendComment` reads the comments anew before it ends, so the
    // list can grow while it still runs.
    onSend()
    await sendComment(postId, written)
    clear()
    successBuzz()
  })

  // Takes the edits made by the picker. A value over the limit is refused whole, not cut, since a
  // cut could split an emoji's token. An unchanged value, as when there is nothing to delete
  // before the caret, ends here too.
  function change({value, selection}: {value: string; selection: Selection}) {
    if (value === text || value.length > MAX_MESSAGE_INPUT_LENGTH) return
    setText(value)
    // Selections told by the field are ignored while the picker is open, so the caret is moved
    // here. Without it a second emoji would land at the old place, not after the first.
    caret.current = selection
    // The field must have the text before it can stand in it.
    requestAnimationFrame(() => field.current?.setSelection(selection))
  }
  function insert(emojiId: string) {
    const token = emojiIdToToken(emojiId, getFluentEmoji(emojiId)?.character ?? '')
    change(insertAtSelection(text, token, caret.current))
  }
  // Opening puts the keyboard away and shows the panel. Closing needs no `setPicking(false)` here,
  // because focusing the field does that through `onFocus`.
  function togglePicker() {
    awaitSecondTap()
    if (isPicking) return field.current?.focus()
    void closeKeyboard()
    setPicking(true)
  }

  // In a window 800 high the sheet has 496, which leaves 306 beside the other parts. The picker
  // gets that or its own height, whichever is less, and an inset of 34 would make 340 of 306. It
  // is worked out while the picker is shut too, since the picker stays mounted inside a panel of
  // height 0.
  const panelHeight = Math.min(PICKER_HEIGHT, height * SHEET_SHARE - BESIDE_PICKER) + bottom
  return (
    <ComposerInput
      value={text}
      onSubmit={submit}
      busy={busy}
      submitAccessibilityLabel="发送评论"
      inputReplacement={
        <View style={[styles.shell, {backgroundColor: colors.elevated}]}>
          <RichEmojiTextInput
            ref={field}
            value={text}
            maxLength={MAX_MESSAGE_INPUT_LENGTH}
            placeholder={`评论 ${name}`}
            onChangeText={setText}
            onSelectionChange={(selection) => {
              // With the picker open the field has lost the focus, and a place it reports then
              // could overwrite the one `change` has just set.
              if (!isPicking) caret.current = selection
            }}
            onFocus={() => setPicking(false)}
            onSubmit={submit}
          />
        </View>
      }
      beforeSubmitAccessory={
        <IconButton
          label={isPicking ? '关闭表情面板' : '打开表情面板'}
          aria-expanded={isPicking}
          onPress={togglePicker}
        >
          <SymbolView name={isPicking ? 'keyboard' : 'face.smiling.fill'} size={26} tintColor={colors.text} />
        </IconButton>
      }
      barStyle={{paddingBottom: isPicking ? 10 : Math.max(bottom, 10)}}
      footer={
        // It stays, with its tab and its recent emoji.
        <View style={[styles.panel, {height: isPicking ? panelHeight : 0}, !isPicking && styles.away]}>
          <FluentEmojiPicker
            bottomInset={bottom}
            height={panelHeight}
            canDelete={text !== ''}
            canSend={text.trim() !== '' && !busy}
            onSelect={insert}
            onDelete={() => change(deleteBackwardAtSelection(text, caret.current))}
            onSend={submit}
          />
        </View>
      }
    />
  )
}

/**
 * `flexGrow` lets the content fill the list even when there are few rows or none. The name may
 * shrink, so a long one leaves room for the time. `panel` must clip, or the picker would show out
 * of its height of 0, and the cast gets `visibility` past the style types.
 */
const styles = StyleSheet.create({
  page: {flex: 1},
  list: {flex: 1},
  rows: {flexGrow: 1, paddingHorizontal: 16, paddingVertical: 10, gap: 18},
  row: {flexDirection: 'row', gap: 10},
  words: {flex: 1, gap: 2},
  author: {flexDirection: 'row', alignItems: 'center', gap: 8},
  name: {flexShrink: 1},
  shell: {flex: 1, borderRadius: radii.panel, borderCurve: 'continuous', overflow: 'hidden'},
  panel: {overflow: 'hidden'},
  away: {visibility: 'hidden', pointerEvents: 'none'} as object,
})
