/*
 * Lists the notifications that are reactions of other users, without those that the user has put
 * away. Pressing a row marks it as read and leads to the follower, the comments or the post; its
 * swipe action removes it. A row about a new follower also carries a button that follows back and
 * later opens a chat. The rows keep no copy of the list: they call the api, and the screen draws
 * what the query and the messages store hold.
 */
import {FlashList} from '@shopify/flash-list'
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {useId} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {markNotificationRead, notificationsQuery, removeNotifications} from '@/api/queries/notifications'
import {setFollowing} from '@/api/queries/people'
import {usePublicProfile} from '@/api/queries/use-public-profile'
import type {UserNotification} from '@/api/schema/notification'
import {untilAnswered} from '@/api/wire/until-answered'
import {isInteraction} from '@/features/messages/conversations/notices'
import {useMessages} from '@/features/messages/store/messages-store'
import {useDirectChat} from '@/features/messages/store/use-direct-chat'
import {RefreshControl} from '@/platform/screen/refresh-control'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState, RefreshFailed} from '@/shell/lists/list-state'
import {SwipeRow} from '@/shell/lists/message-swipeable'
import {useRefresh} from '@/shell/lists/use-refresh'
import {useLargeType} from '@/shell/looks/use-large-type'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {GlassPage} from '@/shell/pages/glass-page'
import {useFresh} from '@/shell/pages/use-fresh'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'

/**
 * `color` is the ink in light mode and the ground of the badge in both modes. `onDark` is the ink
 * in dark mode, and `soft` is the ground of the avatar in light mode.
 */
const reactions = {
  like: {action: '赞了你的动态', icon: 'heart.fill', color: '#C94D59', soft: '#FCEAEC', onDark: '#F2A0A9'},
  follow: {action: '关注了你', icon: 'person.fill', color: '#315E9A', soft: '#EAF1FA', onDark: '#8CB8F5'},
  reply: {action: '回复了你', icon: 'bubble.left.fill', color: '#187B58', soft: '#E6F5EE', onDark: '#55C99A'},
}
/**
 * Comments and kinds unknown here look like replies. isInteraction lets through whatever has no
 * channel, so a fallback is needed: InteractionRow takes the result apart and would fail on
 * undefined.
 */
const reactionOf = (kind: string) =>
  kind === 'like' || kind === 'follow' ? reactions[kind] : reactions.reply

/** What others did with the user's posts, and who follows them. */
export function InteractionMessagesScreen() {
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const query = useQuery(notificationsQuery)
  const hidden = useMessages(({deletedInteractionIds}) => deletedInteractionIds)
  const {refreshing, refresh} = useRefresh(['notifications'])
  useFresh(['notifications'])
  // Before there is data the list is empty, and ListState gets the query to show how things stand.
  // The order of the answer is kept: a like 1, a system notice 2 and a follow 3, with 3 hidden,
  // leave just 1.
  const items = query.data?.filter((item) => isInteraction(item) && !hidden.includes(item.id)) ?? []

  // The list runs beneath the bar, so `barHeight` goes into both the top padding and the offset of
  // the refresh spinner. RefreshFailed appears above rows only; with no rows the query goes to
  // ListState instead. The divider belongs to the row below it, so the first row has none under
  // the summary.
  return (
    <GlassPage title="互动消息" backgroundColor={colors.chatBackground}>
      {(barHeight) => (
        <FlashList
          data={items}
          keyExtractor={({id}) => id}
          refreshControl={
            <RefreshControl refreshing={refreshing} onRefresh={refresh} progressViewOffset={barHeight} />
          }
          ListHeaderComponent={
            <View style={styles.column}>
              <Summary />
              {items.length > 0 && <RefreshFailed query={query} title="互动消息加载失败，点击重试" />}
            </View>
          }
          renderItem={({item, index}) => (
            <View style={styles.column}>
              {index > 0 && <View style={[styles.divider, {backgroundColor: colors.separator}]} />}
              {/* A list draws another entry with the same parts, which must not stand open for the last one. */}
              <InteractionRow key={item.id} item={item} />
            </View>
          )}
          ListEmptyComponent={
            <ListState
              query={query}
              empty={{
                icon: <SymbolView name="tray" size={48} tintColor={colors.tertiaryText} />,
                title: '暂无互动消息',
              }}
            />
          }
          contentContainerStyle={{
            paddingTop: barHeight + 12,
            paddingHorizontal: 16,
            paddingBottom: bottom + 32,
          }}
        />
      )}
    </GlassPage>
  )
}

