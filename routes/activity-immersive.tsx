export {ActivityImmersiveScreen as default} from '@/features/feed/immersive/immersive-feed'
