/*
 * Builds one flat list from the store's conversations and the queried notifications, and draws it
 * with a header, an empty state and a footer. The rows are worked out on each render from tab,
 * search and what was deleted. Actions on a row go to the store, whose changed fields make the
 * screen render again. The notifications are polled, and a new one at their head has the
 * conversations fetched as well.
 */
import {FlashList} from '@shopify/flash-list'
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {memo, useEffect, useState} from 'react'
import {StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {QueryName} from '@/api/queries/changed'
import {conversationsQuery} from '@/api/queries/conversations'
import {notificationsQuery} from '@/api/queries/notifications'
import type {Conversation} from '@/api/schema/conversation'
import {formatConversationTime} from '@/api/schema/values/times'
import {useAuth} from '@/api/session'
import {failureText} from '@/api/wire/failure-text'
import {queryClient} from '@/api/wire/query-client'
import {useMessages} from '@/features/messages/store/messages-store'
import {useConversations} from '@/features/messages/store/use-conversations'
import {ListCell} from '@/platform/screen/list-cell'
import {RefreshControl} from '@/platform/screen/refresh-control'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState, RefreshFailed} from '@/shell/lists/list-state'
import {usePatience} from '@/shell/lists/use-patience'
import {useRefresh} from '@/shell/lists/use-refresh'
import {useSearchInSight} from '@/shell/lists/search-head'
import {useFresh} from '@/shell/pages/use-fresh'
import {useIsInFront} from '@/shell/pages/use-in-front'
import {useToday} from '@/shell/pages/use-today'
import {TAB_BAR_HEIGHT} from '@/shell/start/glass-tab-bar'
import {type, useAppTheme} from '@/shell/theme'
import {showDialog, tellFailure} from '@/shell/windows/dialog'
import {ConversationCard} from './conversation-card'
import {filterConversations, type MessageTab} from './conversation-filters'
import {noteDismissedChannel} from './dismissed-channels'
import {InteractionPreviewCard} from './interaction-preview-card'
import {MessagesHeader} from './messages-header'
import {NoticeCard} from './notice-card'
import {isInteraction, noticeEntries, type NoticeEntry, unreadCount} from './notices'
import {UnreadSummary} from './unread-summary'

const shownQueries: QueryName[] = ['conversations', 'notifications']
const NOTIFICATION_POLL_MS = 15000

/** Conversations and notices, with what is counted and collected from others. */
type MessageRow = Conversation | NoticeEntry | 'summary' | 'reactions'

/**
 * The widest the column of rows gets. On a width of 800 each side is padded by (800 - 540) / 2 =
 * 130; below 572 the minimum of 16 takes over.
 */
const WIDEST = 540

/**
 * A pinned task goes above reactions and notices. A pinned direct or group chat does not: it stays
 * in the lower part, in the order `filterConversations` gives.
 */
const isLifted = ({pinned, kind}: Conversation) => pinned && kind !== 'direct' && kind !== 'group'

/** Neither an answer nor a failure has come yet. */
const isAwaited = (query: {isLoading: boolean; failureCount: number}) =>
  query.isLoading && !query.failureCount

