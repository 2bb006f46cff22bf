export {ExploreRegionRoute as default} from '@/features/explore/search/explore-region-route'
