export {ReputationScreen as default} from '@/features/profile/reputation-screen'
