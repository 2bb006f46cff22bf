export {MyAbilities as default} from '@/features/offers/booking/my-abilities'
