export {AbilityCommentsPage as default} from '@/features/abilities/ability-comments-page'
