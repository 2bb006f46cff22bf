/*
 * Draws one thread of comments: the comment that began it, or a short notice where that one is
 * gone, and then its replies, folded to the first two until the reader opens them or answers in
 * the thread. The thread arrives already grouped and sorted, and replying and deleting are left to
 * callbacks that pass from the thread down to the buttons under a comment. The state kept here is
 * whether the replies are unfolded and whether a long text is shown whole.
 */
import {useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import Svg, {Path} from 'react-native-svg'
import type {AbilityComment} from '@/api/schema/ability-comment'
import {dateAndTime, replyAge} from '@/api/schema/values/times'
import {serverNow} from '@/api/wire/server-clock'
import {onceATap} from '@/shell/controls/last-touch'
import {TextButton} from '@/shell/controls/text-button'
import {useLargeType} from '@/shell/looks/use-large-type'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {semanticColors, type, typography, useAppTheme} from '@/shell/theme'
import {type AbilityCommentThread, abilityReplyPrefix} from './comment-threads'

const FOLDED_REPLIES = 2
/** How the buttons of a comment look. */
const small = {hitSlop: 4, labelStyle: type(15, '600'), style: {minHeight: 40, paddingHorizontal: 8}}

/**
 * `CommentThread`, `RootComment` and `Reply` pass these on as rest props and `Actions` reads them,
 * so a new action is added here and there without touching the layers between.
 */
export type CommentActions = {
  userId?: string
  /** The comment that is being deleted. */
  deletingId?: string
  /**
   * Leaving it out removes the reply button, whereas `isReplyLocked` keeps the button and disables
   * it.
   */
  onReply?: (comment: AbilityComment) => void
  isReplyLocked: boolean
  onDelete: (comment: AbilityComment) => void
}

type CommentThreadProps = CommentActions & {
  thread: AbilityCommentThread
  /** The comment in it that the user answered last. */
  answeredId?: string
}

export function CommentThread({thread, answeredId, ...actions}: CommentThreadProps) {
  const {colors} = useAppTheme()
  // Keeps the choice with the answer it was made under, so that it goes stale by itself when
  // `answeredId` changes. With nothing answered both ids are undefined and the thread starts
  // folded. After an answer to `c1` they differ and it opens; pressing the button then stores
  // `c1`, and folding works again.
  const [choice, setChoice] = useState<{isUnfolded: boolean; answeredId?: string}>({isUnfolded: false})
  const {root, replies} = thread
  // A new answer must be seen, whatever was chosen before it.
  const isUnfolded = choice.answeredId === answeredId ? choice.isUnfolded : true
  // Five replies give 3, the number on the button while folded. Two or fewer give zero or less,
  // and there is no button.
  const more = replies.length - FOLDED_REPLIES
  return (
    <View style={styles.thread}>
      {root ? <RootComment comment={root} {...actions} /> : <MissingComment thread={thread} />}
      {(isUnfolded ? replies : replies.slice(0, FOLDED_REPLIES)).map((reply) => (
        <Reply key={reply.id} comment={reply} threadId={thread.id} {...actions} />
      ))}
      {more > 0 && (
        <TextButton
          {...small}
          label={isUnfolded ? '收起回复' : `展开更多回复（${more}）`}
          color={colors.secondaryText}
          onPress={onceATap(() => setChoice({isUnfolded: !isUnfolded, answeredId}))}
        />
      )}
    </View>
  )
}

/** Replies stay when what they answer has been deleted. */
function MissingComment({thread}: {thread: AbilityCommentThread}) {
  const {colors} = useAppTheme()
  // The name and words of the lost comment survive in the replies that quote it. A reply to
  // another reply quotes something else, so its `replyToId` must be the thread's own id. If none
  // is found, or it holds no name, the fixed notice is shown.
  const answer = thread.replies.find(({replyToId}) => replyToId === thread.id)
  return (
    <View>
      <Text style={[type(16, '600'), {color: colors.secondaryText}]}>
        {answer?.replyToName || '原评论已删除'}
      </Text>
      {!!answer?.replyToContent && (
        <Text numberOfLines={2} style={[type(15), {color: colors.secondaryText}]}>
          {answer.replyToContent}
        </Text>
      )}
    </View>
  )
}

type CommentProps = CommentActions & {comment: AbilityComment}

/**
 * A rating of 3 gives three gold stars and two in the separator colour, with one label for all of
 * them. Zero or no rating gives the unrated text. The rating must not exceed 5, because `repeat`
 * throws on a negative count.
 */
function RootComment({comment, ...actions}: CommentProps) {
  const {colors} = useAppTheme()
  const {name, avatarUrl, rating, createdAt} = comment
  return (
    <View style={styles.root}>
      <View style={styles.author}>
        <Avatar name={name} uri={avatarUrl} size={64} />
        <View style={styles.words}>
          <Name comment={comment} />
          {rating ? (
            <Text
              role="img"
              accessibilityLabel={`评分 ${rating} 分`}
              style={[type(16), {color: colors.separator}]}
            >
              <Text style={styles.gold}>{'★'.repeat(rating)}</Text>
              {'★'.repeat(5 - rating)}
              <Text style={[type(14), {color: colors.text}]}> {rating} 分</Text>
            </Text>
          ) : (
            <Text style={[type(14), {color: colors.secondaryText}]}>未评分</Text>
          )}
        </View>
      </View>
      <Words comment={comment} />
      <View style={styles.meta}>
        <Text style={[type(13), styles.time, {color: colors.secondaryText}]}>
          {dateAndTime(createdAt)} · 服务评价
        </Text>
        <Actions comment={comment} {...actions} />
      </View>
    </View>
  )
}

/**
 * `threadId` goes on to `Words`, where a reply that answers the thread's first comment directly
 * gets no prefix.
 */
function Reply({comment, threadId, ...actions}: CommentProps & {threadId: string}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.reply}>
      <View style={styles.replyHead}>
        <ReplyArrow color={colors.secondaryText} />
        <Avatar name={comment.name} uri={comment.avatarUrl} size={40} />
        <View style={styles.words}>
          <Name comment={comment} />
          <Text style={[type(13), {color: colors.secondaryText}]}>
            已回复 {replyAge(comment.createdAt, serverNow())}
          </Text>
        </View>
      </View>
      <Words comment={comment} threadId={threadId} />
      <View style={styles.replyActions}>
        <Actions comment={comment} {...actions} />
      </View>
    </View>
  )
}

