import {useLandStore} from '@/features/land/sync/land-store'
import {useLandInFront} from '@/features/land/use-land-in-front'
import {useGoBack} from '@/shell/pages/use-go-back'
import {VillageSetup} from './village-setup'

/** Moves the map to another village. */
export function VillageSettingsScreen() {
  const {homeVillage, hydrated} = useLandStore()
  const wasAsked = useLandInFront()
  const goBack = useGoBack('/my-land')
  return (
    <VillageSetup
      loading={!hydrated || !(wasAsked || homeVillage)}
      home={homeVillage}
      onSaved={goBack}
      onClose={goBack}
    />
  )
}
