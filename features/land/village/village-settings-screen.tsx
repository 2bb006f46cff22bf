import {useLandInFront} from '@/features/land/home/use-land-in-front'
import {useLandStore} from '@/features/land/sync/land-store'
import {useGoBack} from '@/shell/use-go-back'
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
