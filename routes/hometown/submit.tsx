export {SubmitHometownTaskScreen as default} from '@/features/explore/hometown/submit-hometown-task-screen'
