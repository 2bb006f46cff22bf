import {Pressable, StyleSheet, Text, View} from 'react-native'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'

const filters = [
  {value: 'all', label: '全部'},
  {value: 'task', label: '任务'},
  {value: 'contract', label: '合约'},
] as const
export type FulfillmentFilter = (typeof filters)[number]['value']

type FulfillmentFiltersProps = {value: FulfillmentFilter; onChange: (value: FulfillmentFilter) => void}

/** Which of somebody's jobs are listed. */
export function FulfillmentFilters({value: chosen, onChange}: FulfillmentFiltersProps) {
  const {colors} = useAppTheme()
  return (
    <View role="tablist" style={styles.row}>
      {filters.map(({value, label}) => {
        const isChosen = value === chosen
        return (
          <Pressable
            key={value}
            accessibilityRole="tab"
            aria-selected={isChosen}
            onPress={() => onChange(value)}
            style={({pressed}) => [
              styles.pill,
              {backgroundColor: isChosen ? colors.primaryButton : colors.elevated},
              pressed && underFinger,
            ]}
          >
            <Text
              style={[type(15, '600'), {color: isChosen ? colors.primaryButtonText : colors.secondaryText}]}
            >
              {label}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', gap: 10},
  pill: {minHeight: 44, justifyContent: 'center', paddingHorizontal: 20, borderRadius: 22},
})
