/*
 * Resolves the route's id to a conversation in the messages store and shows its chat, or a
 * fallback when the store has none. The state of the conversations query reaches only the
 * fallback, so a failed refresh does not replace a chat that is already there. Once Chat reports
 * the searched message as found, messageId is cleared from the route.
 */
import {useLocalSearchParams, useRouter} from 'expo-router'
import {StyleSheet, Text, View} from 'react-native'
import {useMessages} from '@/features/messages/store/messages-store'
import {useConversations} from '@/features/messages/store/use-conversations'
import {KeyboardAvoidingView} from '@/platform/screen/keyboard'
import {Button} from '@/shell/controls/button'
import {ListState} from '@/shell/lists/list-state'
import {useOpenTab} from '@/shell/pages/use-open-tab'
import {type, useAppTheme} from '@/shell/theme'
import {Chat} from './chat'

/** One conversation, at a message of it when one was searched for. */
export function ChatScreen() {
  const {id, messageId} = useLocalSearchParams<{id: string; messageId?: string}>()
  const router = useRouter()
  const query = useConversations()
  // Hidden conversations count as absent, so one that gets hidden gives way to the fallback.
  const conversation = useMessages(({conversations}) =>
    conversations.find((known) => known.id === id && !known.hidden),
  )
  if (!conversation) return <MissingChat query={query} />
  // The key gives each conversation a fresh Chat: a quote, selection or open menu must not carry
  // over to another id.
  return (
    // Its padding moves the chat's lower edge, and the composer with it. What floats in this view itself stays below.
    <KeyboardAvoidingView behavior="padding" style={styles.page}>
      <Chat
        key={id}
        conversation={conversation}
        searchedId={messageId}
        onFound={() => router.setParams({messageId: undefined})}
      />
    </KeyboardAvoidingView>
  )
}

/**
 * The conversation may still turn up while the query is fetching or has failed, so the text that
 * it is gone waits until neither holds.
 */
function MissingChat({query}: {query: ReturnType<typeof useConversations>}) {
  const {colors} = useAppTheme()
  const openTab = useOpenTab()
  return (
    <View style={[styles.missing, {backgroundColor: colors.chatBackground}]}>
      {query.isFetching || query.isError ? (
        <ListState query={query} />
      ) : (
        <Text style={[type(18, '600'), {color: colors.text}]}>这条会话已不存在</Text>
      )}
      <Button soft label="返回消息" onPress={() => openTab('/messages')} style={styles.back} />
    </View>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1},
  missing: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24},
  back: {minWidth: 144, paddingHorizontal: 22},
})
