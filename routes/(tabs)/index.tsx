export {HomeScreen as default} from '@/features/explore/home-screen'
