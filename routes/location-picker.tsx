export {LocationPickerScreen as default} from '@/features/messages/place/location-picker-screen'
