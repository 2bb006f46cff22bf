export {ActivityCaptureScreen as default} from '@/features/feed/capture/capture-screen'
