export {LiveTaskScreen as default} from '@/features/live/tasks/live-task-screen'
