export {LiveTaskListScreen as default} from '@/features/live/tasks/live-task-list-screen'
