export {ActivityDetailScreen as default} from '@/features/feed/immersive/immersive-feed'
