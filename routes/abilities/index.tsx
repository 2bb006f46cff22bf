export {MyAbilities as default} from '@/features/bookings/my-abilities'
