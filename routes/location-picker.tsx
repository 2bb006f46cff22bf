export {LocationPicker as default} from '@/features/messages/place/location-picker'
