export {MediaLibraryScreen as default} from '@/features/feed/capture/media-library-screen'
