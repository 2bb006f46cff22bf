export {MyAbilitiesScreen as default} from '@/features/offers/booking/my-abilities-screen'
