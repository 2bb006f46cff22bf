export {LandHomeScreen as default} from '@/features/land/home/land-home-screen'
