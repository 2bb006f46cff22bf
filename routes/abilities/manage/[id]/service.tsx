export {AddAbilityServiceScreen as default} from '@/features/offers/manage/add-ability-service-screen'
