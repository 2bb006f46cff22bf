export {HomeScreen as default} from '@/features/explore/home/home-screen'
