export {MessageDetailScreen as default} from '@/features/chat/thread/chat-screen'
