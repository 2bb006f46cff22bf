export {SettingsScreen as default} from '@/features/people/profile/settings-screen'
