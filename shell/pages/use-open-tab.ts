import {useRouter} from 'expo-router'
import {mayLeadOn} from '@/shell/controls/last-touch'

type Tab = '/' | '/activity' | '/messages' | '/profile' | '/contracts' | '/tasks'

/** Leads to a tab. From a page that lies over the tabs it goes back to them: a second set must not come on top. */
export function useOpenTab() {
  const router = useRouter()
  return (tab: Tab) => {
    // The press is done with. A second tap must not open what the tab has at that place.
    mayLeadOn()
    if (router.canDismiss()) router.dismissTo(tab)
    else router.navigate(tab)
  }
}
