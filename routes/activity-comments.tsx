export {ActivityCommentsScreen as default} from '@/features/feed/comments/comments-screen'
