export {AbilityCommentsScreen as default} from '@/features/offers/comments/ability-comments-screen'
