export {SubmitHometownTask as default} from '@/features/explore/hometown/submit-hometown-task'
