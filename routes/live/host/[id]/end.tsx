export {EndLiveScreen as default} from '@/features/live/entry/end-live-screen'
