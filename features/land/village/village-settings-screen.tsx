/*
 * Shows the village setup as a page of its own, where saving and closing take the same way back.
 */
import {useLandInFront} from '@/features/land/use-land-in-front'
import {useBackTo} from '@/shell/pages/use-back-to'
import {VillageSetup} from './village-setup'

/** Moves the map to another village. */
export function VillageSettingsScreen() {
  const wasAsked = useLandInFront()
  const backToMap = useBackTo('/my-land')
  return <VillageSetup wasAsked={wasAsked} onSaved={backToMap} onClose={backToMap} />
}
