export {AbilityManageScreen as default} from '@/features/ability-manage/ability-manage-screen'
