import {Fragment, type ReactNode} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text, View} from 'react-native'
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
                <StepButton
                  label={next.label}
                  busy={step.busyId === job.id}
                  disabled={step.busyId !== undefined}
                  onPress={() => step.run({id: job.id, take: next.take})}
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

type StepButtonProps = {label: string; busy: boolean; disabled: boolean; onPress: () => void}

function StepButton({label, busy, disabled, onPress}: StepButtonProps) {
  const {colors} = useAppTheme()
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{busy, disabled}}
      disabled={disabled}
      hitSlop={{top: 4, bottom: 10}}
      onPress={onPress}
      style={({pressed}) => [
        styles.button,
        {borderColor: colors.separator},
        (pressed || (disabled && !busy)) && styles.faint,
      ]}
    >
      {busy ? <ActivityIndicator color="#FFFFFF" /> : <Text style={styles.label}>{label}</Text>}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  step: {marginLeft: 16, paddingRight: 16, paddingBottom: 10},
  divided: {borderBottomWidth: StyleSheet.hairlineWidth},
  button: {
    minHeight: 38,
    borderRadius: 8,
    borderWidth: StyleSheet.hairlineWidth,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#1D1D1F',
  },
  faint: {opacity: 0.5},
  label: {color: '#FFFFFF', fontSize: 17, lineHeight: 24, fontWeight: '700'},
})
