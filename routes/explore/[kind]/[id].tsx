export {ExploreDetailRoute as default} from '@/features/explore/detail/explore-detail-screen'
