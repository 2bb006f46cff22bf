import {useLocalSearchParams, useRouter} from 'expo-router'
import {useEffect, useEffectEvent} from 'react'
import {presentCall} from './incoming-call'

/** Where links to a call lead. It shows nothing itself: the call rings above the page that was open. */
export function CallScreen() {
  const {id} = useLocalSearchParams<{id: string}>()
  const router = useRouter()
  const open = useEffectEvent((callId: string) => {
    void presentCall(callId)
    if (router.canDismiss()) router.dismiss()
    else router.replace('/(tabs)')
  })
  useEffect(() => open(id), [id])
  return null
}
