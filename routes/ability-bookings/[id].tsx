export {AbilityBookingDetail as default} from '@/features/offers/booking/ability-booking-detail'
