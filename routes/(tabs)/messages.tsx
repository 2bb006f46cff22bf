export {MessagesScreen as default} from '@/features/conversations/messages-screen'
