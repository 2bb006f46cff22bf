export {PublicProfileScreen as default} from '@/features/people/profile/public-profile-screen'
