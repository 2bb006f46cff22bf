import type {LiveTaskSummary} from '@/api/schema/live-task'

type LiveTaskFloatingEntryProps = {
  summary: LiveTaskSummary
  onPress: () => void
  top: number
  disabled?: boolean
}

/** Tells how many of a room's tasks are taken, and leads to them. */
export function LiveTaskFloatingEntry(_props: LiveTaskFloatingEntryProps) {
  return null
}
