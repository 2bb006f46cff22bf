import {type Href, useRouter} from 'expo-router'
import {mayLeadOn} from './last-touch'
import {useHomeRoute} from './use-home-route'

/** Closes the page. One that was opened by its address has nothing beneath it, and leads home or to `elsewhere`. */
export function useGoBack(elsewhere?: Href) {
  const router = useRouter()
  const home = useHomeRoute()
  return () => {
    if (!mayLeadOn()) return
    if (router.canGoBack()) router.back()
    else router.replace(elsewhere ?? home)
  }
}
