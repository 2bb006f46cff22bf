export {BookingNotifications as default} from '@/features/inboxes/notification-inbox'
