import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {Conversation} from '@/api/schema/conversation'
import {BookingOrderLinkCard} from '@/features/chat/subjects/booking-order-link-card'
import {GroupHeader} from '@/features/chat/subjects/conversation-header'
import {JobInChat} from '@/features/chat/subjects/job-in-chat'
import {isJobConversation} from '@/features/chat/subjects/work-steps'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {OlderMessages} from './message-list'
import type {useConversationSync} from './use-conversation-sync'

type ChatHeaderProps = {conversation: Conversation; sync: ReturnType<typeof useConversationSync>}

/** Stands above the oldest loaded message: what the chat is about, and whether there are older ones. */
export function ChatHeader({conversation, sync}: ChatHeaderProps) {
  return (
    <View style={styles.header}>
      {conversation.kind === 'booking' && <BookingOrderLinkCard conversation={conversation} />}
      {isJobConversation(conversation) && <JobInChat conversation={conversation} />}
      {sync.error !== null && <FailedLoad message={sync.error} onRetry={sync.retry} />}
      {conversation.kind === 'group' && <GroupHeader {...conversation} />}
      <OlderMessages loading={sync.loadingOlder} />
    </View>
  )
}

function FailedLoad({message, onRetry}: {message: string; onRetry: () => void}) {
  const {colors} = useAppTheme()
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="重新加载消息"
      onPress={onRetry}
      style={({pressed}) => [styles.failure, {backgroundColor: colors.elevated}, pressed && underFinger]}
    >
      <Text selectable style={[type(14), styles.message, {color: colors.secondaryText}]}>
        {message}
      </Text>
      <Text style={[type(15, '600'), {color: colors.tint}]}>重试</Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  header: {width: '100%', maxWidth: 592, alignSelf: 'center', gap: 12},
  failure: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderRadius: radii.control,
  },
  message: {flex: 1},
})
