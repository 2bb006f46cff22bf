/*
 * Draws the row of tab buttons over the bottom of the tab screens, on a blurred backdrop of
 * blurTarget. The navigator's state says which tab is in front, and the route table says which
 * buttons there are. A tap goes through open(), which leads to the publish flow or announces the
 * press and then switches the tab. The bar gives up its place to a card open full screen on the
 * first tab, and to the keyboard.
 */
import {useIsFocused, useRouter} from 'expo-router'
import type {BottomTabBarProps} from 'expo-router/js-tabs'
import type {RefObject} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {useIsKeyboardOpen} from '@/platform/screen/keyboard'
import {SymbolView} from '@/shell/icons/symbol-view'
import {resolveAppIcon, useAppIconOverrides} from '@/shell/icons/use-app-icon-overrides'
import {BlurredBackdrop} from '@/shell/looks/blurred-backdrop'
import {useAppTheme} from '@/shell/theme'
import {useExploreOverlay} from './explore-overlay'
import {tabRoutes} from './route-table'

/** Without the room beneath it that the system keeps. */
export const TAB_BAR_HEIGHT = 56

type Props = Pick<BottomTabBarProps, 'state' | 'navigation'> & {blurTarget: RefObject<View | null>}

export function GlassTabBar({state, navigation, blurTarget}: Props) {
  const {colors, isDark} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const router = useRouter()
  const overrides = useAppIconOverrides()
  const detailOpen = useExploreOverlay((overlay) => overlay.detailOpen)
  const isKeyboardOpen = useIsKeyboardOpen()
  const isFocused = useIsFocused()
  // The hooks stand above the early returns, since React needs them in the same order at each
  // drawing.
  const focused = state.routes[state.index]?.name
  // What is open there can have led to another tab.
  if (detailOpen && focused === 'index') return null
  // Where one types to search, what is found needs the room. The bar of a covered page needn't come and go.
  if (isKeyboardOpen && isFocused) return null

  function open(name: string) {
    // Publishing opens a page of the stack above the tabs, so the tab in front stays selected.
    if (name === 'publish') return router.navigate('/publish-flow')
    const route = state.routes.find((candidate) => candidate.name === name)
    // A tap on the tab already in front ends here, and no tabPress goes out for it.
    if (!route || name === focused) return
    // The event must go out before the switch: a listener of the target screen may call
    // preventDefault and keep the tab as it is.
    const event = navigation.emit({type: 'tabPress', target: route.key, canPreventDefault: true})
    if (!event.defaultPrevented) navigation.navigate(name)
  }

  return (
    <View style={[styles.bar, {borderTopColor: colors.separator, paddingBottom: bottom}]}>
      <BlurredBackdrop
        blurTarget={blurTarget}
        intensity={100}
        tint={isDark ? 'systemChromeMaterialDark' : 'systemChromeMaterial'}
      />
      <View accessibilityRole="tablist" style={styles.buttons}>
        {tabRoutes.map(({name, title, icon}) => {
          // A route without an icon, such as contracts or tasks, is still a screen of the
          // navigator but gets no button.
          if (!icon) return null
          const selected = name === focused
          const color = selected ? colors.tint : colors.secondaryText
          return (
            <Pressable
              key={name}
              accessibilityLabel={title}
              accessibilityRole="tab"
              aria-selected={selected}
              onPress={() => open(name)}
              style={styles.button}
            >
              <SymbolView name={resolveAppIcon(overrides, `tab.${name}`, icon)} size={24} tintColor={color} />
              <Text style={[styles.label, {color}]}>{title}</Text>
            </Pressable>
          )
        })}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    zIndex: 10,
    borderTopWidth: StyleSheet.hairlineWidth,
    overflow: 'hidden',
  },
  buttons: {flexDirection: 'row'},
  button: {flex: 1, alignItems: 'center', gap: 2, paddingVertical: 8},
  label: {fontSize: 10, fontWeight: '600'},
})
