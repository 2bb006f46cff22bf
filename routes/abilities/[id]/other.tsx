export {AbilityOtherScreen as default} from '@/features/offers/page/ability-other-screen'
