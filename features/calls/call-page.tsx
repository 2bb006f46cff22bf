/*
 * Finds the conversation that the route names and, if it is a direct one, offers a voice and a
 * video call.
 */
import {useLocalSearchParams} from 'expo-router'
import {View} from 'react-native'
import {useConversations} from '@/features/conversations/use-conversations'
import {Button} from '@/shell/button'
import {GlassScreen} from '@/shell/glass-screen'
import {ListState} from '@/shell/list-state'
import {useAction} from '@/shell/use-action'
import {placeCall} from './place-call'

/** Stands in for the chat that is still to come: from here one calls the other person. */
export function CallPage() {
  const {id} = useLocalSearchParams<{id: string}>()
  const conversations = useConversations()
  // Undefined while there is no data as well as for an unknown id; both lead to ListState, which
  // gets the query along with the text for an empty result.
  const conversation = conversations.data?.find((known) => known.id === id)
  // Both buttons share this one action, so they are busy together whichever was pressed.
  const call = useAction('发起失败', placeCall)
  if (!conversation) return <ListState query={conversations} empty={{title: '没有找到这个会话'}} />
  return (
    <GlassScreen title={conversation.person} topSpacing={120}>
      {conversation.kind === 'direct' && (
        <View style={{gap: 12}}>
          <Button label="语音通话" busy={call.busy} onPress={() => call.run(conversation, 'voice')} />
          <Button label="视频通话" busy={call.busy} onPress={() => call.run(conversation, 'video')} />
        </View>
      )}
    </GlassScreen>
  )
}
