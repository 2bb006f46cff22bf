import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {fetchMyHometownCampaigns, fetchMyHometownTasks} from '@/api/hometown'
import {fetchMyLiveTasks} from '@/api/live-tasks'
import type {LiveClaimedTask} from '@/api/schema/live-task'
import {Row, Section} from './section'
import {StatusPill} from './status-pill'

/** The task packages that the user pays for. */
export function HometownCampaignsSection() {
  const router = useRouter()
  const {data: campaigns = []} = useQuery({
    queryKey: ['my-hometown-campaigns'],
    queryFn: fetchMyHometownCampaigns,
  })
  return (
    <Section title="我发起的助农任务包">
      {campaigns.map(({id, title, targetSummary, completed, taskCount, status}, index) => (
        <Row
          key={id}
          icon={<StatusPill label={status} />}
          title={title}
          detail={`${targetSummary} · 已完成 ${completed}/${taskCount}`}
          onPress={() => router.push(`/hometown/${encodeURIComponent(id)}`)}
          last={index === campaigns.length - 1}
        />
      ))}
      {!campaigns.length && <Row title="暂无助农任务包" last />}
    </Section>
  )
}

/** The farm-help tasks that the user claimed: those of live rooms, then those of hometown campaigns. */
export function JoinedFarmHelpSection() {
  const {data: liveTasks = []} = useQuery({queryKey: ['my-live-tasks'], queryFn: fetchMyLiveTasks})
  const {data: hometownTasks = []} = useQuery({
    queryKey: ['my-hometown-tasks'],
    queryFn: fetchMyHometownTasks,
  })
  return (
    <Section title="我参与的助农任务">
      {liveTasks.map((task, index) => (
        <LiveTaskRow
          key={task.id}
          task={task}
          last={!hometownTasks.length && index === liveTasks.length - 1}
        />
      ))}
      {hometownTasks.map(({id, title, rewardAmount, status}, index) => (
        <Row
          key={id}
          title={title}
          detail={`¥${rewardAmount} · ${status}`}
          last={index === hometownTasks.length - 1}
        />
      ))}
      {!liveTasks.length && !hometownTasks.length && <Row title="暂无参与记录" last />}
    </Section>
  )
}

const liveTaskStatusLabels: Partial<Record<string, string>> = {claimed: '待完成', submitted: '审核中'}

function LiveTaskRow({task, last}: {task: LiveClaimedTask; last: boolean}) {
  const router = useRouter()
  const {id, title, instruction, rewardAmount, status, targetSummary, expiresAt} = task
  const params = {id, title, instruction, reward: String(rewardAmount), expiresAt: expiresAt ?? ''}
  const isOpen = status === 'claimed'
  return (
    <Row
      icon={isOpen && <StatusPill label="去完成" />}
      title={title}
      detail={`${targetSummary} · ¥${rewardAmount.toFixed(2)} · ${liveTaskStatusLabels[status] ?? status}`}
      onPress={isOpen ? () => router.push({pathname: '/live/task-submit', params}) : undefined}
      last={last}
    />
  )
}
