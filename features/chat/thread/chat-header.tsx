/*
 * Fills the space over the first message from two sources: the conversation's kind picks a booking
 * card, a group header or neither, and the sync object supplies the state of loading older
 * messages. It holds no state of its own, so what it shows follows its parent's props.
 */
import {StyleSheet, View} from 'react-native'
import type {Conversation} from '@/api/schema/conversation'
import {BookingOrderLinkCard} from '@/features/chat/subjects/booking-order-link-card'
import {GroupHeader} from '@/features/chat/subjects/conversation-header'
import {RefreshFailed} from '@/shell/lists/list-state'
import {OlderMessages} from './message-list'
import type {useConversationSync} from './use-conversation-sync'

type ChatHeaderProps = {conversation: Conversation; sync: ReturnType<typeof useConversationSync>}

/** Stands above the oldest loaded message: what the chat is about, and whether there are older ones. */
export function ChatHeader({conversation, sync}: ChatHeaderProps) {
  // These three are mapped onto the query shape RefreshFailed takes: an empty or missing
  // olderError counts as no error, and its refetch is loadOlder.
  const {olderError, loadingOlder, loadOlder} = sync
  return (
    <View style={styles.header}>
      {conversation.kind === 'booking' && <BookingOrderLinkCard conversation={conversation} />}
      <RefreshFailed
        query={{isError: !!olderError, isFetching: loadingOlder, refetch: loadOlder}}
        line={olderError}
        retry="重试"
        accessibilityLabel="重新加载更早的消息"
      />
      {conversation.kind === 'group' && <GroupHeader {...conversation} />}
      <OlderMessages loading={loadingOlder} />
    </View>
  )
}

const styles = StyleSheet.create({
  header: {width: '100%', maxWidth: 592, alignSelf: 'center', gap: 12},
})
