export {FavoritesScreen as default} from '@/features/explore/search/favorites-screen'
