export {ServiceNotificationsScreen as default} from '@/features/messages/inboxes/notifications-screen'
