import {useRouter} from 'expo-router'
import {mayLeadOn} from '@/shell/controls/last-touch'
import {useHomeRoute} from './use-home-route'

/** Closes the page. One that has nothing beneath it leads home. */
export function useClosePage() {
  const router = useRouter()
  const home = useHomeRoute()
  return () => (router.canGoBack() ? router.back() : router.replace(home))
}

/** The same for a press, of which a second one leads no further. */
export function useGoBack() {
  const close = useClosePage()
  return () => {
    if (mayLeadOn()) close()
  }
}
