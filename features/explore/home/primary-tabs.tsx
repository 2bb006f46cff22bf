import {Pressable, StyleSheet, Text, View} from 'react-native'
import {GestureDetector} from 'react-native-gesture-handler'
import {CappedText} from '@/shell/looks/capped-text'
import {type, useAppTheme} from '@/shell/theme'
import {useHorizontalSteps} from './use-horizontal-steps'

export const primarySections = ['示例', '2 km', '城市'] as const
export type PrimarySection = (typeof primarySections)[number]

export type PrimaryTabsProps = {
  primary: PrimarySection
  placeLabel: string
  onPrimary: (primary: PrimarySection) => void
  onPrimaryStep: (step: 1 | -1) => void
}

/** How far the explore tab reaches. */
export function PrimaryTabs({primary, placeLabel, onPrimary, onPrimaryStep}: PrimaryTabsProps) {
  const {colors} = useAppTheme()
  const steps = useHorizontalSteps(onPrimaryStep)
  return (
    <GestureDetector gesture={steps} touchAction="pan-y">
      <View accessibilityRole="tablist" style={styles.tabs}>
        {primarySections.map((name) => {
          const selected = name === primary
          return (
            <Pressable
              key={name}
              accessibilityRole="tab"
              aria-selected={selected}
              hitSlop={{top: 8, bottom: 8, left: 7, right: 7}}
              onPress={() => onPrimary(name)}
              style={styles.tab}
            >
              <CappedText
                numberOfLines={1}
                largest={1.3}
                style={[
                  styles.name,
                  selected ? {color: colors.text, fontWeight: '600'} : {color: colors.secondaryText},
                ]}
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
              </CappedText>
              <View style={[styles.mark, selected && {backgroundColor: colors.tint}]} />
            </Pressable>
          )
        })}
      </View>
    </GestureDetector>
  )
}

const styles = StyleSheet.create({
  tabs: {flex: 1, flexDirection: 'row', justifyContent: 'center', gap: 14},
  // Wider only for a place whose name would be cut off.
  tab: {minWidth: 48, flexShrink: 1, alignItems: 'center', gap: 4},
  name: type(16),
  unit: {fontSize: 11, opacity: 0.6},
  mark: {width: 24, height: 2, borderRadius: 1},
})
