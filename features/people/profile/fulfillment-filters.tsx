/*
 * Draws the chips that choose which kind of record is listed, while the parent holds the choice.
 */
import {Chips} from '@/shell/controls/chips'
import {type, useAppTheme} from '@/shell/theme'

/**
 * The chips and the type both come from these keys, so a kind added here gets its chip at once.
 */
const filters = {all: '全部', task: '任务', contract: '合约'}
export type FulfillmentFilter = keyof typeof filters

type FulfillmentFiltersProps = {value: FulfillmentFilter; onChange: (value: FulfillmentFilter) => void}

/** Which of somebody's jobs are listed. */
export function FulfillmentFilters({value, onChange}: FulfillmentFiltersProps) {
  const {colors} = useAppTheme()
  return (
    <Chips
      tabs
      names={Object.keys(filters) as FulfillmentFilter[]}
      labelOf={(name) => filters[name]}
      selected={value}
      onSelect={onChange}
      chipStyle={{backgroundColor: colors.elevated, paddingHorizontal: 20}}
      labelStyle={[type(15, '600'), {color: colors.secondaryText}]}
    />
  )
}
