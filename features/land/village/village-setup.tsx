import {BlurTargetView} from 'expo-blur'
import {type ReactNode, useRef} from 'react'
import {Keyboard, StyleSheet, View} from 'react-native'
import type {VillageLocation} from '@/api/schema/land/land-parcel'
import {landColors} from '@/features/land/map/land-colors'
import {useLandStore} from '@/features/land/sync/land-store'
import {useAppTheme} from '@/shell/theme'
import {type LandSetupHandle, LandSetupScreen} from './land-setup-screen'
import {VillagePicker} from './village-picker'

type VillageSetupProps = {
  /** The land is still on its way. */
  loading: boolean
  home?: VillageLocation | null
  onSaved: () => void
  onClose: () => void
  /** What floats over the page. */
  children?: ReactNode
}

/** Where the person chooses the village around which their land lies. */
export function VillageSetup({loading, home, onSaved, onClose, children}: VillageSetupProps) {
  const {isDark} = useAppTheme()
  const {storageError, hydrate, setHomeVillage} = useLandStore()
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
        loading={loading}
        error={storageError}
        onRetry={() => void hydrate()}
        onClose={() => {
          Keyboard.dismiss()
          onClose()
        }}
      >
        <VillagePicker
          blurTarget={background}
          home={home}
          onNews={() => page.current?.scrollToChoice()}
          onSave={(village) => {
            setHomeVillage(village)
            Keyboard.dismiss()
            onSaved()
          }}
        />
      </LandSetupScreen>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({screen: {flex: 1}})
