export {HelpFeedbackScreen as default} from '@/features/people/settings/help-feedback-screen'
