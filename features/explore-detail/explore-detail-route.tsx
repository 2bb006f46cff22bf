import {Redirect, useLocalSearchParams} from 'expo-router'
import {ExploreDetailScreen} from './explore-detail-screen'

/** The one address of everything that can be found nearby. Offered services have a page of their own. */
export function ExploreDetailRoute() {
  const {kind, id} = useLocalSearchParams<{kind: string; id: string}>()
  if (kind === 'ability') return <Redirect href={{pathname: '/abilities/[id]', params: {id}}} />
  return <ExploreDetailScreen id={id} kind={kind} />
}
