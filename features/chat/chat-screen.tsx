/*
 * Finds a conversation by the route's id and shows its messages between a title bar and a
 * composer. The outer component handles a conversation that is loading or gone, and the inner one
 * works with a conversation that exists. Rows are rendered from the message array and their
 * neighbours in it, which decide spacing and grouping. The title bar and composer lie outside the
 * blur target that wraps the list, and share its ref. The composer reports its height, which
 * becomes the free space below the last message.
 */
import {BlurTargetView} from 'expo-blur'
import {useLocalSearchParams, useRouter} from 'expo-router'
import {useEffect, useRef, useState} from 'react'
import {Keyboard, StyleSheet, Text, View} from 'react-native'
import {KeyboardAvoidingView} from 'react-native-keyboard-controller'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {Conversation} from '@/api/schema/conversation'
import type {ChatMessage} from '@/api/schema/message'
import {useAuth} from '@/api/session'
import {placeCall} from '@/features/calls/place-call'
import {getMessageGrouping} from '@/features/conversations/message-grouping'
import {useMessages} from '@/features/conversations/messages-store'
import {useConversations} from '@/features/conversations/use-conversations'
import {Button} from '@/shell/button'
import {showDialog} from '@/shell/dialog'
import {ListState} from '@/shell/list-state'
import {type, useAppTheme} from '@/shell/theme'
import {useGoBack} from '@/shell/use-go-back'
import {ChatComposer} from './chat-composer'
import {ChatHeader} from './chat-header'
import {ChatTitleBar, chatTitleBarHeight} from './chat-title-bar'
import {messageShare} from './message-card'
import {MessageList, type MessageListHandle, TimeDivider} from './message-list'
import {findQuotedMessage, messageContent} from './message-quotes'
import {type ChatPeople, MessageRow} from './message-row'
import {useChatBubbleAppearance} from './use-chat-bubble-appearance'
import {useConversationSync} from './use-conversation-sync'
import {stopVoice} from './voice-playback'

/** One conversation. */
export function MessageDetailScreen() {
  const {id} = useLocalSearchParams<{id: string}>()
  // The conversation itself is read from the store below. This query only decides what to show
  // when it isn't there: the list state while fetching or after an error, otherwise the text that
  // it no longer exists.
  const query = useConversations()
  const {colors} = useAppTheme()
  const goBack = useGoBack()
  // A hidden conversation counts as missing, even when its id matches.
  const conversation = useMessages(({conversations}) =>
    conversations.find((known) => known.id === id && !known.hidden),
  )
  // The key remounts the chat when the id changes, so the quote, the measured height and the refs
  // of one conversation don't carry over to another. A known conversation shows at once, even
  // while the query is still fetching.
  if (conversation) return <Chat key={id} conversation={conversation} />
  return (
    <View style={[styles.missing, {backgroundColor: colors.chatBackground}]}>
      {query.isFetching || query.isError ? (
        <ListState query={query} />
      ) : (
        <Text style={[type(18, '600'), {color: colors.text}]}>这条会话已不存在</Text>
      )}
      <Button soft label="返回消息" onPress={goBack} style={styles.back} />
    </View>
  )
}

