export {AbilityGalleryPage as default} from '@/features/abilities/ability-gallery-page'
