import {useBackToMap} from '@/features/land/use-back-to-map'
import {useLandInFront} from '@/features/land/use-land-in-front'
import {VillageSetup} from './village-setup'

/** Moves the map to another village. */
export function VillageSettingsScreen() {
  const wasAsked = useLandInFront()
  const backToMap = useBackToMap()
  return <VillageSetup wasAsked={wasAsked} onSaved={backToMap} onClose={backToMap} />
}
