export {AbilityGalleryScreen as default} from '@/features/offers/page/ability-gallery-screen'
