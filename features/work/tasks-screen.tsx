import {useQuery} from '@tanstack/react-query'
import {useIsFocused} from 'expo-router'
import {JOB_POLL_MS, myTasksQuery} from '@/api/queries/jobs'
import {StatusPill} from '@/shell/looks/status-pill'
import {HometownCampaignsSection, JoinedFarmHelpSection} from './farm-help-sections'
import {JobSection} from './job-section'
import {acceptedTaskSteps, publishedTaskSteps} from './job-steps'
import {useJobStep} from './use-job-step'
import {WorkPage} from './work-page'

const refreshed = ['my-tasks', 'my-hometown-campaigns', 'my-hometown-tasks', 'my-live-tasks'] as const

export function TasksScreen() {
  const tasks = useQuery({...myTasksQuery, refetchInterval: useIsFocused() && JOB_POLL_MS})
  const step = useJobStep('task')
  return (
    <WorkPage title="任务" query={tasks} refreshed={refreshed}>
      <JobSection
        title="我发布的"
        empty="暂无发布任务"
        jobs={tasks.data?.published}
        describe={({price, status, statusText}) => ({
          detail: `¥${price}`,
          icon: <StatusPill label={statusText} tone={status === 'completed' ? 'success' : 'tint'} />,
        })}
        steps={publishedTaskSteps}
        step={step}
      />
      <HometownCampaignsSection />
      <JoinedFarmHelpSection />
      <JobSection
        title="我接的"
        empty="暂无接取任务"
        jobs={tasks.data?.accepted}
        describe={({statusText}) => ({detail: statusText})}
        steps={acceptedTaskSteps}
        step={step}
      />
    </WorkPage>
  )
}
