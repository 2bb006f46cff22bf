import {useRouter} from 'expo-router'
import {useHomeRoute} from './use-home-route'

/** Closes the page. One that was opened by its address has nothing beneath it, and leads home. */
export function useGoBack() {
  const router = useRouter()
  const home = useHomeRoute()
  return () => (router.canGoBack() ? router.back() : router.replace(home))
}
