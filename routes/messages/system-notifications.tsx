export {SystemNotificationsScreen as default} from '@/features/messages/inboxes/notifications-screen'
