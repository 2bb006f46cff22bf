export {MessageDetailScreen as default} from '@/features/chat/chat-screen'
