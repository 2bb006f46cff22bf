export {NotFoundScreen as default} from '@/shell/start/not-found-screen'
