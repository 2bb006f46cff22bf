export {CreateHometownCampaignScreen as default} from '@/features/explore/hometown/create-hometown-campaign-screen'
