export {PublishGlassTestScreen as default} from '@/features/publish/entry/publish-glass-test-screen'
