import {BlurTargetView} from 'expo-blur'
import {type ReactNode, useRef} from 'react'
import {Keyboard, StyleSheet, View} from 'react-native'
import {landColors} from '@/features/land/map/land-colors'
import {useLandStore} from '@/features/land/sync/land-store'
import {useAppTheme} from '@/shell/theme'
import {type LandSetupHandle, LandSetupScreen} from './land-setup-screen'
import {VillagePicker} from './village-picker'

/** Whoever has fields must not be asked for a village, as if there were none. */
const UNREAD = '这台手机还没有读到您的土地，有信号时会自动读取。'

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
          }}
        />
      </LandSetupScreen>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({screen: {flex: 1}})
