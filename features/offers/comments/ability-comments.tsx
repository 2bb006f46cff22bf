/*
 * Shows the comments on an offer as threads, below a rating summary. The pages of an infinite
 * query are flattened and built into threads; with `onViewAll` a short preview is cut from them,
 * and without it an effect fetches page after page until none is left. Replies go through the
 * composer that the caller passes in, whose sheet is drawn here. Deleting goes through a dialog,
 * the server call and then a notice that comments have changed.
 */
import {useInfiniteQuery} from '@tanstack/react-query'
import {useEffect} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {deleteAbilityComment} from '@/api/ability-comments'
import {abilityCommentsQuery} from '@/api/queries/abilities'
import {changed} from '@/api/queries/changed'
import type {AbilityComment} from '@/api/schema/ability-comment'
import {useAuth} from '@/api/session'
import {SectionDivider} from '@/features/offers/section-divider'
import {Button} from '@/shell/controls/button'
import {useAction} from '@/shell/controls/use-action'
import {Star} from '@/shell/icons/glyphs'
import {ListEnd, ListState} from '@/shell/lists/list-state'
import {pressed as underFinger, type, typography, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {CommentSheet} from './comment-sheet'
import {CommentThread, type CommentActions} from './comment-thread'
import {buildAbilityCommentThreads} from './comment-threads'
import {HeldLine} from './held-line'
import {ReviewSummary} from './review-summary'
import type {CommentComposer} from './use-comment-composer'

/**
 * Cuts the preview to three threads. The button below them appears from a `total` of four.
 */
const PREVIEW_LENGTH = 3

type AbilityCommentsProps = {
  abilityId: string
  /** Closed for an offer that is no longer published. */
  canComment: boolean
  /**
   * The state of the comment being written is the caller's; this component opens it, shows what is
   * held and draws its sheet.
   */
  composer: CommentComposer
  /** Leads to all comments. Without it they are all here. */
  onViewAll?: () => void
}

/** What neighbours say about an offer: the newest few, or all of it. */
export function AbilityComments({abilityId, canComment, composer, onViewAll}: AbilityCommentsProps) {
  const {colors} = useAppTheme()
  const userId = useAuth(({user}) => user?.id)
  const comments = useInfiniteQuery(abilityCommentsQuery(abilityId))
  const {hasNextPage, isFetching, isError, fetchNextPage} = comments
  // Stays 0 until a first page is there. That hands loading, failure and emptiness to `ListState`;
  // from 1 on, `ListEnd` takes over below the threads.
  const total = comments.data?.pages[0]?.total ?? 0
  // Built anew from all loaded pages together, so that a reply can meet a beginning that came on
  // another page.
  const threads = buildAbilityCommentThreads(comments.data?.pages.flatMap(({items}) => items) ?? [])
  // A thread whose beginning is missing may only wait for its page.
  const shown = onViewAll ? threads.filter(({root}) => root).slice(0, PREVIEW_LENGTH) : threads
  // `isFetching` keeps a second request from starting during one. `isError` ends the chain after a
  // failure, which would otherwise repeat without pause; the line at the end of the list then
  // offers the retry.
  const isLoadingRest = !onViewAll && hasNextPage && !isFetching && !isError
  // The flag falls while a page is fetched and rises again once it is in, and each rise runs the
  // effect. With three pages in all, the first comes from the query itself and the other two from
  // here.
  useEffect(() => {
    if (isLoadingRest) void fetchNextPage()
  }, [isLoadingRest, fetchNextPage])

  // A failed deletion throws before the notice, so nothing is reported as changed. While it runs,
  // `deleting` supplies the id that marks the comment in its thread.
  const {row: deleting, run: remove} = useAction('删除未完成', async (comment: AbilityComment) => {
    await deleteAbilityComment(abilityId, comment.id)
    await changed('abilityComment')
  })
  // A closed offer gets no `onReply`, but `onDelete` is passed on in either case.
  const actions: CommentActions = {
    userId,
    deletingId: deleting?.id,
    onReply: canComment ? composer.open : undefined,
    isReplyLocked: composer.locked,
    onDelete: (comment) =>
      showDialog('删除评论', '删除后无法恢复。', [
        {text: '取消', style: 'cancel'},
        {text: '删除', style: 'destructive', onPress: () => void remove(comment)},
      ]),
  }

  // A held comment appears as a line only while the sheet is closed. Its `onPress` calls `open`
  // without an argument, so that the press event isn't taken for a comment to answer. Each thread
  // gets the last of `answeredIds` that is its own id or that of one of its replies: if both a
  // root and its reply were answered, in that order, the reply's id is passed.
  return (
    <View style={styles.section}>
      <View style={styles.heading}>
        <Text role="heading" style={[typography.sectionTitle, {color: colors.text}]}>
          评价
        </Text>
        <View style={[styles.pill, {backgroundColor: colors.primaryButtonSoft}]}>
          <Text style={[type(14, '600'), styles.number, {color: colors.primaryButtonSoftText}]}>{total}</Text>
        </View>
        <View style={styles.space} />
        {onViewAll && (
          <Pressable
            accessibilityRole="link"
            accessibilityLabel="查看全部评价"
            hitSlop={12}
            onPress={onViewAll}
            style={({pressed}) => pressed && underFinger}
          >
            <Text style={[type(16, '600'), {color: colors.secondaryText}]}>查看全部</Text>
          </Pressable>
        )}
      </View>
      <ReviewSummary abilityId={abilityId} />
      <SectionDivider />
      {composer.held !== undefined && !composer.isOpen && (
        <HeldLine what="一条评论" onPress={() => composer.open()} />
      )}
      {shown.map((thread) => (
        <CommentThread
          key={thread.id}
          thread={thread}
          answeredId={composer.answeredIds.findLast(
            (answered) => answered === thread.id || thread.replies.some(({id}) => id === answered),
          )}
          {...actions}
        />
      ))}
      {total ? (
        <ListEnd query={comments} failed="评论加载失败，点击重试" />
      ) : (
        <ListState
          query={comments}
          failed={{title: '评论加载失败'}}
          empty={{
            icon: <Star size={36} color={colors.tertiaryText} />,
            title: '还没有评价',
            line: '完成服务后，欢迎分享你的真实体验',
          }}
        />
      )}
      {onViewAll && total > PREVIEW_LENGTH && (
        <Button soft label={`查看所有 ${total} 条评价`} onPress={onViewAll} />
      )}
      <CommentSheet composer={composer} />
    </View>
  )
}

const styles = StyleSheet.create({
  section: {paddingHorizontal: 24, paddingVertical: 26, gap: 18},
  heading: {flexDirection: 'row', alignItems: 'center', gap: 8},
  pill: {minWidth: 32, alignItems: 'center', paddingHorizontal: 9, paddingVertical: 3, borderRadius: 13},
  number: {fontVariant: ['tabular-nums']},
  space: {flex: 1},
})
