/*
 * Lets a buyer choose a task package in two steps, first the reward range and then the number of
 * tasks, and breaks down the price of the result. The choice is not kept here: `selection` carries
 * the query, the chosen values and their setters, and a press calls a setter and waits for new
 * props. Until packages have arrived, a spinner or a retry button takes the place of the whole
 * picker.
 */
import type {ReactNode} from 'react'
import {ActivityIndicator, Pressable, StyleSheet, Text, View} from 'react-native'
import {yuanText} from '@/api/schema/settlement'
import {CappedText} from '@/shell/looks/capped-text'
import {numeralFont, pressed as underFinger, type, useAppTheme} from '@/shell/theme'
import type {LiveTaskPackageSelection} from './use-live-task-package'

type LiveTaskPackagePickerProps = {
  selection: LiveTaskPackageSelection
  disabled?: boolean
  /** On the dark glass of a live room. */
  dark?: boolean
}

/**
 * Has the same keys as the theme colours read here, so either can serve as `inks` below.
 */
const darkInks = {text: '#FFFFFF', secondaryText: '#BBBBBB', separator: '#656565', surface: '#303333'}

/** The server offers each reward at least in this size. */
const SMALLEST_COUNT = 10

/** The packages by reward and number of tasks, with what the chosen one costs. */
export function LiveTaskPackagePicker({
  selection,
  disabled = false,
  dark = false,
}: LiveTaskPackagePickerProps) {
  const {colors, isDark} = useAppTheme()
  // `dark` overrides the theme: over a live room the glass is dark even when the app is in its
  // light scheme.
  const inks = dark ? darkInks : colors
  // A package is identified by its tier and its count together, and `selected` is the offer with
  // its prices. It may be missing, and then the price rows are left out.
  const {query, rewardTier, taskCount, selected, setRewardTier, setTaskCount} = selection
  const {data: packages} = query
  const secondary = {color: inks.secondaryText}

  // The test is for missing data, not for an error. If packages were loaded once and a later
  // request fails, the query keeps them and the picker stays usable.
  if (!packages)
    return query.isError ? (
      <Pressable
        accessibilityRole="button"
        onPress={() => void query.refetch()}
        style={({pressed}) => [styles.notice, pressed && underFinger]}
      >
        <Text style={[type(16, '600'), {color: inks.text}]}>套餐加载失败，点击重试</Text>
      </Pressable>
    ) : (
      <View style={styles.notice}>
        <ActivityIndicator accessibilityLabel="加载任务套餐" color={inks.text} />
      </View>
    )

  // Both rows below are cut from the same flat list. The first keeps the offers of 10 tasks, which
  // gives one option per reward tier; a tier without such an offer would not appear. The second
  // keeps the offers of the chosen tier, one per count. The service fee's percentage is its share
  // of the full price: a fee of 20 in an amount of 100 reads as 20%.
  const option = {disabled, inks, isDark: dark || isDark}
  return (
    <View style={styles.picker}>
      <Text style={[styles.label, {color: inks.text}]}>每条奖励范围</Text>
      <View role="radiogroup" aria-label="每条奖励范围" style={styles.row}>
        {packages
          .filter((offer) => offer.taskCount === SMALLEST_COUNT)
          .map((offer) => (
            <PackageOption
              key={offer.rewardTier}
              {...option}
              selected={offer.rewardTier === rewardTier}
              onPress={() => setRewardTier(offer.rewardTier)}
            >
              <CappedText largest={1.3} style={[styles.name, {color: inks.text}]}>
                {`¥${offer.rewardMin}-${offer.rewardMax}`}
              </CappedText>
              <CappedText largest={1.3} style={[type(13), secondary]}>
                每条任务
              </CappedText>
            </PackageOption>
          ))}
      </View>
      <Text style={[styles.label, {color: inks.text}]}>任务数量 · 套餐价</Text>
      <View role="radiogroup" aria-label="任务数量" style={styles.row}>
        {packages
          .filter((offer) => offer.rewardTier === rewardTier)
          .map((offer) => (
            <PackageOption
              key={offer.taskCount}
              {...option}
              selected={offer.taskCount === taskCount}
              onPress={() => setTaskCount(offer.taskCount)}
            >
              <CappedText largest={1.3} style={[styles.name, {color: inks.text}]}>
                {`${offer.taskCount} 条`}
              </CappedText>
              <CappedText largest={1.3} style={[styles.price, {color: inks.text}]}>
                {`¥${offer.amount}`}
              </CappedText>
            </PackageOption>
          ))}
      </View>
      {selected && (
        <View style={styles.prices}>
          <PriceRow label="任务奖励合计" amount={selected.rewardBudget} color={inks.secondaryText} />
          <PriceRow
            label={`服务费（${Math.round((selected.serviceFee / selected.amount) * 100)}%，已含）`}
            amount={selected.serviceFee}
            color={inks.secondaryText}
          />
          <PriceRow label="实付金额" amount={selected.amount} color={inks.text} />
        </View>
      )}
    </View>
  )
}

/**
 * Only the two inks for an unselected option are asked for, because the text colours are set by
 * the children.
 */
type PackageOptionProps = {
  selected: boolean
  disabled: boolean
  isDark: boolean
  inks: Pick<typeof darkInks, 'separator' | 'surface'>
  onPress: () => void
  children: ReactNode
}

function PackageOption({selected, disabled, isDark, inks, onPress, children}: PackageOptionProps) {
  // Selected options have the same green border in both schemes, but the fill must suit the text
  // on it: dark green under white text, pale green under the light theme's text. The look is
  // applied after `styles.option` and before the pressed style.
  const look = selected
    ? {borderColor: '#32A67B', backgroundColor: isDark ? '#234A3B' : '#EAF7F0'}
    : {borderColor: inks.separator, backgroundColor: inks.surface}
  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      disabled={disabled}
      onPress={onPress}
      style={({pressed}) => [styles.option, look, pressed && underFinger]}
    >
      {children}
    </Pressable>
  )
}

/**
 * Amounts are in yuan and `yuanText` is given hundredths, so 12.5 goes in as 1250. The label takes
 * the free width, which lines the amounts up at the right edge.
 */
function PriceRow({label, amount, color}: {label: string; amount: number; color: string}) {
  return (
    <View style={styles.priceRow}>
      <Text style={[type(15), styles.fill, {color}]}>{label}</Text>
      <Text style={[styles.amount, {color}]}>{`¥${yuanText(amount * 100)}`}</Text>
    </View>
  )
}

/**
 * `flex: 1` on an option gives those in a row equal widths however many there are, and the small
 * horizontal padding leaves room for the text.
 */
const styles = StyleSheet.create({
  picker: {gap: 10},
  notice: {minHeight: 72, alignItems: 'center', justifyContent: 'center'},
  label: type(15, '600'),
  row: {flexDirection: 'row', gap: 8},
  option: {
    flex: 1,
    minHeight: 72,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    borderWidth: 1,
    borderRadius: 8,
    paddingHorizontal: 2,
    paddingVertical: 8,
  },
  name: {...type(15), ...numeralFont.bold},
  price: {...type(16), ...numeralFont.bold, fontVariant: ['tabular-nums']},
  prices: {gap: 6, paddingTop: 4},
  priceRow: {flexDirection: 'row', alignItems: 'center', gap: 12},
  fill: {flex: 1},
  amount: {...type(16), ...numeralFont.semibold, fontVariant: ['tabular-nums']},
})
