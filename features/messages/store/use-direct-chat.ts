import {useRouter} from 'expo-router'
import {startDirectConversation} from '@/api/messages'
import {useAction} from '@/shell/controls/use-action'
import {useMessages} from './messages-store'

/** Opens the chat with a person, who is known by their id alone: neighbours share names. */
export function useDirectChat(failure: string) {
  const router = useRouter()
  return useAction(
    failure,
    async (userId: string) => {
      const conversation = await startDirectConversation(userId)
      useMessages.getState().upsertConversation(conversation)
      return conversation
    },
    ({id}) => router.push({pathname: '/messages/[id]', params: {id}}),
  )
}
