/*
 * Shows the explore marketplace as the whole home screen.
 */
import {ExploreMarketplace} from './explore-marketplace'

export function HomeScreen() {
  return <ExploreMarketplace />
}
