export {ChatScreen as default} from '@/features/chat/thread/chat-screen'
