export {SubmitHometownTask as default} from '@/features/hometown/submit-hometown-task'
