export {CreateHometownCampaign as default} from '@/features/hometown/create-hometown-campaign'