function Chat({conversation}: {conversation: Conversation}) {
  const {id, kind, messages, person, personId, avatarUrl, selfAvatarUrl} = conversation
  const router = useRouter()
  const {colors} = useAppTheme()
  const {top} = useSafeAreaInsets()
  const {background, shape} = useChatBubbleAppearance()
  const sync = useConversationSync(id)
  const user = useAuth((auth) => auth.user)
  const content = useRef<View>(null)
  const list = useRef<MessageListHandle>(null)
  // A starting value until the composer reports its real height through onHeightChange.
  const [composerHeight, setComposerHeight] = useState(70)
  const [quoteSource, setQuoteSource] = useState<ChatMessage>()

  // A nickname of nothing but spaces trims to an empty string, so it falls back to "用户" just as a
  // missing user does.
  const people: ChatPeople = {
    selfId: user?.id,
    selfName: user?.nickname.trim() || '用户',
    selfAvatarUrl,
    otherId: personId,
    otherName: person,
    otherAvatarUrl: avatarUrl,
  }
  const isGroup = kind === 'group'
  const call = (callType: 'voice' | 'video') => void placeCall(conversation, callType)

  // The effect does nothing on mount and returns stopVoice as its cleanup, so playback ends when
  // the chat is left or replaced by another one.
  useEffect(() => stopVoice, [])

  // The search covers only the messages held by this conversation. Without a match there is no row
  // to scroll to, so a dialog explains why.
  function openQuoted(message: ChatMessage) {
    const quoted = findQuotedMessage(message, messages)
    if (quoted) list.current?.toMessage(quoted.id)
    else showDialog('无法定位原消息', '原消息未加载、已删除，或存在相同内容。')
  }

  // The index must be the message's position in the messages array, since grouping and the
  // following message are both looked up by it.
  function renderRow(message: ChatMessage, index: number) {
    const {startsGroup, endsGroup, showTimeDivider} = getMessageGrouping(messages, index)
    // Undefined for the newest message, which is why the check for a card guards against it.
    const next = messages[index + 1]
    // The start of a group and any message with attachments get 12 points above them, other rows
    // 3. A second plain text in a run therefore sits close under the first.
    const hasSpace = startsGroup || !!message.attachments?.length
    return (
      <View style={[styles.row, {paddingTop: hasSpace ? 12 : 3}]}>
        {showTimeDivider && <TimeDivider time={message.time} onPicture={background !== 'default'} />}
        <MessageRow
          message={message}
          people={people}
          isGroup={isGroup}
          startsGroup={startsGroup}
          endsGroup={endsGroup || (next !== undefined && isCard(next))}
          quoteSource={findQuotedMessage(message, messages)}
          onPress={Keyboard.dismiss}
          onQuotePress={openQuoted}
          onMediaPress={() => {}}
          onCallPress={call}
        />
      </View>
    )
  }

  return (
    <KeyboardAvoidingView behavior="padding" style={[styles.fill, {backgroundColor: colors.chatBackground}]}>
      <BlurTargetView ref={content} style={styles.fill}>
        <MessageList
          ref={list}
          messages={messages}
          renderRow={renderRow}
          header={<ChatHeader conversation={conversation} sync={sync} />}
          bubbleShape={shape}
          topSpace={chatTitleBarHeight(top)}
          bottomSpace={composerHeight}
          onStartReached={() => void sync.loadOlder()}
          onDrag={() => {}}
        />
      </BlurTargetView>
      <ChatTitleBar
        title={conversation.title}
        identity={kind === 'direct' ? {name: person, avatarUrl, subtitle: '私聊'} : undefined}
        onIdentityPress={
          kind === 'direct' && personId
            ? () => router.push({pathname: '/profile/[id]', params: {id: personId}})
            : undefined
        }
        onBack={() => router.dismissTo('/messages')}
        onVideoCall={!isGroup && personId ? () => call('video') : undefined}
        onMore={() => router.push({pathname: '/messages/actions', params: {id}})}
        blurTarget={content}
        blurEnabled={false}
        blurOpacity={0.8}
      />
      <ChatComposer
        conversation={conversation}
        quote={
          quoteSource && {
            source: quoteSource,
            senderName: quoteSource.sender === 'self' ? people.selfName : (quoteSource.senderName ?? person),
          }
        }
        onQuoteEnd={() => setQuoteSource(undefined)}
        blurTarget={content}
        onHeightChange={setComposerHeight}
        onSent={() => list.current?.toEnd(true)}
        onCall={call}
        onOpenPlaces={() => router.push({pathname: '/location-picker', params: {conversationId: id}})}
      />
    </KeyboardAvoidingView>
  )
}

/** What stands by itself ends the run of bubbles before it. */
const isCard = (message: ChatMessage) =>
  !!message.callType || !!message.attachments?.length || messageShare(messageContent(message)) !== undefined

/**
 * Rows fill a narrow screen and stay centred at 592 points on a wide one.
 */
const styles = StyleSheet.create({
  fill: {flex: 1},
  missing: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24},
  back: {minWidth: 144, paddingHorizontal: 22},
  row: {width: '100%', maxWidth: 592, alignSelf: 'center'},
})
