export {ServiceNotificationsScreen as default} from '@/features/messages/inboxes/notification-inbox'
