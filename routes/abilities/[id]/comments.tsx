export {AbilityCommentsPage as default} from '@/features/offers/page/ability-comments-page'
