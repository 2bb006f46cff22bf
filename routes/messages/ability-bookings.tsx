export {BookingNotifications as default} from '@/features/messages/inboxes/notification-inbox'
