export {PublishModalScreen as default} from '@/features/publish/entry/publish-modal-screen'
