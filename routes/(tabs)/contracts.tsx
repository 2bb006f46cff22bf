export {ContractsScreen as default} from '@/features/work/contracts-screen'
