import {BlurTargetView} from 'expo-blur'
import {type BottomTabBarProps, Tabs} from 'expo-router/js-tabs'
import {type RefObject, useEffect, useRef} from 'react'
import {StyleSheet, View} from 'react-native'
import {create} from 'zustand'
import {BarOver} from '@/shell/pages/bar-over'
import {GlassTabBar} from './glass-tab-bar'
import {tabRoutes} from './route-table'

// A view can only blur what lies outside of it, so the visible bar stands beside the navigator, not in it.
const useTabBarProps = create<{bar: BottomTabBarProps | null}>(() => ({bar: null}))

export function TabNavigator() {
  const content = useRef<View>(null)
  return (
    <View style={styles.fill}>
      <BarOver bar={<GlassTabBarHost blurTarget={content} />}>
        <BlurTargetView ref={content} style={styles.fill}>
          <Tabs tabBar={(props) => <TabBarBridge {...props} />} screenOptions={{headerShown: false}}>
            {tabRoutes.map(({name, title}) => (
              <Tabs.Screen key={name} name={name} options={{title}} />
            ))}
          </Tabs>
        </BlurTargetView>
      </BarOver>
    </View>
  )
}

/** The navigator's own bar: draws nothing and hands its state to the visible one. */
function TabBarBridge(props: BottomTabBarProps) {
  useEffect(() => useTabBarProps.setState({bar: props}))
  return null
}

/** A component of its own: the navigator above must not be drawn again by what it publishes. */
function GlassTabBarHost({blurTarget}: {blurTarget: RefObject<View | null>}) {
  const bar = useTabBarProps((state) => state.bar)
  return bar && <GlassTabBar state={bar.state} navigation={bar.navigation} blurTarget={blurTarget} />
}

const styles = StyleSheet.create({fill: {flex: 1}})
