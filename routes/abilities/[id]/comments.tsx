export {AbilityCommentsScreen as default} from '@/features/offers/page/ability-comments-screen'
