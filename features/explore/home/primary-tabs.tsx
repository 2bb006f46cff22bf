/*
 * Shows the reach of the feed as a row of tabs, reporting a press by name and a sideways swipe by
 * direction. It keeps no selection itself: the parent decides and passes the outcome back as
 * `primary`.
 */
import {StyleSheet, Text, View} from 'react-native'
import {GestureDetector} from 'react-native-gesture-handler'
import {Tab} from '@/shell/controls/tab'
import {type} from '@/shell/theme'
import {useHorizontalSteps} from './use-horizontal-steps'

/**
 * The order is that of the tabs on screen and of the swipes: from '2 km' a step of 1 leads to '城市'
 * and -1 to '示例'.
 */
export const primarySections = ['示例', '2 km', '城市'] as const
export type PrimarySection = (typeof primarySections)[number]

export type PrimaryTabsProps = {
  primary: PrimarySection
  /**
   * Takes the place of the name '城市' on its tab; a press there still reports '城市'.
   */
  placeLabel: string
  onPrimary: (primary: PrimarySection) => void
  onPrimaryStep: (step: 1 | -1) => void
}

/** How far the explore tab reaches. */
export function PrimaryTabs({primary, placeLabel, onPrimary, onPrimaryStep}: PrimaryTabsProps) {
  const steps = useHorizontalSteps(onPrimaryStep)
  return (
    <GestureDetector gesture={steps} touchAction="pan-y">
      <View accessibilityRole="tablist" style={styles.tabs}>
        {primarySections.map((name) => (
          <Tab
            key={name}
            selected={name === primary}
            line={line}
            nameStyle={type(16)}
            selectedWeight="600"
            hitSlop={{top: 8, bottom: 8, left: 7, right: 7}}
            onPress={() => onPrimary(name)}
            style={styles.tab}
          >
            {name === '2 km' ? (
              <>
                2<Text style={styles.unit}> km</Text>
              </>
            ) : name === '城市' ? (
              placeLabel
            ) : (
              name
            )}
          </Tab>
        ))}
      </View>
    </GestureDetector>
  )
}

const line = {width: 24, height: 2}

/**
 * The gap of 14 is split by the side hitSlop of 7 on each tab, so neighbouring touch areas meet
 * without overlapping.
 */
const styles = StyleSheet.create({
  tabs: {flex: 1, flexDirection: 'row', justifyContent: 'center', gap: 14},
  // Wider only for a place whose name would be cut off.
  tab: {minWidth: 48, flexShrink: 1, gap: 4},
  unit: {fontSize: 11, opacity: 0.6},
})
