export {ComposeTypeScreen as default} from '@/features/feed/compose/compose-type-screen'
