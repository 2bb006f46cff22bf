import {useQuery} from '@tanstack/react-query'
import {Stack, useRouter} from 'expo-router'
import {toApiError} from '@/api/error'
import {SwipeBackGesture} from '@/shell/swipe-back-gesture'
import {useGoBack} from '@/shell/use-go-back'
import type {JobKind} from './job-facts'
import {JobPage} from './job-page'
import {jobQuery} from './job-query'
import {MessageState} from './message-state'

type ExploreDetailScreenProps = {
  id: string
  kind: string
  /** Shown in the overlay of the explore tab, which `onClose` closes. */
  embedded?: boolean
  onClose?: () => void
  /** The overlay has a drag of its own. */
  disableSwipe?: boolean
}

const isJobKind = (kind: string): kind is JobKind => kind === 'task' || kind === 'contract'

/** One task or contract in full, where it can be taken on. */
export function ExploreDetailScreen({id, kind, ...frame}: ExploreDetailScreenProps) {
  return id && isJobKind(kind) ? (
    <JobDetail id={id} kind={kind} {...frame} />
  ) : (
    <MessageState title="链接无效" detail="无法识别这条内容。" />
  )
}

type JobDetailProps = ExploreDetailScreenProps & {kind: JobKind}

function JobDetail({id, kind, embedded = false, onClose, disableSwipe = false}: JobDetailProps) {
  const router = useRouter()
  const goBack = useGoBack()
  const query = useQuery(jobQuery(kind, id))

  const close = () => (embedded ? onClose?.() : goBack())
  function openOwnJobs() {
    const tab = kind === 'contract' ? '/contracts' : '/tasks'
    // The tabs lie below this page already, and a second set of them must not come on top.
    if (!embedded) return router.dismissTo(tab)
    // The overlay hides the tab bar until it is closed.
    onClose?.()
    // Going back from there leads to the list again, not out of the app.
    router.navigate(tab)
  }

  if (query.isPending) return <MessageState title="正在加载详情" detail="请稍候…" />
  if (query.isError)
    return (
      <MessageState
        title="详情加载失败"
        detail={toApiError(query.error).message}
        action={{label: query.isFetching ? '正在加载…' : '重新加载', press: () => void query.refetch()}}
      />
    )
  return (
    <SwipeBackGesture enabled={embedded && !disableSwipe} onSwipeBack={close}>
      {!embedded && (
        <Stack.Screen options={{headerShown: false, gestureEnabled: true, fullScreenGestureEnabled: true}} />
      )}
      <JobPage id={id} kind={kind} job={query.data} onBack={close} onOpenOwnJobs={openOwnJobs} />
    </SwipeBackGesture>
  )
}
