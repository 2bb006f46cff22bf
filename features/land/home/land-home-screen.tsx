import {useFocusEffect, useLocalSearchParams, useRouter} from 'expo-router'
import {useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {useLandStore} from '@/features/land/sync/land-store'
import {useLandInFront} from '@/features/land/use-land-in-front'
import {VillageSetup} from '@/features/land/village/village-setup'
import {mayLeadOn, noteLeading} from '@/shell/controls/last-touch'
import {useGoBack} from '@/shell/pages/use-go-back'
import {showDialog} from '@/shell/windows/dialog'
import {LandMapFace} from './land-map-face'
import {creating, type LandMode, overview} from './land-mode'
import {LandSyncStatus} from './land-sync-status'

/** One's own land: the village to begin with, then the map around it. */
export function LandHomeScreen() {
  const {top} = useSafeAreaInsets()
  const router = useRouter()
  const goBack = useGoBack()
  const {focusParcelId, addParcel, villageUpdated} = useLocalSearchParams<{
    focusParcelId?: string
    addParcel?: string
    villageUpdated?: string
  }>()
  const {parcels, homeVillage, hydrated, isKnown, storageError, hasAddedParcel} = useLandStore()
  const [wanted, setMode] = useState<LandMode>(overview)
  const isOnMap = (id: string) => parcels.some((parcel) => parcel.id === id && !parcel.mapHidden)
  // Another device may have deleted or hidden what this one is busy with.
  const mode = 'id' in wanted && !isOnMap(wanted.id) ? overview : wanted
  const isWritten = wanted.kind === 'editing' && Object.keys(wanted.typed).length > 0
  // What somebody was writing must not go without a word.
  const isWritingLost = hydrated && !storageError && isWritten && mode !== wanted
  useEffect(() => {
    if (isWritingLost) showDialog('修改没有保存', '这块地刚刚在你的另一台设备上被删除或隐藏。')
  }, [isWritingLost])
  /** Whether the map leads to the place of the first parcel. */
  const [isLeading, lead] = useState(false)
  const isFirstParcelMissing = !hasAddedParcel && !parcels.length
  const wasAsked = useLandInFront()

  function select(id: string) {
    if (mode.kind === 'preview' || mode.kind === 'editing' || mode.kind === 'creating') return
    if (!isOnMap(id)) return
    noteLeading()
    setMode({kind: 'parcel', id})
  }

  /** A second tap was meant for what stood there before, such as the way back to the whole map, which then closed. */
  function changeMode(next: LandMode) {
    if (next.kind === mode.kind || mayLeadOn()) setMode(next)
  }

  const isAsked = Boolean(focusParcelId || addParcel || villageUpdated)
  function doAsAsked() {
    if (villageUpdated) {
      if (mode.kind !== 'creating') setMode(overview)
      if (isFirstParcelMissing) lead(true)
    }
    if (focusParcelId) select(focusParcelId)
    if (addParcel && homeVillage) setMode(creating)
    router.setParams({focusParcelId: undefined, addParcel: undefined, villageUpdated: undefined})
  }
  useFocusEffect(() => {
    // On a new phone the land comes from the server first.
    if (hydrated && (homeVillage || (wasAsked && isKnown)) && isAsked) doAsAsked()
  })

  if (hydrated && !storageError && homeVillage)
    return (
      <LandMapFace
        homeVillage={homeVillage}
        mode={mode}
        onMode={changeMode}
        onSelect={select}
        isLeading={isLeading}
        onParcelAdded={() => lead(false)}
        onClose={goBack}
      />
    )
  return (
    <VillageSetup
      wasAsked={wasAsked}
      onSaved={() => {
        setMode(overview)
        lead(isFirstParcelMissing)
      }}
      onClose={goBack}
    >
      <View pointerEvents="box-none" style={[styles.banner, {top: top + 64}]}>
        <LandSyncStatus />
      </View>
    </VillageSetup>
  )
}

const styles = StyleSheet.create({banner: {position: 'absolute', left: 0, right: 0}})
