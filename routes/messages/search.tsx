export {MessageSearch as default} from '@/features/chat/thread/message-search'
