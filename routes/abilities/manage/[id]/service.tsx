export {AddAbilityServiceScreen as default} from '@/features/ability-manage/add-ability-service-screen'
