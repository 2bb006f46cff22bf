export {HelpFeedbackScreen as default} from '@/features/people/profile/help-feedback-screen'
