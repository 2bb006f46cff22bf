export {ExploreSearchRoute as default} from '@/features/explore/search/explore-search-route'
