import {router} from 'expo-router'
import {askToEnd} from '@/features/live/ask-to-end'
import {type LiveRole, useLiveOverlay} from '@/features/live/live-overlay'
import {endOwnLive} from '@/features/live/own-live'
import {useAction} from '@/shell/controls/use-action'
import {showDialog} from '@/shell/windows/dialog'

/** The button that leaves: a viewer goes at once, a host is asked, and ends the stream for everybody. */
export function useLeaving(sessionId: string, role: LiveRole) {
  const close = useLiveOverlay((state) => state.close)
  const end = useAction('结束失败', async () => {
    if (await endOwnLive(sessionId)) router.push({pathname: '/live/report/[id]', params: {id: sessionId}})
    else showDialog('直播已结束')
  })

  return {isLeaving: end.busy, leave: () => (role === 'viewer' ? close() : askToEnd(end.run))}
}
