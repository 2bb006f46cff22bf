export {InteractionMessagesScreen as default} from '@/features/messages/inboxes/interaction-messages-screen'
