import {useLandInFront} from '@/features/land/use-land-in-front'
import {useGoBack} from '@/shell/pages/use-go-back'
import {VillageSetup} from './village-setup'

/** Moves the map to another village. */
export function VillageSettingsScreen() {
  const wasAsked = useLandInFront()
  const goBack = useGoBack('/my-land')
  return <VillageSetup wasAsked={wasAsked} onSaved={goBack} onClose={goBack} />
}
