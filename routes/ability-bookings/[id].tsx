export {AbilityBookingDetail as default} from '@/features/bookings/ability-booking-detail'