function Summary() {
  const {colors, isDark} = useAppTheme()
  // No notification stands behind the summary; it borrows the colors of a reply.
  const {color, soft, onDark} = reactions.reply
  return (
    <View style={[styles.summary, {backgroundColor: colors.surface}]}>
      <View style={[styles.bell, {backgroundColor: isDark ? colors.elevated : soft}]}>
        <SymbolView name="bell.and.waves.left.and.right.fill" size={22} tintColor={isDark ? onDark : color} />
      </View>
      <View style={styles.words}>
        <Text style={[styles.heading, {color: colors.text}]}>最近互动</Text>
        <Text style={[styles.text, {color: colors.secondaryText}]}>回复、点赞和关注都会显示在这里</Text>
      </View>
    </View>
  )
}

function InteractionRow({item}: {item: UserNotification}) {
  const {colors, isDark} = useAppTheme()
  const {action, icon, color, soft, onDark} = reactionOf(item.type)
  // Used for the avatar's letters and the unread mark. The badge keeps `color` in dark mode too,
  // because its icon is white.
  const ink = isDark ? onDark : color
  const person = item.actorName ?? '平台用户'
  const openItem = useOpenInteraction(item)
  // While the removal runs, its `busy` is handed to the row.
  const removal = useAction('删除失败', () => removeNotifications([item.id]))
  // In large type the title may wrap and the read state moves to a line of its own, since the two
  // would not fit side by side.
  const isLarge = useLargeType()
  // The same id is set on the view with the words and given to SwipeRow, so the two must stay
  // together.
  const wordsId = useId()
  const state = (
    <Text style={[styles.state, {color: item.read ? colors.secondaryText : ink}]}>
      {item.read ? '已读' : '未读'}
    </Text>
  )
  // An entry that is read, or has no body, leaves that part out of the hint. The follow button
  // needs an `actorId`; a follow without one is drawn as a plain row.
  return (
    <SwipeRow
      accessibilityLabel={`查看${person}${action}的相关内容`}
      accessibilityHint={[!item.read && '未读', item.body].filter(Boolean).join('，')}
      wordsId={wordsId}
      actions={[
        {
          label: '删除',
          accessibilityLabel: `删除${person}的互动消息`,
          icon: 'trash.fill',
          backgroundColor: '#D94A4A',
          onPress: removal.run,
        },
      ]}
      onOpen={openItem}
      busy={removal.busy}
      style={[styles.row, {backgroundColor: colors.chatBackground}]}
      aside={
        item.type === 'follow' &&
        item.actorId && <FollowButton item={item} userId={item.actorId} person={person} />
      }
    >
      <View>
        <UserAvatar
          label={person}
          size={52}
          backgroundColor={isDark ? colors.elevated : soft}
          textColor={ink}
        />
        <View style={[styles.badge, {backgroundColor: color, borderColor: colors.chatBackground}]}>
          <SymbolView name={icon} size={11} tintColor="#FFFFFF" />
        </View>
      </View>
      <View id={wordsId} style={styles.words}>
        <View style={styles.top}>
          <Text numberOfLines={isLarge ? undefined : 1} style={[styles.title, {color: colors.text}]}>
            {person} {action}
          </Text>
          {!isLarge && state}
        </View>
        {isLarge && state}
        <Text numberOfLines={2} style={[styles.text, {color: colors.secondaryText}]}>
          {item.body}
        </Text>
      </View>
    </SwipeRow>
  )
}

/**
 * Catches its own failure and merely logs it, so callers can start it without waiting, and opening
 * or following goes on even if the mark is not set.
 */
