export {FlowPreviewScreen as default} from '@/features/flow-preview/flow-preview-screen'
