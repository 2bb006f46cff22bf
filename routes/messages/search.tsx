export {MessageSearchScreen as default} from '@/features/chat/thread/message-search-screen'
