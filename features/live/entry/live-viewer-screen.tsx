import {useLocalSearchParams} from 'expo-router'
import {useEffect, useEffectEvent, useState} from 'react'
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {fetchLiveSession, joinLiveSession, resumeLiveSession} from '@/api/live'
import type {LiveConnection} from '@/api/schema/live'
import {useAuth} from '@/api/session'
import {failureText} from '@/api/wire/failure-text'
import {useCallOverlay} from '@/features/calls/call-overlay'
import {type LiveRole, useLiveOverlay} from '@/features/live/live-overlay'
import {loadLiveRoom} from '@/features/live/load-live-room'
import {DEVICES_NEEDED, endOwnFirst, findOwnLive} from '@/features/live/own-live'
import {mayFilm} from '@/platform/camera/camera'
import {TextButton} from '@/shell/controls/text-button'
import {useClosePage, useGoBack} from '@/shell/pages/use-go-back'
import {type} from '@/shell/theme'
import {useOpenRoom} from './use-open-room'

type Entry = {connection: LiveConnection; role: LiveRole}

/** One's own live that would wait for its host: the one on this phone, or one that the host has left already. */
async function findWaitingLive() {
  const {connection, role} = useLiveOverlay.getState()
  if (role === 'host') return connection?.session
  const own = await findOwnLive().catch(() => undefined)
  return own?.hostAwayAt ? own : undefined
}

/** Answers nothing to who has left meanwhile, or was led back to their own live. */
async function enter(
  id: string,
  forceHost: boolean,
  isWanted: () => boolean,
  giveUp: () => void,
): Promise<Entry | undefined> {
  if (useCallOverlay.getState().call) throw new Error('正在通话中，请先结束当前通话。')
  // Nobody must be counted as a viewer of a room that can't open here.
  await loadLiveRoom()
  const {connection, role} = useLiveOverlay.getState()
  const isHosting = role === 'host' && connection?.session.id === id
  const isHost =
    isHosting || forceHost || (await fetchLiveSession(id)).hostUserId === useAuth.getState().user?.id
  if (isHost) {
    // In the room a refusal would never end: each question pauses a phone's app, and a host who is back is asked again.
    if (!isHosting && !(await mayFilm().catch(() => true))) throw new Error(DEVICES_NEEDED)
    return {connection: await resumeLiveSession(id), role: 'host'}
  }
  const own = await findWaitingLive()
  if (!isWanted()) return undefined
  if (own) {
    const answer = await endOwnFirst(own, '结束并观看')
    if (answer === 'neither') giveUp()
    if (answer !== 'ended') return undefined
  }
  return {connection: await joinLiveSession(id), role: 'viewer'}
}

/** Opens the room of a session, which then shows above every screen, and makes way for it. */
export function LiveViewerScreen({forceHost = false}: {forceHost?: boolean}) {
  const {id} = useLocalSearchParams<{id: string}>()
  const [failure, setFailure] = useState<string>()
  const goBack = useGoBack()

  const openRoom = useOpenRoom()
  const show = useEffectEvent(({connection, role}: Entry) => openRoom(connection, role))
  const close = useEffectEvent(useClosePage())
  useEffect(() => {
    let isCurrent = true
    const giveUp = () => isCurrent && close()
    enter(id, forceHost, () => isCurrent, giveUp).then(
      (entry) => entry && isCurrent && show(entry),
      (error) => isCurrent && setFailure(failureText(error, '直播连接失败')),
    )
    return () => {
      isCurrent = false
    }
  }, [id, forceHost])

  return (
    <View style={styles.page}>
      {failure ? (
        <Text selectable style={styles.failure}>
          {failure}
        </Text>
      ) : (
        <ActivityIndicator color="#FFFFFF" />
      )}
      {/* On a weak line a room takes long to open, or never does. */}
      <TextButton label="返回" color="#FFFFFF" onPress={goBack} />
    </View>
  )
}

export const LiveHostResumeRoute = () => <LiveViewerScreen forceHost />

const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 18,
    padding: 32,
    backgroundColor: '#080808',
  },
  failure: {...type(16), color: '#FFFFFF', textAlign: 'center'},
})
