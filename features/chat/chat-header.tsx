/*
 * Stacks up to two notices above the messages: a failed load with a retry, and the row for older
 * messages. Both depend only on the sync state handed in, and either can appear without the other.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {Conversation} from '@/api/schema/conversation'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {OlderMessages} from './message-list'
import type {useConversationSync} from './use-conversation-sync'

/**
 * Taking the type from the hook's return value keeps this prop in step with what the hook
 * provides.
 */
type ChatHeaderProps = {conversation: Conversation; sync: ReturnType<typeof useConversationSync>}

/** Stands above the oldest loaded message: what the chat is about, and whether there are older ones. */
export function ChatHeader({sync}: ChatHeaderProps) {
  // Only null means that nothing failed, so even an empty error text would still show the retry
  // row.
  return (
    <View style={styles.header}>
      {sync.error !== null && <FailedLoad message={sync.error} onRetry={sync.retry} />}
      {sync.hasOlder && <OlderMessages loading={sync.loadingOlder} />}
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

/**
 * The width limit of 592 equals that of the message rows on the chat screen, which keeps both
 * aligned on wide displays.
 */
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
