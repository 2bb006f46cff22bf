/*
 * Ends the live named in the route as soon as the screen mounts, then leaves for its report, or
 * goes back with a message on failure. The way out is kept in state as a function and called only
 * under focus, so a late answer can't navigate away beneath a page opened above.
 */
import {useFocusEffect, useLocalSearchParams, useRouter} from 'expo-router'
import {useCallback, useEffect, useRef, useState} from 'react'
import {ActivityIndicator, StyleSheet, Text, View} from 'react-native'
import {endOwnLive} from '@/features/live/own-live'
import {tolvaneNative} from '@/platform/tolvane-native'
import {useAction} from '@/shell/controls/use-action'
import {useGoBack} from '@/shell/pages/use-go-back'
import {type} from '@/shell/theme'
import {tellFailure} from '@/shell/windows/dialog'

/** Ends one's own live at once. The system's controls of a running one lead here. */
export function EndLiveScreen() {
  const {id = ''} = useLocalSearchParams<{id: string}>()
  const router = useRouter()
  const goBack = useGoBack()
  const hasBegun = useRef(false)
  /** Nobody stays here. Who has opened something above it meanwhile is led on after that. */
  const [leave, setLeave] = useState<() => void>()
  useFocusEffect(useCallback(() => void leave?.(), [leave]))

  const ending = useAction(
    (error) => {
      tellFailure('结束失败', error)
      // React runs a function given to a state setter, so the one to be stored is wrapped in
      // another.
      setLeave(() => goBack)
    },
    async () => {
      await endOwnLive(id)
      // The live has ended by now, so a failure here must not be told as a failed ending.
      await tolvaneNative.endLiveActivity(id).catch(() => {})
      setLeave(() => () => router.replace({pathname: '/live/report/[id]', params: {id}}))
    },
  )

  useEffect(() => {
    // The effect runs after every render, and the ref lets only the first one through.
    if (hasBegun.current) return
    hasBegun.current = true
    void ending.run()
  })

  return (
    <View style={styles.page}>
      {ending.busy && (
        <>
          <ActivityIndicator color="#FFFFFF" />
          <Text style={styles.text}>正在结束直播</Text>
        </>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  page: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 14, backgroundColor: '#080808'},
  text: {...type(17, '600'), color: '#FFFFFF'},
})
