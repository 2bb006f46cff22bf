import {type Href, useRouter} from 'expo-router'
import {mayLeadOn} from '@/shell/controls/last-touch'

/** For a button that names where it leads back to. After a reload only the tabs lie beneath, and the place comes anew. */
export function useBackTo(place: Href) {
  const router = useRouter()
  return () => {
    if (mayLeadOn()) router.dismissTo(place)
  }
}
