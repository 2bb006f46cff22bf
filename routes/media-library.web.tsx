export {MediaLibraryWebScreen as default} from '@/features/feed/capture/media-library-web-screen'
