import type {LiveSession} from '@/api/schema/live'
import type {LiveTaskSummary} from '@/api/schema/live-task'
import type {LiveRole} from '@/features/live/live-overlay'

export type TaskReleaseEvent = {
  eventId: string
  taskCount: number
  taskAmounts: number[]
  totalAmount?: number
  promoterName: string
  promoterAvatarUrl?: string
}

type TaskReleasesOptions = {
  session: LiveSession
  role: LiveRole
  isMinimized: boolean
  summary?: LiveTaskSummary
  /** A panel that is open would hide what is played. */
  onRelease: () => void
}

/** The releases that a room celebrates, one after the other. */
export function useTaskReleases(_options: TaskReleasesOptions) {
  return {
    current: undefined as TaskReleaseEvent | undefined,
    isEntryShown: false,
    release: (_count: number, _amounts?: number[]) => {},
    finish: () => {},
  }
}
