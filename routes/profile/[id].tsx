export {PublicProfileScreen as default} from '@/features/profile/public-profile-screen'
