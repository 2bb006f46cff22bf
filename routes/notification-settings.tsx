export {NotificationSettingsScreen as default} from '@/features/people/settings/notification-settings-screen'
