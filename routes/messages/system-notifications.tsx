export {SystemNotificationsScreen as default} from '@/features/messages/inboxes/notification-inbox'
