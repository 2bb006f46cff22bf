export {LiveViewerScreen as default} from '@/features/live/entry/live-viewer-screen'
