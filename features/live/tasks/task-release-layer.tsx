import type {TaskReleaseEvent} from './use-task-releases'

/** The banner and the flying cards of a release. */
export function TaskReleaseLayer(_props: {event: TaskReleaseEvent; onFinished: () => void}) {
  return null
}
