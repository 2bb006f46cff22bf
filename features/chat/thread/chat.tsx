/*
 * Joins one conversation's message list, composer, title bar and overlays, and holds the state
 * that passes between them. A long press on a row opens the message menu, whose entries set a
 * quote for the composer, start a selection or fill the forward picker. While a selection exists,
 * the selection bar takes the composer's place; a successful forward ends it and scrolls to the
 * newest message. The menu and the selection remember messages by lastingId, whereas jumps and
 * highlights compare message.id, so the two kinds of id must not be mixed.
 */
import {BlurTargetView} from 'expo-blur'
import {useIsFocused, useNavigation, useRouter} from 'expo-router'
import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {Keyboard, Platform, Pressable, StyleSheet, useWindowDimensions, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {Conversation} from '@/api/schema/conversation'
import type {ChatMessage, MessageAttachment} from '@/api/schema/message'
import {messageContent} from '@/api/schema/message-quote'
import {useAuth} from '@/api/session'
import {placeCall} from '@/features/calls/place-call'
import {ChatBackground} from '@/features/chat/looks/chat-background'
import {useChatBackground} from '@/features/chat/looks/use-chat-background'
import {useChatBubbleAppearance} from '@/features/chat/looks/use-chat-bubble-appearance'
import {JobInChat} from '@/features/chat/subjects/job-in-chat'
import {jobLineHeight} from '@/features/chat/subjects/job-line'
import {isJobConversation} from '@/features/chat/subjects/work-steps'
import {stopVoice} from '@/features/media/play/voice-playback'
import {getMessageGrouping} from '@/features/messages/conversations/message-grouping'
import {lastingId} from '@/features/messages/store/merge-messages'
import {useMessages} from '@/features/messages/store/messages-store'
import {onceATap} from '@/shell/controls/last-touch'
import {useAction} from '@/shell/controls/use-action'
import {RefreshFailed} from '@/shell/lists/list-state'
import {Tick} from '@/shell/lists/tick-row'
import {useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {shareText} from '@/shell/windows/share-text'
import {ChatComposer} from './chat-composer'
import {ChatHeader} from './chat-header'
import {ChatTitleBar, chatTitleBarHeight} from './chat-title-bar'
import {ForwardPicker} from './forward-picker'
import {MergedHistoryViewer} from './merged-history-viewer'
import {messageShare} from './message-card'
import {MessageLocationHighlight, useMessageHighlight} from './message-highlight'
import {BeforeMessage, MessageList, type MessageListHandle} from './message-list'
import {MessageMediaViewer, type OpenMedia} from './message-media-viewer'
import {MessageMenu} from './message-menu'
import type {Anchor} from './message-menu-position'
import {canForwardAll, copyFromChat, deleteFromChat, forwardFromChat} from './message-operations'
import {findQuotedMessage} from './message-quotes'
import {type ChatPeople, MessageRow} from './message-row'
import {messageSummary} from './message-summary'
import {SelectionBar} from './selection-bar'
import {messagesOf, useConversationSync} from './use-conversation-sync'
import {useMessageNotes} from './use-message-notes'

type ChatProps = {
  conversation: Conversation
  /** A message to go to, once. */
  searchedId?: string
  /**
   * Called just before the jump so that the parent drops searchedId. If it stayed set, the chat
   * would jump again whenever the screen regained focus.
   */
  onFound: () => void
}

export function Chat({conversation, searchedId, onFound}: ChatProps) {
  const {id, kind, messages, person, personId, avatarUrl, selfAvatarUrl} = conversation
  const router = useRouter()
  const isFocused = useIsFocused()
  const navigation = useNavigation()
  const {colors} = useAppTheme()
  const {top} = useSafeAreaInsets()
  const {fontScale} = useWindowDimensions()
  const barHeight = chatTitleBarHeight(top)
  const {shape} = useChatBubbleAppearance()
  const {headerLiquidGlassEnabled, headerBlurOpacity} = useChatBackground()
  const user = useAuth((auth) => auth.user)
  const sync = useConversationSync(id, person)
  const notes = useMessageNotes(id)
  const highlight = useMessageHighlight()
  const content = useRef<View>(null)
  const list = useRef<MessageListHandle>(null)
  // A starting value until the composer reports its real height; the list keeps this much room
  // free at its lower end.
  const [composerHeight, setComposerHeight] = useState(70)
  // Holds the message itself rather than an id, so deleting that message from the menu has to
  // clear the quote explicitly.
  const [quoteSource, setQuoteSource] = useState<ChatMessage>()
  const [menu, setMenu] = useState<{id: string; anchor: Anchor}>()
  /** The part of the message with the menu that "复制" takes. */
  const selectedText = useRef('')
  // Undefined means no selection is going on. An empty array is different: the last tick was
  // removed, but the selection bar and checkboxes stay.
  const [chosenIds, setChosenIds] = useState<string[]>()
  const [forwarding, setForwarding] = useState<ChatMessage[]>([])
  const [history, setHistory] = useState<ChatMessage>()
  const [media, setMedia] = useState<OpenMedia>()
  // Reported by the composer about its own menu, not the message menu above. While true, the
  // message list is hidden from assistive technology.
  const [isMenuOpen, setMenuOpen] = useState(false)

  // A missing user and a nickname of nothing but spaces both end up as the fallback name, since
  // trimming leaves an empty string.
  const people: ChatPeople = {
    selfId: user?.id,
    selfName: user?.nickname.trim() || '用户',
    selfAvatarUrl,
    otherId: personId,
    otherName: person,
    otherAvatarUrl: avatarUrl,
  }
  const isGroup = kind === 'group'
  const isJob = isJobConversation(conversation)
  const resend = (message: ChatMessage) => useMessages.getState().resend(id, message.id)
  // isFocused is handed over as a function, so placeCall can ask whether this screen is in front
  // at the time it matters instead of getting the answer of this render.
  const calling = useAction('发起失败', (callType: 'voice' | 'video') =>
    placeCall({id, personId, person, avatarUrl}, callType, navigation.isFocused),
  )
  const call = (callType: 'voice' | 'video') => void calling.run(callType)
  const closeMenu = () => setMenu(undefined)
  // Filtering the messages keeps the order of the chat, not of the taps: choosing the third and
  // then the first still copies and forwards the first one first. Messages that have since gone
  // drop out.
  const chosen = messages.filter((message) => chosenIds?.includes(lastingId(message)))
  /** The one with the menu, as long as no other device deletes it. */
  const menuMessage = menu && messages.find((message) => lastingId(message) === menu.id)

  // The effect returns stopVoice as its cleanup, so it runs when the chat unmounts and not when it
  // opens.
  useEffect(() => stopVoice, [])

  function jumpTo(messageId: string) {
    highlight.light(messageId)
    list.current?.toMessage(messageId)
  }
  // As an effect event this sees the current searchedId and onFound without either being a
  // dependency. The parent passes a new onFound on each render, which would otherwise run the
  // effect each time.
  const goToSearched = useEffectEvent(() => {
    if (!searchedId) return
    onFound()
    jumpTo(searchedId)
  })
  // A searched message that is not loaded yet just waits: when a later page brings it in, this
  // turns true and the effect jumps. Once searchedId is cleared it turns false again, so the same
  // message can be searched for another time.
  const isSearchedLoaded = messages.some((message) => message.id === searchedId)
  useEffect(() => {
    if (isFocused && isSearchedLoaded) goToSearched()
  }, [isFocused, isSearchedLoaded])

  // What a row calls reads the messages when it is called: otherwise each new one would draw all rows anew.
  function openQuoted(message: ChatMessage) {
    const quoted = findQuotedMessage(message, messagesOf(id))
    if (quoted) jumpTo(quoted.id)
    else showDialog('无法定位原消息', '原消息未加载、已删除，或存在相同内容。')
  }
  // Copying prefers the selected text, so what was selected under an earlier menu must be emptied
  // here or it would be copied in place of this message. Only the id is kept, which lets
  // menuMessage follow later changes to the message.
  function openMenu(message: ChatMessage, anchor: Anchor) {
    selectedText.current = ''
    setMenu({id: lastingId(message), anchor})
  }
  // The viewer gets the attachments of all loaded messages in one list, with the id marking the
  // pressed one. Messages with two, none and one attachment give a list of three.
  const openMedia = (_message: ChatMessage, attachment: MessageAttachment) =>
    setMedia({attachments: messagesOf(id).flatMap(({attachments = []}) => attachments), id: attachment.id})
  // A ref is enough, as the text is read only on copying; state would draw the chat again with
  // every change of the selection.
  const noteSelection = (text: string) => {
    selectedText.current = text
  }
  // With a and b chosen, toggling a leaves b, and toggling c adds it at the end.
  const toggle = (messageId: string) =>
    setChosenIds((ids = []) =>
      ids.includes(messageId) ? ids.filter((known) => known !== messageId) : [...ids, messageId],
    )

  // When forwardFromChat returns false, the picker and the selection stay as they are, so the user
  // can try again without choosing anew.
  function forward(targetIds: string[], mode: 'individual' | 'merged') {
    if (!forwardFromChat(id, forwarding, targetIds, mode)) return
    setForwarding([])
    setChosenIds(undefined)
    list.current?.toEnd(true)
  }

  /** What stands above a message belongs to the row before: an older page must not change the rows that are read. */
  const beforeMessage = (index: number) => (
    <BeforeMessage messages={messages} index={index} isGroup={isGroup} />
  )

  // Each row also draws what stands above its successor. With three messages, row 0 draws it for
  // 1, row 1 for 2, and row 2 draws nothing. Nobody comes before row 0, so it draws its own, but
  // only once no older messages remain.
  function renderRow(message: ChatMessage, index: number) {
    const {endsGroup} = getMessageGrouping(messages, index)
    const next = messages[index + 1]
    // System messages cannot be chosen: they get no checkbox and keep their place without the
    // indent.
    const isChoosable = chosenIds !== undefined && message.sender !== 'system'
    // The checkbox comes after the message and fills the whole row, so during a selection a tap
    // anywhere on it toggles the choice and does not reach the quote, picture or bubble beneath.
    // While a menu is open, the other rows are hidden from assistive technology.
    return (
      <View aria-hidden={menuMessage !== undefined && menuMessage.id !== message.id} style={styles.row}>
        {index === 0 && !sync.hasOlder && beforeMessage(0)}
        <View style={isChoosable && styles.indented}>
          <MessageLocationHighlight active={highlight.id === message.id} opacity={highlight.opacity}>
            <MessageRow
              message={message}
              people={people}
              isGroup={isGroup}
              endsGroup={endsGroup || (next !== undefined && standsAlone(next))}
              quoteSource={findQuotedMessage(message, messages)}
              messageAccessory={notes.noteOf(message)}
              textSelectionEnabled={menuMessage?.id === message.id}
              onTextSelectionChange={noteSelection}
              onPress={Keyboard.dismiss}
              onLongPress={openMenu}
              onQuotePress={openQuoted}
              onMediaPress={openMedia}
              onHistoryPress={setHistory}
              onCallPress={call}
              onResend={resend}
            />
          </MessageLocationHighlight>
          {isChoosable && (
            <Pressable
              accessibilityRole="checkbox"
              accessibilityLabel={`选择消息：${messageSummary(message)}`}
              aria-checked={chosenIds.includes(lastingId(message))}
              onPress={onceATap(() => toggle(lastingId(message)))}
              style={styles.choice}
            >
              <Tick isChosen={chosenIds.includes(lastingId(message))} />
            </Pressable>
          )}
        </View>
        {next && beforeMessage(index + 1)}
      </View>
    )
  }

  // A browser reads in this order. On a phone the bar would find nothing to blur yet.
  const isBarFirst = Platform.OS === 'web'
  // The two conditions differ on purpose of the kinds: only a direct chat shows an identity, while
  // any chat that is no group and has a personId offers the video call. A booking can therefore
  // show a plain title next to a call button.
  const bars = (
    <>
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
        isCalling={calling.busy}
        onMore={() => router.push({pathname: '/messages/actions', params: {id}})}
        blurTarget={content}
        blurEnabled={headerLiquidGlassEnabled}
        blurOpacity={headerBlurOpacity}
      />
      {isJob && (
        <View style={[styles.job, {top: barHeight}]}>
          <JobInChat conversation={conversation} />
        </View>
      )}
    </>
  )

  // The bar and the composer receive the content ref and stand beside the view it names, not
  // inside it. The list's top space is the bar's height plus, for a job, the line below it, so the
  // oldest message can clear both. Copying from the menu takes the selected part, then the
  // message's whole content, then its summary, whichever is first not empty. Merging is offered to
  // the forward picker only during a selection, since the menu forwards a single message.
  return (
    <View style={[styles.fill, {backgroundColor: colors.chatBackground}]}>
      {isBarFirst && bars}
      <BlurTargetView ref={content} style={styles.fill}>
        <ChatBackground />
        <View aria-hidden={isMenuOpen} style={styles.fill}>
          <MessageList
            ref={list}
            messages={messages}
            renderRow={renderRow}
            header={<ChatHeader conversation={conversation} sync={sync} />}
            bubbleShape={shape}
            topSpace={barHeight + (isJob ? jobLineHeight(fontScale) : 0)}
            bottomSpace={composerHeight}
            isStill={menuMessage !== undefined || chosenIds !== undefined}
            onStartReached={() => void sync.loadOlder()}
            onDrag={closeMenu}
          />
        </View>
      </BlurTargetView>
      {!isBarFirst && bars}
      {chosenIds ? (
        <SelectionBar
          count={chosenIds.length}
          onEnd={() => setChosenIds(undefined)}
          onCopy={() => copyFromChat(chosen.map(messageSummary).join('\n\n'))}
          onForward={() => canForwardAll(chosen) && setForwarding(chosen)}
          onDelete={() =>
            deleteFromChat(id, chosen, `删除 ${chosen.length} 条消息？`, () => setChosenIds(undefined))
          }
        />
      ) : (
        <ChatComposer
          conversation={conversation}
          quote={
            quoteSource && {
              source: quoteSource,
              senderName:
                quoteSource.sender === 'self' ? people.selfName : (quoteSource.senderName ?? person),
            }
          }
          onQuoteEnd={() => setQuoteSource(undefined)}
          blurTarget={content}
          notice={
            sync.newestError !== undefined && (
              <View style={styles.notice}>
                <RefreshFailed
                  query={{
                    isError: true,
                    isFetching: sync.loading,
                    refetch: sync.loadNewest,
                  }}
                  line={sync.newestError}
                  retry="重试"
                  accessibilityLabel="重新加载消息"
                />
              </View>
            )
          }
          onHeightChange={setComposerHeight}
          onMenuChange={setMenuOpen}
          onSent={() => list.current?.toEnd(true)}
          onCall={call}
          onOpenPlaces={() => router.push({pathname: '/location-picker', params: {conversationId: id}})}
        />
      )}
      {menu && menuMessage && (
        <MessageMenu
          message={menuMessage}
          anchor={menu.anchor}
          onClose={closeMenu}
          onTranscribe={() => void notes.transcribe(menuMessage)}
          onCopy={() =>
            copyFromChat(selectedText.current || messageContent(menuMessage) || messageSummary(menuMessage))
          }
          onForward={() => setForwarding([menuMessage])}
          onDelete={() =>
            deleteFromChat(id, [menuMessage], '删除这条消息？', () =>
              setQuoteSource((source) => (source?.id === menuMessage.id ? undefined : source)),
            )
          }
          onQuote={() => setQuoteSource(menuMessage)}
          onSelect={() => setChosenIds([lastingId(menuMessage)])}
          onTranslate={(language) => void notes.translate(menuMessage, language)}
          onShare={() => void shareText(messageSummary(menuMessage))}
        />
      )}
      <ForwardPicker
        messages={forwarding}
        canMerge={chosenIds !== undefined}
        onClose={() => setForwarding([])}
        onForward={forward}
      />
      <MergedHistoryViewer message={history} people={people} onClose={() => setHistory(undefined)} />
      <MessageMediaViewer open={media} onClose={() => setMedia(undefined)} />
    </View>
  )
}

/** What is no bubble of text ends the run of bubbles before it. */
const standsAlone = (message: ChatMessage) =>
  !!message.callType || !!message.attachments?.length || messageShare(messageContent(message)) !== undefined

/**
 * The row's width limit of 592 equals that of the chat header and the job line, which keeps them
 * aligned on wide screens. The indent of 32 makes room for the tick, which the choice overlay
 * places at the row's left edge.
 */
const styles = StyleSheet.create({
  fill: {flex: 1},
  job: {position: 'absolute', left: 16, right: 16, zIndex: 20, maxWidth: 592, marginHorizontal: 'auto'},
  notice: {marginBottom: 8},
  row: {width: '100%', maxWidth: 592, alignSelf: 'center'},
  indented: {paddingLeft: 32},
  choice: {...StyleSheet.absoluteFill, justifyContent: 'center'},
})
