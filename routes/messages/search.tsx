export {MessageSearch as default} from '@/features/chat/message-search'
