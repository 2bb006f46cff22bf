export {AbilityDetailScreen as default} from '@/features/offers/page/ability-detail-screen'
