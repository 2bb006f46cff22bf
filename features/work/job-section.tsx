/*
 * Lists jobs under a title and puts a button under those whose status has a next step. The caller
 * supplies the wording through describe, the steps by status, and the one step action that runs
 * them.
 */
import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import type {Job} from '@/api/queries/jobs'
import {Button} from '@/shell/controls/button'
import {Row, Section} from '@/shell/lists/rows'
import {knownFigure} from '@/shell/looks/known-figure'
import {useAppTheme} from '@/shell/theme'
import type {JobSteps} from './job-steps'
import type {useJobStep} from './use-job-step'

type JobSectionProps<T extends Job> = {
  title: string
  empty: string
  /**
   * Undefined means not known yet, an empty array means none; the empty text is passed on for the
   * latter alone.
   */
  jobs?: T[]
  describe: (job: T) => {detail: string; icon?: ReactNode}
  steps: JobSteps<T>
  step: ReturnType<typeof useJobStep>
}

/** The jobs of one side, each with the step that this side can take now. */
export function JobSection<T extends Job>(props: JobSectionProps<T>) {
  const {title, empty, jobs, describe, steps, step} = props
  const {colors} = useAppTheme()
  return (
    <Section title={title}>
      {jobs?.map((job) => {
        // A status without an entry gives undefined, and the job then has no button.
        const next = steps[job.status]
        // Handed to next.ask when the step needs a question first, so the step runs only if ask
        // calls it. It keeps the job and the step from the render in which the button was pressed.
        const take = () => next && void step.run(job, next.take)
        return (
          <View key={job.id}>
            <Row title={job.title} {...describe(job)} />
            {next && (
              <Button
                label={next.label}
                accessibilityLabel={`${next.label}：${job.title}`}
                fill="#1D1D1F"
                color="#FFFFFF"
                busy={step.row?.id === job.id}
                disabled={step.busy && step.row?.id !== job.id}
                hitSlop={{top: 4, bottom: 10}}
                onPress={() => (next.ask ? next.ask(job, take) : take())}
                style={[styles.step, {borderColor: colors.separator}]}
              />
            )}
          </View>
        )
      })}
      {!jobs?.length && <Row title={knownFigure(jobs && empty)} />}
    </Section>
  )
}

/**
 * The button's hitSlop adds 4 above and 10 below to the least height of 38, so at least 52 can be
 * touched. The 10 fills the bottom margin exactly.
 */
const styles = StyleSheet.create({
  step: {
    minHeight: 38,
    marginHorizontal: 16,
    marginBottom: 10,
    borderRadius: 8,
    borderWidth: StyleSheet.hairlineWidth,
  },
})
