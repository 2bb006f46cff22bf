export {FlowPreviewScreen as default} from '@/features/explore/walkthrough/flow-preview-screen'
