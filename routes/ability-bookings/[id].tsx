export {AbilityBookingDetailScreen as default} from '@/features/offers/booking/ability-booking-detail-screen'
