export {VillageSettingsScreen as default} from '@/features/land/village/village-settings-screen'
