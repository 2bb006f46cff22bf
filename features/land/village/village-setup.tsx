import {BlurTargetView} from 'expo-blur'
import {type ReactNode, useRef} from 'react'
import {Keyboard, StyleSheet, View} from 'react-native'
import {villagePointOf} from '@/api/schema/land/land-layout'
import type {LandParcel, VillageLocation} from '@/api/schema/land/land-parcel'
import {distanceInKm} from '@/api/schema/values/distance'
import {landColors} from '@/features/land/map/land-colors'
import {useLandStore} from '@/features/land/sync/land-store'
import {useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {type LandSetupHandle, LandSetupScreen} from './land-setup-screen'
import {VillagePicker} from './village-picker'

/** One village has several points, by the map that was asked. */
const SAME_VILLAGE_KM = 1

/** Whoever has fields must not be asked for a village, as if there were none. */
const UNREAD = '这台手机还没有读到您的土地，有信号时会自动读取。'

/** Fields stay where they are, beyond the edge of the new village's map. */
function tellOfLandElsewhere(parcels: LandParcel[], village: VillageLocation) {
  const isElsewhere = (parcel: LandParcel) => {
    const {latitude, longitude} = villagePointOf(parcel)
    return distanceInKm(latitude, longitude, village.latitude, village.longitude) > SAME_VILLAGE_KM
  }
  const count = parcels.filter(isElsewhere).length
  if (count) showDialog('村庄已更换', `您的 ${count} 块地仍在原来的村庄周围，可从土地清单打开。`)
}

type VillageSetupProps = {
  /** Whether the server was asked for the land. */
  wasAsked: boolean
  onSaved: () => void
  onClose: () => void
  /** What floats over the page. */
  children?: ReactNode
}

/** Where the person chooses the village around which their land lies. */
export function VillageSetup({wasAsked, onSaved, onClose, children}: VillageSetupProps) {
  const {isDark} = useAppTheme()
  const land = useLandStore()
  const {homeVillage, hydrated, isKnown, syncState, hydrate, sync, setHomeVillage} = land
  const background = useRef<View>(null)
  const page = useRef<LandSetupHandle>(null)
  return (
    <View style={styles.screen}>
      <BlurTargetView
        ref={background}
        style={[StyleSheet.absoluteFill, {backgroundColor: landColors(isDark).ground}]}
      />
      <LandSetupScreen
        ref={page}
        loading={!hydrated || !(wasAsked || homeVillage)}
        error={land.storageError ?? (isKnown ? null : UNREAD)}
        isRetrying={syncState === 'syncing'}
        onRetry={() => void hydrate().then(sync)}
        onClose={() => {
          Keyboard.dismiss()
          onClose()
        }}
      >
        <VillagePicker
          blurTarget={background}
          home={homeVillage}
          onNews={() => page.current?.scrollToChoice()}
          onSave={(village) => {
            setHomeVillage(village)
            Keyboard.dismiss()
            onSaved()
            if (homeVillage) tellOfLandElsewhere(land.parcels, village)
          }}
        />
      </LandSetupScreen>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({screen: {flex: 1}})
