export {LiveAssistCampaignScreen as default} from '@/features/live/tasks/live-assist-campaign-screen'
