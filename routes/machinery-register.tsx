export {MachineryRegisterScreen as default} from '@/features/people/machines/machinery-register-screen'
