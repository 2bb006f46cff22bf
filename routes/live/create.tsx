export {LiveCreateScreen as default} from '@/features/live/entry/live-create-screen'
