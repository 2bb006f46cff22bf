export {LiveTaskSubmitScreen as default} from '@/features/live/tasks/live-task-submit-screen'
