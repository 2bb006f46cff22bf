/*
 * Searches the loaded messages of one chat for typed words, while older pages are fetched in the
 * background to widen the search. Typing sets the search text, and non-blank words both filter the
 * stored messages and switch the page loop on. Each page goes into the shared messages store,
 * which moves the cursor on and rerenders the screen, so matches grow without a separate result
 * list. A failed page halts the loop until a retry clears the failure. Pressing a match goes back
 * to the chat with that message's id as a parameter.
 */
import {FlashList} from '@shopify/flash-list'
import {useLocalSearchParams, useRouter} from 'expo-router'
import {useEffect, useState} from 'react'
import {Keyboard, Pressable, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {hasRemoteMessaging} from '@/api/messages'
import type {Conversation} from '@/api/schema/conversation'
import type {ChatMessage} from '@/api/schema/message'
import {dateAndTime} from '@/api/schema/values/times'
import {useAuth} from '@/api/session'
import {RichMessageContent} from '@/features/messages/conversations/rich-message-content'
import type {LoadFailure} from '@/features/messages/store/messages-state'
import {useMessages} from '@/features/messages/store/messages-store'
import {useConversations} from '@/features/messages/store/use-conversations'
import {SearchField} from '@/shell/controls/search-field'
import {SymbolView} from '@/shell/icons/symbol-view'
import {RefreshFailed} from '@/shell/lists/list-state'
import {useLargeType} from '@/shell/looks/use-large-type'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {pageColumn} from '@/shell/pages/page-column'
import {PageHead} from '@/shell/pages/page-head'
import {useBackTo} from '@/shell/pages/use-back-to'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {loadPage, useAnotherTry} from './use-conversation-sync'

/** Loads all that is older of a chat, page by page, for as long as it is wanted. */
function useOlderMessages(id: string, isWanted: boolean) {
  const page = useMessages(({pagination}) => pagination[id])
  const [failure, setFailure] = useState<LoadFailure>()
  // Three values matter here: undefined means no page is known yet and asks for the newest one, a
  // string asks for what lies before it, and null means the beginning of the chat is reached.
  const cursor = page ? page.nextCursor : undefined
  // Compared with null and not tested for truth, since an undefined cursor must still start the
  // first load. Without remote messaging nothing is ever missing, and the search covers just what
  // the store holds.
  const isMissing = isWanted && hasRemoteMessaging() && cursor !== null
  // The loop has no loop statement: a loaded page changes the cursor in the store, which runs this
  // effect again for the next page, until the cursor is null. More letters do not restart it,
  // because isWanted stays true from the first one on.
  useEffect(() => {
    // A failure has to stop the effect, or the same cursor would be asked for again at once and
    // without pause.
    if (!isMissing || failure) return
    // Belongs to this run of the effect alone. After cleanup a late answer may still fill the
    // store, but its failure must not be put on a newer run or an unmounted screen.
    let isGone = false
    void loadPage(id, cursor).then((error) => {
      if (!isGone) setFailure(error)
    })
    return () => {
      isGone = true
    }
  }, [id, isMissing, cursor, failure])
  // Clearing the failure is the whole retry: it is a dependency of the effect, which then asks for
  // the same cursor again. The button and the automatic tries share this function.
  const retry = () => setFailure(undefined)
  useAnotherTry(failure, retry)
  // Between two pages this stays true, so the line about searching does not flicker with each
  // page.
  return {isLoading: isMissing && !failure, failure: failure?.line, retry}
}

/** Finds messages of a chat, and leads to them. */
export function MessageSearchScreen() {
  const {id} = useLocalSearchParams<{id: string}>()
  useConversations()
  // Undefined while the store does not know the chat. The search then finds nothing, and the names
  // and avatars below use their fallbacks.
  const conversation = useMessages(({conversations}) => conversations.find((known) => known.id === id))
  const {colors} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const router = useRouter()
  const backToSettings = useBackTo({pathname: '/messages/actions', params: {id}})
  const [search, setSearch] = useState('')
  // Trimmed, so that spaces alone count as no search and load nothing. Both sides are lowercased:
  // " Hello " becomes "hello" and matches "Say HELLO".
  const words = search.trim().toLowerCase()
  // Filtered anew on each render, so matches from a page that has just arrived appear by
  // themselves, in the order of the store.
  const found = words
    ? (conversation?.messages.filter(({text}) => text.toLowerCase().includes(words)) ?? [])
    : []
  const older = useOlderMessages(id, words !== '')

  // The status line joins whatever applies: three matches during loading give "找到 3
  // 条相关记录，正在查找更早的消息…". That nothing was found is said only once loading has ended without a
  // failure, as older pages could still hold a match. The list uses "handled" taps so that the
  // first tap on a result works while the keyboard is up.
  return (
    <View style={[styles.page, {backgroundColor: colors.chatBackground}]}>
      <PageHead
        backLabel="返回聊天设置"
        onBack={backToSettings}
        backStyle={[styles.back, {backgroundColor: colors.primaryButtonSoft}]}
        style={styles.header}
      >
        <View style={styles.field}>
          <SearchField autoFocus text={search} onType={setSearch} label="搜索聊天记录" />
        </View>
      </PageHead>
      {words !== '' && (
        <View style={styles.outcome}>
          <Text accessibilityLiveRegion="polite" style={[type(13), {color: colors.secondaryText}]}>
            {[
              found.length > 0 && `找到 ${found.length} 条相关记录`,
              older.isLoading && '正在查找更早的消息…',
              !found.length && !older.isLoading && !older.failure && '没有找到相关记录',
            ]
              .filter(Boolean)
              .join('，')}
          </Text>
          <RefreshFailed
            query={{isError: !!older.failure, refetch: older.retry}}
            title="更早的消息还没有查找"
            line={older.failure}
            retry="重试"
          />
        </View>
      )}
      {words ? (
        <FlashList
          data={found}
          keyExtractor={(message) => message.id}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={{paddingHorizontal: 16, paddingBottom: bottom + 20}}
          renderItem={({item}) => (
            <Result
              message={item}
              conversation={conversation}
              onPress={() => router.dismissTo({pathname: '/messages/[id]', params: {id, messageId: item.id}})}
            />
          )}
        />
      ) : (
        <View style={styles.empty}>
          <SymbolView name="magnifyingglass" size={40} tintColor={colors.tertiaryText} />
          <Text style={[type(18, '600'), {color: colors.text}]}>搜索聊天记录</Text>
          <Text style={[type(15), styles.hint, {color: colors.secondaryText}]}>
            输入关键词，快速找到这段聊天中的消息
          </Text>
        </View>
      )}
    </View>
  )
}

type ResultProps = {message: ChatMessage; conversation?: Conversation; onPress: () => void}

function Result({message, conversation, onPress}: ResultProps) {
  const {colors} = useAppTheme()
  // With large type the row style is left out, so name and time stand one above the other and do
  // not compete for the width.
  const isLarge = useLargeType()
  const nickname = useAuth(({user}) => user?.nickname)
  const mine = message.sender === 'self'
  // These are || and not ??, so an empty nickname or sender name falls through to the next choice
  // as well.
  const name = mine ? nickname || '我' : message.senderName || conversation?.person || '对方'
  // The keyboard goes down as soon as the finger lands, before the press is complete and the
  // screen is left.
  return (
    <Pressable
      accessibilityRole="button"
      onPressIn={Keyboard.dismiss}
      onPress={onPress}
      style={({pressed}) => [
        styles.result,
        {backgroundColor: colors.surface, borderColor: colors.separator},
        pressed && underFinger,
      ]}
    >
      <UserAvatar
        uri={mine ? conversation?.selfAvatarUrl : (message.senderAvatarUrl ?? conversation?.avatarUrl)}
        label={name}
        size={32}
      />
      <View style={styles.words}>
        <View style={!isLarge && styles.line}>
          <Text
            numberOfLines={1}
            style={[type(13, '600'), !isLarge && styles.name, {color: colors.secondaryText}]}
          >
            {name}
          </Text>
          <Text style={[type(12), {color: colors.secondaryText}]}>{dateAndTime(message.time, '/')}</Text>
        </View>
        <RichMessageContent content={message.text} color={colors.text} style={type(16)} />
      </View>
    </Pressable>
  )
}

/**
 * The page column is spread first, so a key written after it wins over the same key inside it.
 */
const styles = StyleSheet.create({
  page: {flex: 1},
  header: {...pageColumn, gap: 10, paddingHorizontal: 16},
  back: {borderRadius: radii.round},
  field: {flex: 1},
  outcome: {...pageColumn, gap: 8, paddingHorizontal: 16, paddingVertical: 12},
  empty: {flex: 1, alignItems: 'center', gap: 10, paddingTop: 120, paddingHorizontal: 32},
  hint: {textAlign: 'center'},
  result: {
    ...pageColumn,
    flexDirection: 'row',
    gap: 12,
    padding: 14,
    marginBottom: 10,
    borderRadius: radii.card,
    borderWidth: StyleSheet.hairlineWidth,
  },
  words: {flex: 1, gap: 4},
  line: {flexDirection: 'row', alignItems: 'center', gap: 8},
  name: {flex: 1},
})
