/*
 * Two sections on farm help: the campaigns that the user started and the tasks that they joined.
 * Each reads its own queries and tells a list that is not known yet from one that is empty. Rows
 * lead on to a campaign or to handing in a live task.
 */
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {myHometownCampaignsQuery, myHometownTasksQuery, myLiveTasksQuery} from '@/api/queries/campaigns'
import type {LiveClaimedTask} from '@/api/schema/live-task'
import {yuanText} from '@/api/schema/settlement'
import {Row, Section} from '@/shell/lists/rows'
import {knownFigure} from '@/shell/looks/known-figure'
import {StatusPill} from '@/shell/looks/status-pill'
import {submitLiveTaskRoute} from './submit-live-task-route'

/** The task packages that the user pays for. */
export function HometownCampaignsSection() {
  const router = useRouter()
  // Undefined until the list has arrived. The empty row then passes on undefined instead of its
  // text, so the section does not claim that there are no campaigns too early.
  const {data: campaigns} = useQuery(myHometownCampaignsQuery)
  return (
    <Section title="我发起的助农任务包">
      {campaigns?.map(({id, title, targetSummary, completed, taskCount, status}) => (
        <Row
          key={id}
          icon={<StatusPill label={status} />}
          title={title}
          detail={`${targetSummary} · 已完成 ${completed}/${taskCount}`}
          onPress={() => router.push({pathname: '/hometown/[id]', params: {id}})}
        />
      ))}
      {!campaigns?.length && <Row title={knownFigure(campaigns && '暂无助农任务包')} />}
    </Section>
  )
}

/** The farm-help tasks that the user claimed: those of live rooms, then those of hometown campaigns. */
export function JoinedFarmHelpSection() {
  // The two lists load on their own, and the text for no records needs both: if one is empty and
  // the other still unknown, it is held back. The lists are mapped apart, so equal ids in them do
  // not clash as keys.
  const {data: liveTasks} = useQuery(myLiveTasksQuery)
  const {data: hometownTasks} = useQuery(myHometownTasksQuery)
  return (
    <Section title="我参与的助农任务">
      {liveTasks?.map((task) => (
        <LiveTaskRow key={task.id} task={task} />
      ))}
      {hometownTasks?.map(({id, title, rewardAmount, status}) => (
        <Row key={id} title={title} detail={`¥${rewardAmount} · ${status}`} />
      ))}
      {!liveTasks?.length && !hometownTasks?.length && (
        <Row title={knownFigure(liveTasks && hometownTasks && '暂无参与记录')} />
      )}
    </Section>
  )
}

/**
 * A status without a label here is shown as the server sent it.
 */
const liveTaskStatusLabels: Partial<Record<string, string>> = {claimed: '待完成', submitted: '审核中'}

function LiveTaskRow({task}: {task: LiveClaimedTask}) {
  const router = useRouter()
  const {title, rewardAmount, status, targetSummary} = task
  // A claimed task alone can be pressed and carries the pill; any other status makes a plain row.
  const isOpen = status === 'claimed'
  return (
    <Row
      icon={isOpen && <StatusPill label="去完成" />}
      title={title}
      detail={`${targetSummary} · ¥${yuanText(rewardAmount * 100)} · ${liveTaskStatusLabels[status] ?? status}`}
      onPress={isOpen ? () => router.push(submitLiveTaskRoute(task)) : undefined}
    />
  )
}