const markRead = (item: UserNotification) =>
  untilAnswered(() => markNotificationRead(item), {}).catch((error: unknown) =>
    console.warn('[inbox] not marked as read', error),
  )

/** Leads to the follower or the post. Whoever went there has read it. */
function useOpenInteraction(item: UserNotification) {
  const router = useRouter()
  const {type: kind, actorId, targetId} = item
  return () => {
    // Runs before the target is looked at, so an entry whose target is missing is marked as read
    // as well.
    void markRead(item)
    // A follow leads to the person, everything else to its target. A like with `targetId` "p1"
    // opens the post view at "p1", and a comment opens the comments of its target. Kinds not named
    // below go to the post view too. Without an id there is nowhere to go, and a dialog says so.
    const id = kind === 'follow' ? actorId : targetId
    if (!id) showDialog('打不开这条消息', '相关内容已经不在了。')
    else if (kind === 'follow') router.push({pathname: '/profile/[id]', params: {id}})
    else if (kind === 'comment') router.push({pathname: '/activity-comments', params: {id}})
    else router.push({pathname: '/activity-immersive', params: {initialPostId: id}})
  }
}

/**
 * `userId` is passed beside `item` because `actorId` may be missing there; the row has checked it
 * before drawing the button.
 */
type FollowButtonProps = {item: UserNotification; userId: string; person: string}

/** Follows a new follower back, and then opens a chat with them. */
function FollowButton({item, userId, person}: FollowButtonProps) {
  // Undefined while the profile is not known, which counts as not followed. Label, color, icon and
  // what a press does all hang on this one value, so the button turns into the chat button once
  // the profile says `following`.
  const isFollowed = usePublicProfile(userId)?.following
  // Marking as read is not awaited and cannot stop the follow. setFollowing is awaited, so `busy`
  // lasts until it is done and its failure reaches useAction.
  const following = useAction('没有关注成功', async () => {
    void markRead(item)
    await setFollowing(userId, true)
  })
  const chat = useDirectChat('无法打开聊天')
  // Either action disables the button, so a chat cannot be started while the follow is still
  // running, nor the other way round.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={isFollowed ? `和${person}聊天` : `回关${person}`}
      aria-busy={following.busy || chat.busy}
      disabled={following.busy || chat.busy}
      onPress={() => void (isFollowed ? chat.run(userId) : following.run())}
      style={({pressed}) => [
        styles.follow,
        {backgroundColor: isFollowed ? reactions.reply.color : reactions.follow.color},
        (pressed || following.busy || chat.busy) && underFinger,
      ]}
    >
      <SymbolView
        name={isFollowed ? 'bubble.left.fill' : 'person.badge.plus'}
        size={16}
        tintColor="#FFFFFF"
      />
      <Text style={styles.followText}>{isFollowed ? '聊天' : '回关'}</Text>
    </Pressable>
  )
}

/**
 * `column` keeps header and rows in the middle of a wide screen, at most 540 across. The badge
 * hangs 3 over the corner of the avatar, and its border of 2 has the color of the page, which sets
 * it off as a ring. That border lies within the 22, leaving 18 for the icon of 11.
 */
const styles = StyleSheet.create({
  column: {width: '100%', maxWidth: 540, alignSelf: 'center'},
  summary: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    padding: 16,
    marginBottom: 8,
    borderRadius: radii.card,
  },
  bell: {width: 46, height: 46, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
  words: {flex: 1, gap: 3},
  heading: type(17, '600'),
  text: type(15),
  divider: {height: StyleSheet.hairlineWidth, marginLeft: 64},
  row: {gap: 10, paddingVertical: 14},
  badge: {
    position: 'absolute',
    right: -3,
    bottom: -3,
    width: 22,
    height: 22,
    borderRadius: 11,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  top: {flexDirection: 'row', alignItems: 'center', gap: 8},
  title: {...type(16, '600'), flex: 1},
  state: type(13),
  follow: {
    minHeight: 40,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    paddingHorizontal: 13,
    borderRadius: radii.round,
  },
  followText: {...type(14, '600'), color: '#FFFFFF'},
})
