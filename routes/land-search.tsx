export {LandSearchScreen as default} from '@/features/land/home/land-search-screen'
