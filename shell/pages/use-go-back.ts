import {type Href, useRouter} from 'expo-router'
import {mayLeadOn} from '@/shell/controls/last-touch'
import {useHomeRoute} from './use-home-route'

/** Closes the page. One that was opened by its address has nothing beneath it, and leads home or to `elsewhere`. */
export function useClosePage(elsewhere?: Href) {
  const router = useRouter()
  const home = useHomeRoute()
  return () => (router.canGoBack() ? router.back() : router.replace(elsewhere ?? home))
}

/** The same for a press, of which a second one leads no further. */
export function useGoBack(elsewhere?: Href) {
  const close = useClosePage(elsewhere)
  return () => {
    if (mayLeadOn()) close()
  }
}
