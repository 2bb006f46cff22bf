import {useRouter} from 'expo-router'
import {mayLeadOn} from '@/shell/controls/last-touch'

/** Closes a page that belongs to the map. Whoever came by its address has no map beneath it yet. */
export function useBackToMap() {
  const router = useRouter()
  return () => {
    if (mayLeadOn()) router.dismissTo('/my-land')
  }
}
