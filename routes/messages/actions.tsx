export {MessageActions as default} from '@/features/chat-appearance/chat-settings-screen'
