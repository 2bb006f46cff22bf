export {AbilityGalleryPage as default} from '@/features/offers/page/ability-gallery-page'
