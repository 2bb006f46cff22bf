export {PublishFlowScreen as default} from '@/features/publish/publish-flow-screen'
