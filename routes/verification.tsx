export {VerificationScreen as default} from '@/features/people/settings/verification-screen'