function Avatar({name, uri, size}: {name: string; uri?: string | null; size: number}) {
  const {colors} = useAppTheme()
  return (
    <UserAvatar
      uri={uri}
      label={name}
      size={size}
      backgroundColor={colors.elevated}
      textColor={colors.text}
    />
  )
}

function Name({comment}: {comment: AbilityComment}) {
  const {colors, scheme} = useAppTheme()
  const isLarge = useLargeType()
  const accent = semanticColors.content
  return (
    <View style={styles.name}>
      <Text numberOfLines={isLarge ? 2 : 1} style={[type(16, '600'), styles.nameText, {color: colors.text}]}>
        {comment.name}
      </Text>
      {comment.publisher && (
        <Text style={[styles.badge, {color: accent[scheme], backgroundColor: accent[`${scheme}Soft`]}]}>
          作者
        </Text>
      )}
    </View>
  )
}

/**
 * The cut lies well below the limit, so that unfolding brings more than a few characters: a text
 * of 80 shows whole, while one of 81 is cut to 58 and hides 23.
 */
const LONGEST = 80
const SHORTENED = 58

function Words({comment, threadId}: {comment: AbilityComment; threadId?: string}) {
  const {colors} = useAppTheme()
  const [isWhole, setIsWhole] = useState(false)
  const {content} = comment
  const isShort = isWhole || content.length <= LONGEST
  // Root comments pass no `threadId` and so get no prefix. A prefix that isn't empty begins with
  // the same three characters that the JSX writes in the normal colour, which is why they are
  // sliced off there. Change them together with `abilityReplyPrefix`.
  const prefix = threadId && abilityReplyPrefix(comment, threadId)
  return (
    <Text selectable style={[typography.bodyLarge, {color: colors.text}]}>
      {!!prefix && (
        <>
          回复 <Text style={{color: colors.secondaryText}}>{prefix.slice('回复 '.length)}</Text>
        </>
      )}
      {isShort ? content : `${content.slice(0, SHORTENED)}… `}
      {!isShort && (
        <Text role="button" onPress={() => setIsWhole(true)} style={[styles.more, {color: colors.tint}]}>
          阅读更多
        </Text>
      )}
    </Text>
  )
}

/**
 * While one comment is being deleted, the delete buttons of the others are disabled too, but the
 * label changes just on the one whose id matches.
 */
function Actions({comment, userId, deletingId, onReply, isReplyLocked, onDelete}: CommentProps) {
  const {colors} = useAppTheme()
  const isDeleting = deletingId === comment.id
  return (
    <>
      {onReply && (
        <TextButton
          {...small}
          label="回复"
          accessibilityLabel={`回复${comment.name}`}
          disabled={isReplyLocked}
          onPress={() => onReply(comment)}
        />
      )}
      {comment.userId === userId && (
        <TextButton
          {...small}
          label={isDeleting ? '删除中…' : '删除'}
          color={colors.destructiveText}
          disabled={deletingId !== undefined}
          onPress={() => onDelete(comment)}
        />
      )}
    </>
  )
}

/**
 * The view box is 62 wide and is drawn at 22, about 0.35 of its size, so the stroke of 4 comes out
 * near 1.4.
 */
const ReplyArrow = ({color}: {color: string}) => (
  <Svg width={22} height={22} viewBox="20 16 62 58" accessibilityLabel="回复">
    <Path
      d="M27 24C27 38 38 48 58 48H74M63 37L74 48L63 59"
      fill="none"
      stroke={color}
      strokeWidth={4}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </Svg>
)

const styles = StyleSheet.create({
  thread: {gap: 14, paddingBottom: 6},
  root: {gap: 10},
  author: {flexDirection: 'row', alignItems: 'center', gap: 12},
  words: {flex: 1, gap: 2},
  name: {flexDirection: 'row', alignItems: 'center', gap: 6},
  nameText: {flexShrink: 1},
  badge: {...type(12, '600'), paddingHorizontal: 6, borderRadius: 6, overflow: 'hidden'},
  gold: {color: '#F5B800'},
  more: {fontWeight: '600'},
  meta: {flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap'},
  time: {flex: 1, fontVariant: ['tabular-nums']},
  reply: {paddingLeft: 12, gap: 6},
  replyHead: {flexDirection: 'row', alignItems: 'center', gap: 8},
  replyActions: {flexDirection: 'row', justifyContent: 'flex-end'},
})
