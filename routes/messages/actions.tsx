export {ChatSettingsScreen as default} from '@/features/chat/looks/chat-settings-screen'
