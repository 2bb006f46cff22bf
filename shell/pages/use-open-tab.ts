import {useRouter} from 'expo-router'

type Tab = '/' | '/activity' | '/messages' | '/profile' | '/contracts' | '/tasks'

/** Leads to a tab. From a page that lies over the tabs it goes back to them: a second set must not come on top. */
export function useOpenTab() {
  const router = useRouter()
  return (tab: Tab) => {
    if (router.canDismiss()) router.dismissTo(tab)
    else router.navigate(tab)
  }
}
