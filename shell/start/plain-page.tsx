/*
 * Draws one and the same notice for whichever route uses it, under that route's title. The route's
 * name comes from the navigator's state and is looked up in the route table, where a tab is
 * treated differently from a page of the stack.
 */
import {Stack, useNavigation, useRouter} from 'expo-router'
import {Text, View} from 'react-native'
import {GlassScreen} from '@/shell/glass-screen'
import {IconButton} from '@/shell/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {openRoutes, signedInRoutes, tabRoutes} from './route-table'
import {withoutHeader} from './screen-presets'
import {typography, useAppTheme} from '@/shell/theme'

/** Stands in for a screen that is still to come. */
export function PlainPage() {
  const {colors} = useAppTheme()
  const state = useNavigation().getState()
  // The route in front in the nearest navigator, as it stands at this drawing.
  const name = state?.routes[state.index]?.name
  const tab = tabRoutes.find((route) => route.name === name)
  // Tabs go first: 'profile' gives 我的, while 'settings' is no tab and gives 个人与设置. An unknown name
  // leaves this undefined, and Ruvelo is shown.
  const title = (tab ?? [...signedInRoutes, ...openRoutes].find((route) => route.name === name))?.title
  return (
    <>
      {!tab && <Stack.Screen options={withoutHeader} />}
      <GlassScreen
        title={title ?? 'Ruvelo'}
        leftAction={tab && <View />}
        rightAction={name === 'profile' && <SettingsButton />}
        topSpacing={120}
      >
        <Text style={[typography.bodyLarge, {color: colors.secondaryText, textAlign: 'center'}]}>
          这里正在准备中
        </Text>
      </GlassScreen>
    </>
  )
}

/** The way to the sign-out must not wait for the profile. */
function SettingsButton() {
  const {colors} = useAppTheme()
  const router = useRouter()
  return (
    <IconButton label="设置" onPress={() => router.push('/settings')}>
      <SymbolView name="gearshape" size={22} tintColor={colors.text} />
    </IconButton>
  )
}
