import {router} from 'expo-router'
import {endLiveSession, fetchLiveSessions} from '@/api/live'
import {changed} from '@/api/queries/changed'
import type {LiveSession} from '@/api/schema/live'
import {useAuth} from '@/api/session'
import {showDialog} from '@/shell/windows/dialog'
import {useLiveOverlay} from './live-overlay'

/** Tells a host who refuses one of them. */
export const DEVICES_NEEDED = '直播需要使用摄像头和麦克风，请在系统设置中允许“Ruvelo”访问。'

/** The live that somebody hosts: on another phone, or here before the app was closed. */
export async function findOwnLive() {
  const userId = useAuth.getState().user?.id
  return (await fetchLiveSessions()).find(
    ({hostUserId, status}) => hostUserId === userId && status === 'live',
  )
}

/**
 * Ends one's own live for everybody. The room on this phone makes way without a word. Answers whether it still filled the
 * screen: whoever has made it small is busy with something else.
 */
export async function endOwnLive(id: string) {
  useLiveOverlay.setState({endingId: id})
  try {
    await endLiveSession(id)
    const {connection, minimized, close} = useLiveOverlay.getState()
    const isOpen = connection?.session.id === id
    if (isOpen) close()
    void changed('liveSession')
    return isOpen && !minimized
  } finally {
    useLiveOverlay.setState({endingId: undefined})
  }
}

/**
 * Asks a host before something takes the place of their live: its viewers would be sent home, or wait for nobody.
 * Answers whether it has ended, or the host was led back to it. Who wants neither stays where they are.
 */
export const endOwnFirst = ({id, title}: LiveSession, yes: string) =>
  new Promise<'ended' | 'resumed' | 'neither'>((resolve, reject) =>
    showDialog('您的直播还在进行', `“${title}”还没有结束，观众可能在等您。`, [
      {
        text: '回到直播',
        onPress() {
          resolve('resumed')
          router.replace({pathname: '/live/[id]', params: {id}})
        },
      },
      {
        text: yes,
        style: 'destructive',
        onPress: () => void endOwnLive(id).then(() => resolve('ended'), reject),
      },
      {text: '返回', style: 'cancel', onPress: () => resolve('neither')},
    ]),
  )
