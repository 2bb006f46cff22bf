import {BlurTargetView} from 'expo-blur'
import {useRef} from 'react'
import {Keyboard, StyleSheet, View} from 'react-native'
import {useLandInFront} from '@/features/land/home/use-land-in-front'
import {landColors} from '@/features/land/map/land-colors'
import {useLandStore} from '@/features/land/sync/land-store'
import {useAppTheme} from '@/shell/theme'
import {useGoBack} from '@/shell/use-go-back'
import {LandSetupScreen} from './land-setup-screen'
import {VillagePicker} from './village-picker'

/** Moves the map to another village. */
export function VillageSettingsScreen() {
  const {isDark: dark} = useAppTheme()
  const {homeVillage, hydrated, storageError, hydrate, setHomeVillage} = useLandStore()
  const wasAsked = useLandInFront()
  const background = useRef<View>(null)
  const goBack = useGoBack('/my-land')
  function leave() {
    Keyboard.dismiss()
    goBack()
  }

  return (
    <View style={styles.screen}>
      <BlurTargetView
        ref={background}
        style={[StyleSheet.absoluteFill, {backgroundColor: landColors(dark).ground}]}
      />
      <LandSetupScreen
        dark={dark}
        loading={!hydrated || !(wasAsked || homeVillage)}
        error={storageError}
        onRetry={() => void hydrate()}
        onClose={leave}
      >
        <VillagePicker
          dark={dark}
          blurTarget={background}
          home={homeVillage}
          onSave={(village) => {
            setHomeVillage(village)
            leave()
          }}
        />
      </LandSetupScreen>
    </View>
  )
}

const styles = StyleSheet.create({screen: {flex: 1}})
