export {SystemNotificationsScreen as default} from '@/features/inboxes/notification-inbox'
