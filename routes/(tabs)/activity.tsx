export {ActivityScreen as default} from '@/features/feed/tab/activity-screen'