/** Everything that wants the user's attention: conversations, notices and reactions. */
export function MessagesScreen() {
  const router = useRouter()
  const {colors} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  const {width} = useWindowDimensions()
  const [tab, setTab] = useState<MessageTab>('all')
  const [search, setSearch] = useState('')
  const [isSummaryOpen, setSummaryOpen] = useState(true)
  // Not the whole store: it also holds what is being typed in a chat above.
  const conversations = useMessages((state) => state.conversations)
  const deletedNoticeIds = useMessages((state) => state.deletedNoticeIds)
  const deletedInteractionIds = useMessages((state) => state.deletedInteractionIds)
  const query = useConversations()
  const today = useToday()
  // When the screen is not in front the interval becomes `false`, which stops React Query's
  // polling.
  const told = useQuery({
    ...notificationsQuery,
    refetchInterval: useIsInFront() && NOTIFICATION_POLL_MS,
  })
  const {data = []} = told
  const {refreshing, refresh} = useRefresh(shownQueries)
  const {list, place} = useSearchInSight<MessageRow>()
  useFresh(shownQueries)
  // Whoever takes a step in a job or a booking sends a notice, and the conversation about it changes too.
  const newestNotice = data[0]?.id
  // Depends on the id alone, so a poll that brings the same newest notice starts nothing.
  // `cancelRefetch: false` lets a request that is already running finish instead of starting it
  // anew.
  useEffect(() => {
    if (newestNotice)
      void queryClient.refetchQueries({queryKey: conversationsQuery.queryKey}, {cancelRefetch: false})
  }, [newestNotice])

  // The entries are made from all the data first, to find those whose id was deleted. Every
  // notification of such an entry's type then drops out below, from the unread count too. Once the
  // entry for that type has an id that was not deleted, the type is back.
  const putAway = noticeEntries(data).filter(({id}) => deletedNoticeIds.includes(id))
  const notifications = data.filter(
    ({id, type}) => !deletedInteractionIds.includes(id) && !putAway.some((entry) => entry.type === type),
  )
  const interactions = notifications.filter(isInteraction)
  // `search` and `tab` narrow only what is listed. `count` further down is taken from all
  // conversations and the remaining notifications, so the summary does not change with them.
  const shown = filterConversations(conversations, tab, search)
  const notices = tab === 'all' ? noticeEntries(notifications, search) : []
  const isOverview = tab === 'all' && !search
  const count = unreadCount(conversations, notifications)
  const hasReactions = isOverview && interactions.length > 0
  // The summary does not count as content: a number without a row below it would still give the
  // empty state.
  const isSomeThere = shown.length > 0 || notices.length > 0 || hasReactions
  // What comes later would push away what somebody is about to touch.
  const isFirstLoad = usePatience(isSomeThere) && tab === 'all' && [query, told].some(isAwaited)
  // The first load wins over rows that are already there: the list then gets no data, and its
  // empty component shows the waiting.
  const isEmpty = isFirstLoad || !isSomeThere
  // The two filters on `isLifted` are opposites, so each shown conversation lands in exactly one
  // place.
  const rows: MessageRow[] = [
    ...(isOverview && isSummaryOpen && count > 0 ? ['summary' as const] : []),
    ...shown.filter(isLifted),
    ...(hasReactions ? ['reactions' as const] : []),
    ...notices,
    ...shown.filter((item) => !isLifted(item)),
  ]

  function draw(row: MessageRow) {
    // Closing the summary is held in this component's state alone, so it is open again after the
    // screen has been mounted anew.
    if (row === 'summary') return <UnreadSummary count={count} onClose={() => setSummaryOpen(false)} />
    if (row === 'reactions')
      return (
        <InteractionPreviewCard
          newCount={interactions.filter(({read}) => !read).length}
          remainingCount={interactions.length}
          time={formatConversationTime(interactions[0]?.createdAt, today)}
          onOpen={() => router.push('/messages/interactions')}
        />
      )
    // The strings must be dealt with before this line, because `in` throws on a string. Of the two
    // objects left, a conversation is told by its `messages`.
    return 'messages' in row ? <ConversationRow item={row} /> : <NoticeRow entry={row} />
  }

  // Item types let a cell be reused among rows of the same build, with conversations told apart by
  // `kind`. A failed refresh is reported in the header while rows are shown and by the empty
  // component otherwise, so it does not appear twice. The footer waits until loading is over, and
  // under an empty list it also needs a successful answer.
  return (
    <FlashList
      ref={list}
      CellRendererComponent={ListCell}
      data={isEmpty ? [] : rows}
      keyExtractor={(row) => (typeof row === 'string' ? row : row.id)}
      getItemType={(row) => (typeof row === 'string' ? row : 'messages' in row ? row.kind : 'notice')}
      renderItem={({item}) => <View style={styles.row}>{draw(item)}</View>}
      ListHeaderComponent={
        <View style={styles.head}>
          <MessagesHeader search={search} onSearch={setSearch} tab={tab} onTab={setTab} place={place} />
          {!isEmpty && (
            <RefreshFailed
              query={query}
              {...failed}
              icon={<SymbolView name="wifi.exclamationmark" size={24} tintColor={colors.secondaryText} />}
              line={failureText(query.error)}
            />
          )}
        </View>
      }
      ListEmptyComponent={<NothingShown query={query} isFirstLoad={isFirstLoad} tab={tab} search={search} />}
      ListFooterComponent={
        isOverview && !isFirstLoad && !query.isLoading && (!isEmpty || query.isSuccess) ? (
          <Text style={[styles.end, {color: colors.tertiaryText}]}>没有更多消息了</Text>
        ) : null
      }
      // What comes in on top must be seen.
      maintainVisibleContentPosition={{disabled: true}}
      keyboardShouldPersistTaps="handled"
      refreshControl={<RefreshControl refreshing={refreshing} onRefresh={refresh} progressViewOffset={top} />}
      style={{backgroundColor: colors.chatBackground}}
      contentContainerStyle={{
        paddingTop: top + 14,
        paddingHorizontal: Math.max(16, (width - WIDEST) / 2),
        paddingBottom: bottom + TAB_BAR_HEIGHT + 24,
      }}
    />
  )
}

