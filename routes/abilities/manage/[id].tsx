export {AbilityManageScreen as default} from '@/features/offers/manage/ability-manage-screen'
