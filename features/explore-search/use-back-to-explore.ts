import {useRouter} from 'expo-router'

/** A page that was opened by its address has nothing beneath it to go back to. */
export function useBackToExplore() {
  const router = useRouter()
  return () => (router.canGoBack() ? router.back() : router.replace('/'))
}
