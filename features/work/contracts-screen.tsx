/*
 * Shows the user's contracts in two sections, published and accepted, from one query. The sections
 * differ in their steps and in how they describe a job.
 */
import {useQuery} from '@tanstack/react-query'
import {useIsFocused} from 'expo-router'
import {JOB_POLL_MS, myContractsQuery} from '@/api/queries/jobs'
import {StatusPill} from '@/shell/looks/status-pill'
import {JobSection} from './job-section'
import {acceptedContractSteps, publishedContractSteps} from './job-steps'
import {useJobStep} from './use-job-step'
import {WorkPage} from './work-page'

const refreshed = ['my-contracts'] as const

export function ContractsScreen() {
  // Polls while the screen is in front; false stops the timer when it is not.
  const contracts = useQuery({...myContractsQuery, refetchInterval: useIsFocused() && JOB_POLL_MS})
  // One step serves both sections, so while it runs for one contract the buttons of the others are
  // disabled in both.
  const step = useJobStep('contract')
  return (
    <WorkPage title="合约" query={contracts} refreshed={refreshed}>
      <JobSection
        title="我发布的"
        empty="暂无发布合约"
        jobs={contracts.data?.published}
        describe={({amount, status, statusText}) => ({
          detail: `¥${amount}`,
          icon: <StatusPill label={statusText} tone={status === 'submitted' ? 'warning' : 'tint'} />,
        })}
        steps={publishedContractSteps}
        step={step}
      />
      <JobSection
        title="我承接的"
        empty="暂无承接合约"
        jobs={contracts.data?.accepted}
        describe={({statusText}) => ({detail: statusText})}
        steps={acceptedContractSteps}
        step={step}
      />
    </WorkPage>
  )
}
