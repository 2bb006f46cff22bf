export {CreateHometownCampaign as default} from '@/features/explore/hometown/create-hometown-campaign'
