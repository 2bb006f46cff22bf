import {BlurTargetView} from 'expo-blur'
import {useFocusEffect, useLocalSearchParams, useRouter} from 'expo-router'
import {useRef, useState} from 'react'
import {Keyboard, StyleSheet, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {landColors} from '@/features/land/map/land-colors'
import {useLandStore} from '@/features/land/sync/land-store'
import {LandSetupScreen} from '@/features/land/village/land-setup-screen'
import {VillagePicker} from '@/features/land/village/village-picker'
import {useAppTheme} from '@/shell/theme'
import {useGoBack} from '@/shell/use-go-back'
import {LandMapFace} from './land-map-face'
import {creating, type LandMode, overview} from './land-mode'
import {LandSyncStatus} from './land-sync-status'
import {useLandInFront} from './use-land-in-front'

/** One's own land: the village to begin with, then the map around it. */
export function LandHomeScreen() {
  const {isDark: dark} = useAppTheme()
  const {top} = useSafeAreaInsets()
  const router = useRouter()
  const goBack = useGoBack()
  const {focusParcelId, addParcel, villageUpdated} = useLocalSearchParams<{
    focusParcelId?: string
    addParcel?: string
    villageUpdated?: string
  }>()
  const {parcels, homeVillage, hydrated, storageError, hasAddedParcel, hydrate, setHomeVillage} =
    useLandStore()
  const [mode, setMode] = useState<LandMode>(overview)
  /** Whether the map leads to the place of the first parcel. */
  const [isLeading, lead] = useState(false)
  const background = useRef<View>(null)
  const isFirstParcelMissing = !hasAddedParcel && !parcels.length
  const wasAsked = useLandInFront()

  function select(id: string) {
    if (mode.kind === 'preview' || mode.kind === 'editing' || mode.kind === 'creating') return
    if (parcels.some((parcel) => parcel.id === id && !parcel.mapHidden)) setMode({kind: 'parcel', id})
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
    if (hydrated && isAsked) doAsAsked()
  })

  if (hydrated && !storageError && homeVillage)
    return (
      <LandMapFace
        homeVillage={homeVillage}
        mode={mode}
        onMode={setMode}
        onSelect={select}
        isLeading={isLeading}
        onParcelAdded={() => lead(false)}
        onClose={goBack}
      />
    )
  return (
    <View style={styles.screen}>
      <BlurTargetView
        ref={background}
        style={[StyleSheet.absoluteFill, {backgroundColor: landColors(dark).ground}]}
      />
      <LandSetupScreen
        dark={dark}
        loading={!hydrated || !wasAsked}
        error={storageError}
        onRetry={() => void hydrate()}
        onClose={goBack}
      >
        <VillagePicker
          dark={dark}
          blurTarget={background}
          onSave={(village) => {
            setHomeVillage(village)
            Keyboard.dismiss()
            setMode(overview)
            lead(isFirstParcelMissing)
          }}
        />
      </LandSetupScreen>
      <View pointerEvents="box-none" style={[styles.banner, {top: top + 64}]}>
        <LandSyncStatus dark={dark} />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1},
  banner: {position: 'absolute', left: 0, right: 0},
})
