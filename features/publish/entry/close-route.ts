import {type Href, router} from 'expo-router'

/** Leaves what people came to from anywhere. A page that was opened by its address has nothing beneath it. */
export const closeRoute = (fallback: Href = '/(tabs)/publish') =>
  router.canGoBack() ? router.back() : router.replace(fallback)
