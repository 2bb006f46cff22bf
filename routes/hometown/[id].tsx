export {HometownDetailScreen as default} from '@/features/explore/hometown/hometown-detail-screen'
