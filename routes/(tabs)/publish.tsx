export {PublishShortcut as default} from '@/features/publish/publish-flow-screen'
