export {HometownDetail as default} from '@/features/explore/hometown/hometown-detail'
