export {MessagesScreen as default} from '@/features/messages/conversations/messages-screen'
