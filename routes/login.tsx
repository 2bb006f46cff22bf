export {LoginScreen as default} from '@/features/people/account/login-screen'
