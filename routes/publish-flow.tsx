export {PublishFlowScreen as default} from '@/features/publish/flow/publish-flow-screen'
