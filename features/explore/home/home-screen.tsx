import {useIsFocused} from 'expo-router'
import {useState} from 'react'
import {ExploreMarketplace} from './explore-marketplace'

export function HomeScreen() {
  const isFocused = useIsFocused()
  const [wasSeen, setWasSeen] = useState(isFocused)
  if (isFocused && !wasSeen) setWasSeen(true)
  // Beneath a page opened by its address there is nothing to load yet.
  return wasSeen && <ExploreMarketplace />
}
