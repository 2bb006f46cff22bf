import {router} from 'expo-router'
import {endLiveSession} from '@/api/live'
import {changed} from '@/api/queries/changed'
import {askToEnd} from '@/features/live/ask-to-end'
import {type LiveRole, useLiveOverlay} from '@/features/live/live-overlay'
import {useAction} from '@/shell/controls/use-action'

/** The button that leaves: a viewer goes at once, a host is asked, and ends the stream for everybody. */
export function useLeaving(sessionId: string, role: LiveRole) {
  const close = useLiveOverlay((state) => state.close)
  const end = useAction('结束失败', async () => {
    await endLiveSession(sessionId)
    close()
    router.push({pathname: '/live/report/[id]', params: {id: sessionId}})
    void changed('liveSession')
  })

  return {isLeaving: end.busy, leave: () => (role === 'viewer' ? close() : askToEnd(end.run))}
}
