export {PrivacySecurityScreen as default} from '@/features/people/settings/privacy-security-screen'
