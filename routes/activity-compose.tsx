export {ComposeScreen as default} from '@/features/feed/compose/compose-screen'
