export {ServiceCapabilitiesScreen as default} from '@/features/people/machines/service-capabilities-screen'
