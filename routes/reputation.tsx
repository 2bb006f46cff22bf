export {ReputationScreen as default} from '@/features/people/profile/reputation-screen'
