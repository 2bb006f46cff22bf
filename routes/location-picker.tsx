export {LocationPicker as default} from '@/features/location-picker/location-picker'