const failed = {title: '消息加载失败', retry: '点击重试'}

type NothingShownProps = {
  query: ReturnType<typeof useConversations>
  isFirstLoad: boolean
  tab: MessageTab
  search: string
}

/**
 * The search is looked at before the tab, so a search without a hit in the archive suggests other
 * words instead of calling the archive empty.
 */
function NothingShown({query, isFirstLoad, tab, search}: NothingShownProps) {
  const {colors} = useAppTheme()
  const icon = (name: string) => <SymbolView name={name} size={48} tintColor={colors.tertiaryText} />
  const empty = search
    ? {icon: icon('magnifyingglass'), title: '没有找到相关消息', line: '换个联系人或关键词试试'}
    : tab === 'archived'
      ? {icon: icon('archivebox'), title: '暂无归档消息', line: '已归档的任务和合约消息会显示在这里'}
      : {icon: icon('tray'), title: '这里还没有消息', line: '新的工作沟通或聊天消息会显示在这里'}
  // `isPending` is overridden because the first load may also be waiting for the notifications, of
  // which the conversations' query knows nothing.
  return (
    <ListState
      query={{...query, isPending: isFirstLoad || query.isLoading}}
      failed={{...failed, icon: icon('wifi.exclamationmark'), line: failureText(query.error)}}
      empty={empty}
    />
  )
}

const tellDeletionFailed = (error: unknown) => tellFailure('删除失败', error)

/**
 * `onPress` hangs on the second button alone; cancelling calls nothing.
 */
function confirm(title: string, message: string, text: string, onPress: () => void, isDestructive = false) {
  showDialog(title, message, [
    {text: '取消', style: 'cancel'},
    {text, onPress, style: isDestructive ? 'destructive' : undefined},
  ])
}

/** The tab stays mounted under an open chat, each of whose messages changes one row. */
const ConversationRow = memo(function ConversationRow({item}: {item: Conversation}) {
  const router = useRouter()
  const {id, kind, archived, completed} = item

  // Marked as read before leaving, so the badge is gone on the way back. `getState()` reads the
  // store without subscribing, which keeps this row from rendering whenever another one changes.
  function open() {
    useMessages.getState().markRead(id)
    router.push({pathname: '/messages/[id]', params: {id}})
  }

  // An archived conversation can be restored and a completed one that is no chat can be archived.
  // In other cases nothing happens, not even a dialog.
  function action() {
    if (archived)
      confirm('恢复会话？', '任务和聊天记录会重新显示在消息列表中。', '恢复', () =>
        useMessages.getState().restore(id),
      )
    else if (completed && kind !== 'direct' && kind !== 'group')
      confirm('归档会话？', '任务、支付和聊天记录都会保留。', '归档', () =>
        useMessages.getState().archive(id),
      )
  }

  // Hiding keeps the messages, clearing empties them. `deleteDirect` rejects when the server
  // refuses, and the failure is told in a dialog.
  return (
    <ConversationCard
      item={item}
      open={open}
      action={action}
      hide={() =>
        confirm('不显示这条聊天？', '会话会从消息页移除，聊天记录仍会保留。', '不显示', () =>
          useMessages.getState().hideDirect(id),
        )
      }
      clear={() =>
        confirm(
          '删除这条聊天？',
          '会话会从消息页移除，聊天记录也会被清空。',
          '删除',
          () => void useMessages.getState().deleteDirect(id).catch(tellDeletionFailed),
          true,
        )
      }
      pin={() => useMessages.getState().togglePin(id)}
    />
  )
})

function NoticeRow({entry}: {entry: NoticeEntry}) {
  const router = useRouter()
  // The store hides the entry at once. The channel is noted for a signed-in user only, and nothing
  // here waits for that.
  function putAway() {
    useMessages.getState().deleteNotice(entry.id)
    const userId = useAuth.getState().user?.id
    if (userId) void noteDismissedChannel(userId, entry.type)
  }
  return (
    <NoticeCard
      item={entry}
      onOpen={() => router.push(entry.route)}
      onDelete={() => confirm('移除通知入口？', '新通知到达后会重新显示。', '删除', putAway, true)}
    />
  )
}

const styles = StyleSheet.create({
  head: {gap: 14, paddingBottom: 14},
  row: {paddingBottom: 10},
  end: {...type(13), textAlign: 'center', paddingVertical: 8},
})
