import {Fragment, type ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {Button} from '@/shell/button'
import {useAppTheme} from '@/shell/theme'
import type {JobSteps} from './job-steps'
import {Row, Section} from './section'
import type {useJobStep} from './use-job-step'

type Job = {id: string; title: string; status: string}

type JobSectionProps<T extends Job> = {
  title: string
  empty: string
  jobs?: T[]
  describe: (job: T) => {detail: string; icon?: ReactNode}
  steps: JobSteps<T>
  step: ReturnType<typeof useJobStep<T>>
}

/** The jobs of one side, each with the step that this side can take now. */
export function JobSection<T extends Job>({
  title,
  empty,
  jobs = [],
  describe,
  steps,
  step,
}: JobSectionProps<T>) {
  const {colors} = useAppTheme()
  return (
    <Section title={title}>
      {jobs.map((job, index) => {
        const next = steps[job.status]
        const last = index === jobs.length - 1
        return (
          <Fragment key={job.id}>
            <Row title={job.title} {...describe(job)} last={last || Boolean(next)} />
            {next && (
              <View style={[styles.step, !last && [styles.divided, {borderBottomColor: colors.separator}]]}>
                <Button
                  label={next.label}
                  fill="#1D1D1F"
                  color="#FFFFFF"
                  busy={step.busyId === job.id}
                  disabled={step.busyId !== undefined && step.busyId !== job.id}
                  hitSlop={{top: 4, bottom: 10}}
                  onPress={() => step.run({id: job.id, take: next.take})}
                  style={[styles.button, {borderColor: colors.separator}]}
                />
              </View>
            )}
          </Fragment>
        )
      })}
      {!jobs.length && <Row title={empty} last />}
    </Section>
  )
}

const styles = StyleSheet.create({
  step: {marginLeft: 16, paddingRight: 16, paddingBottom: 10},
  divided: {borderBottomWidth: StyleSheet.hairlineWidth},
  button: {minHeight: 38, borderRadius: 8, borderWidth: StyleSheet.hairlineWidth},
})
