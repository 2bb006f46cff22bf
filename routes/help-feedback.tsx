export {HelpFeedbackScreen as default} from '@/features/profile/help-feedback-screen'
