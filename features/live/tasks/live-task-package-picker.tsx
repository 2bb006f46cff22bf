import type {LiveTaskPackageSelection} from './use-live-task-package'

type LiveTaskPackagePickerProps = {
  selection: LiveTaskPackageSelection
  disabled?: boolean
  /** On the dark glass of a live room. */
  dark?: boolean
}

/** The packages by reward and number of tasks, with what the chosen one costs. */
export function LiveTaskPackagePicker(_props: LiveTaskPackagePickerProps) {
  return null
}
