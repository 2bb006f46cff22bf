export {EditProfileScreen as default} from '@/features/people/own/edit-profile-screen'
