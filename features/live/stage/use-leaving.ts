import {router} from 'expo-router'
import {endLiveSession} from '@/api/live'
import {changed} from '@/api/queries/changed'
import {type LiveRole, useLiveOverlay} from '@/features/live/live-overlay'
import {useAction} from '@/shell/controls/use-action'
import {showDialog} from '@/shell/windows/dialog'

/** The button that leaves: a viewer goes at once, a host is asked, and ends the stream for everybody. */
export function useLeaving(sessionId: string, role: LiveRole) {
  const close = useLiveOverlay((state) => state.close)
  const end = useAction('结束失败', async () => {
    await endLiveSession(sessionId)
    close()
    router.push({pathname: '/live/report/[id]', params: {id: sessionId}})
    void changed('liveSession')
  })

  function leave() {
    if (role === 'viewer') return close()
    showDialog('结束直播？', '结束后观众将无法继续观看。', [
      {text: '继续直播', style: 'cancel'},
      {text: '结束直播', style: 'destructive', onPress: end.run},
    ])
  }
  return {isLeaving: end.busy, leave}
}
