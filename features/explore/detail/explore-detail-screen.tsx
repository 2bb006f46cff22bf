import {useQuery} from '@tanstack/react-query'
import {Redirect, Stack, useIsFocused, useLocalSearchParams} from 'expo-router'
import {JOB_POLL_MS, type JobKind, jobQuery} from '@/api/queries/jobs'
import {toApiError} from '@/api/wire/error'
import {ListState} from '@/shell/lists/list-state'
import {GlassPage} from '@/shell/pages/glass-page'
import {SwipeBackGesture} from '@/shell/pages/swipe-back-gesture'
import {useGoBack} from '@/shell/pages/use-go-back'
import {useOpenTab} from '@/shell/pages/use-open-tab'
import {JobPage} from './job-page'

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
const unknownJob = {isError: false, error: undefined, refetch() {}}

/** The one address of everything that can be found nearby. Offered services have a page of their own. */
export function ExploreDetailRoute() {
  const {kind, id, origin} = useLocalSearchParams<{kind: string; id: string; origin?: string}>()
  if (kind === 'ability') return <Redirect href={{pathname: '/abilities/[id]', params: {id, origin}}} />
  return <ExploreDetailScreen id={id} kind={kind} />
}

/** One task or contract in full, where it can be taken on. */
export function ExploreDetailScreen({id, kind, ...frame}: ExploreDetailScreenProps) {
  if (id && isJobKind(kind)) return <JobDetail id={id} kind={kind} {...frame} />
  return (
    <GlassPage>
      {() => <ListState query={unknownJob} empty={{title: '链接无效', line: '无法识别这条内容。'}} />}
    </GlassPage>
  )
}

type JobDetailProps = ExploreDetailScreenProps & {kind: JobKind}

function JobDetail({id, kind, embedded = false, onClose, disableSwipe = false}: JobDetailProps) {
  const goBack = useGoBack()
  const openTab = useOpenTab()
  const query = useQuery({...jobQuery(kind, id), refetchInterval: useIsFocused() && JOB_POLL_MS})

  const close = () => (embedded ? onClose?.() : goBack())
  function openOwnJobs() {
    // The overlay hides the tab bar until it is closed.
    if (embedded) onClose?.()
    openTab(kind === 'contract' ? '/contracts' : '/tasks')
  }

  if (!query.data)
    return (
      <GlassPage onBack={close}>
        {() => (
          <ListState
            query={query}
            loading={{title: '正在加载详情', line: '请稍候…'}}
            failed={{title: '详情加载失败', line: toApiError(query.error).message, retry: '重新加载'}}
          />
        )}
      </GlassPage>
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
