export {ServiceNotificationsScreen as default} from '@/features/inboxes/notification-inbox'
