import type {LiveClaimedTask} from '@/api/schema/live-task'

/** Where a claimed task is handed in. The page knows of it only what comes along. */
export const submitLiveTaskRoute = (task: LiveClaimedTask) => {
  const {id, title, instruction, rewardAmount, expiresAt} = task
  return {
    pathname: '/live/task-submit' as const,
    params: {id, title, instruction, reward: String(rewardAmount), expiresAt: expiresAt ?? ''},
  }
}
