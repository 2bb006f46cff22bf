export {ExploreSearchScreen as default} from '@/features/explore/search/explore-search-screen'
