export {ExploreRegionScreen as default} from '@/features/explore/search/explore-region-screen'
