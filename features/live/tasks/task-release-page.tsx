/*
 * Lets somebody choose how many tasks go out of a room's pool, and shows how the pool stands. The
 * hook keeps the choice, turns it into a count and polls the summary. The page takes the hook's
 * whole result as props, draws it and hands the count to release, so the number on the button and
 * the number sent come from the same choice.
 */
import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {ActivityIndicator, ScrollView, StyleSheet, Text, TextInput, View} from 'react-native'
import {liveTaskSummaryQuery} from '@/api/queries/live'
import {Button} from '@/shell/controls/button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {knownFigure} from '@/shell/looks/known-figure'
import {useLargeType} from '@/shell/looks/use-large-type'
import {numeralFont, radii, type} from '@/shell/theme'
import {HostChoice} from './host-choice'
import {useRelease} from './use-release'

/**
 * Each name is also a key of the table that yields the count in useTaskRelease, so a new option
 * needs an entry there too.
 */
const options = [
  {name: 'ten', label: '默认 10 条'},
  {name: 'custom', label: '自定义'},
  {name: 'all', label: '全部发放'},
] as const
type Option = (typeof options)[number]['name']

const ROUND = 10
/** More than any pool holds. */
const EVERYTHING = 5000

/** Chooses how many tasks go out of a room's pool, and lets them out. */
export function useTaskRelease(
  sessionId: string,
  onReleased: (released: number, taskAmounts?: number[]) => void,
) {
  // Somebody may have paid for tasks since the room last looked.
  const summary = useQuery({
    ...liveTaskSummaryQuery(sessionId),
    refetchOnMount: 'always',
    refetchInterval: 5000,
  })
  const [option, setOption] = useState<Option>('ten')
  // Kept as the text that was typed, so that the field can be empty while somebody changes the
  // number.
  const [customCount, setCustomCount] = useState('20')
  // Whatever was typed becomes a whole number of at least 1: '' gives 0 and then 1, letters give
  // NaN and then 1, '-5' ends at 1, and '12.7' becomes 12.
  const custom = Math.max(1, Math.floor(Number(customCount)) || 1)
  const count = {ten: ROUND, custom, all: EVERYTHING}[option]
  // useRelease adds busy and release, and reads the same summary query. The polling above
  // therefore also brings it the news by which it settles a release whose answer got lost.
  return {
    ...useRelease(sessionId, onReleased),
    summary,
    option,
    setOption,
    customCount,
    setCustomCount,
    count,
  }
}

type TaskReleasePageProps = ReturnType<typeof useTaskRelease> & {onBuy: () => void}

export function TaskReleasePage({
  summary,
  option,
  count,
  busy,
  release,
  onBuy,
  ...choice
}: TaskReleasePageProps) {
  const isLarge = useLargeType()
  const {total, dispatched, available, completed} = summary.data ?? {}
  // Stays undefined as long as the summary is unknown, which is not the same as an empty pool:
  // only a pool of exactly 0 disables the button. With 50 in total and 9 dispatched it is 41, and
  // it never falls below 0.
  const pool = total === undefined || dispatched === undefined ? undefined : Math.max(0, total - dispatched)
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
      {summary.isPending ? (
        <ActivityIndicator accessibilityLabel="正在加载" color="#FFFFFF" style={styles.metrics} />
      ) : (
        <View style={styles.metrics}>
          <HostTaskMetric label="任务池" value={pool} />
          <HostTaskMetric label="待抢" value={available} />
          <HostTaskMetric label="已完成" value={completed} />
        </View>
      )}
      <View role="radiogroup" aria-label="发放数量" style={[styles.options, isLarge && styles.stacked]}>
        {options.map(({name, label}) => (
          <HostChoice
            key={name}
            role="radio"
            label={label}
            selected={name === option}
            onPress={() => choice.setOption(name)}
            style={styles.option}
          />
        ))}
      </View>
      {option === 'custom' && (
        <TextInput
          accessibilityLabel="发放数量"
          placeholder="输入数量"
          placeholderTextColor="#9A9A9A"
          keyboardType="number-pad"
          maxLength={4}
          value={choice.customCount}
          onChangeText={choice.setCustomCount}
          style={styles.input}
        />
      )}
      <Button
        label={releaseLabel(count, pool)}
        icon={<SymbolView name="shippingbox.fill" size={19} tintColor="#FFFFFF" />}
        busy={busy}
        disabled={pool === 0}
        fill="#23805B"
        color="#FFFFFF"
        onPress={() => release(count)}
      />
      <Button
        label="购买任务包并定向投放"
        accessibilityLabel="购买任务包"
        icon={<SymbolView name="plus.circle.fill" size={19} tintColor="#FFFFFF" />}
        fill="#303333"
        color="#FFFFFF"
        labelStyle={type(16, '600')}
        onPress={onBuy}
      />
    </ScrollView>
  )
}

function releaseLabel(count: number, pool?: number) {
  // The server knows how many there are, also when it could not be asked yet.
  if (pool === undefined) return '发放任务'
  // Promises no more than the pool holds: with 7 left, both a count of 10 and the 5000 of 'all'
  // are shown as 7. Only the label is capped, since the press passes on the count itself.
  return pool ? `发放 ${Math.min(pool, count)} 条任务` : '暂无可发任务'
}

/**
 * The value is missing while the summary is unknown, and knownFigure decides what is shown then.
 */
function HostTaskMetric({label, value}: {label: string; value?: number}) {
  return (
    <View style={styles.metric}>
      <Text selectable style={[type(28), numeralFont.bold, styles.value]}>
        {knownFigure(value)}
      </Text>
      <Text style={[type(13), styles.label]}>{label}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  page: {gap: 14, padding: 20},
  metrics: {minHeight: 62, flexDirection: 'row', justifyContent: 'center', gap: 8},
  metric: {flex: 1, alignItems: 'center'},
  value: {color: '#FFFFFF', fontVariant: ['tabular-nums']},
  label: {color: '#BBBBBB'},
  options: {flexDirection: 'row', gap: 8},
  stacked: {flexDirection: 'column'},
  option: {flex: 1, minHeight: 52, paddingHorizontal: 6},
  input: {
    minHeight: 48,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderColor: '#656565',
    borderRadius: radii.control,
    backgroundColor: '#303333',
    fontSize: 18,
    color: '#FFFFFF',
  },
})
