export {MyProfileScreen as default} from '@/features/people/own/my-profile-screen'
