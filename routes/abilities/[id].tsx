export {AbilityDetail as default} from '@/features/offers/page/ability-detail'
