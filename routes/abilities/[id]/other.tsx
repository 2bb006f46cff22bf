export {AbilityOtherPage as default} from '@/features/offers/page/ability-other-page'
