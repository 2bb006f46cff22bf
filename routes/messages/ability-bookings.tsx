export {BookingNotifications as default} from '@/features/messages/inboxes/notifications-screen'
