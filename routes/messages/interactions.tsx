export {InteractionMessagesScreen as default} from '@/features/inboxes/interaction-messages-screen'
