export {PublishModal as default} from '@/features/publish/entry/publish-modal'
