export {HometownDetail as default} from '@/features/hometown/hometown-detail'
