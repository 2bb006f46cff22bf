/*
 * Lets a viewer pick a task package and a target area, pay, and then close the section from the
 * success dialog. SponsorSection holds the scope, the region codes and the anonymity, and gives
 * them to the purchase when the button is pressed. RegionChoice edits the codes through onChange
 * and keeps only the town being looked at; WholeRegion merely names an area that needs no codes.
 * Both read the same county query, so they share one cached answer.
 */
import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {TEST_PAYMENT} from '@/api/payment-orders'
import {countyRegionsQuery} from '@/api/queries/places'
import {MAX_TARGET_REGIONS} from '@/api/schema/live-task'
import {yuanText} from '@/api/schema/settlement'
import {Button} from '@/shell/controls/button'
import {Chips} from '@/shell/controls/chips'
import {onceATap} from '@/shell/controls/last-touch'
import {selectionHaptic} from '@/shell/controls/selection-haptic'
import {Toggle} from '@/shell/controls/toggle'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState} from '@/shell/lists/list-state'
import {StatusPill} from '@/shell/looks/status-pill'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {LiveTaskPackagePicker} from './live-task-package-picker'
import {MoneyNotice, SectionHead} from './live-task-parts'
import {taskColors} from './task-colors'
import {useLiveTaskPackage} from './use-live-task-package'
import {useSponsorship} from './use-sponsorship'

/**
 * Stands in the order of the radio buttons. The keys go to the purchase as they are, and `as
 * const` keeps them literal, so that Scope can be derived from this list.
 */
const scopes = [
  {key: 'village', label: '多个村', detail: '按村精准投放'},
  {key: 'town', label: '多个乡镇', detail: '覆盖所选乡镇'},
  {key: 'county_seat', label: '县城城区', detail: '仅城区与社区'},
  {key: 'county', label: '全县域', detail: '城区、乡镇和村'},
] as const
type Scope = (typeof scopes)[number]['key']

/** Where somebody pays for a batch of tasks, and says where they go. */
export function SponsorSection({sessionId, onClose}: {sessionId: string; onClose: () => void}) {
  const {colors, scheme} = useAppTheme()
  const {fill, ink, soft} = taskColors[scheme]
  // One selection serves both the picker, which changes it, and the pay button below, which reads
  // the package and its price from it.
  const selection = useLiveTaskPackage()
  const [anonymous, setAnonymous] = useState(false)
  // The whole county needs no region codes, so at first a package is the only choice still
  // missing.
  const [targetScope, setTargetScope] = useState<Scope>('county')
  const [regionCodes, setRegionCodes] = useState<string[]>([])
  // These two scopes need at least one code; the other two are complete with an empty list.
  const isByRegion = targetScope === 'town' || targetScope === 'village'
  const {selected: offer, query} = selection

  const purchase = useSponsorship({
    sessionId,
    failure: '支付未完成',
    // The amount and the area in the dialog come from the finished purchase, not from what is
    // selected on the screen by then. Buying alone does not close the section: onClose waits for
    // the dialog's button.
    onBought: ({amount, targetSummary, taskCount}) =>
      showDialog(
        '认领成功',
        `已出资 ¥${yuanText(amount * 100)}，将在${targetSummary}定向投放 ${taskCount} 条助力任务。`,
        [{text: '完成', onPress: onClose}],
      ),
  })

  // Codes of one scope mean nothing in another: a ticked town must not be sent as a village. The
  // list is therefore emptied together with the change of scope, and React renders both at once.
  function chooseScope(scope: Scope) {
    selectionHaptic()
    setTargetScope(scope)
    setRegionCodes([])
  }

  // RegionChoice is keyed by the scope, so going from towns to villages mounts it anew and it
  // forgets which town was open. The pay button stays disabled without a package, after a failed
  // package query, or when a region scope has no codes: `village` with an empty list is refused,
  // `county` with the same list is not.
  return (
    <View style={styles.section}>
      <SectionHead title="认领一批任务" line="现金出资，由平台生成并审核助力任务" />
      <LiveTaskPackagePicker selection={selection} disabled={purchase.busy} />
      <SectionHead title="定向投放范围" line="最大为一个县域；县城城区不包含下辖乡镇和村" />
      <View role="radiogroup" aria-label="定向投放范围" style={styles.scopes}>
        {scopes.map(({key, label, detail}) => {
          const isChosen = key === targetScope
          // The style callback receives a `pressed` of its own, which is why the theme's style of
          // that name is imported as `underFinger`.
          return (
            <Pressable
              key={key}
              role="radio"
              aria-checked={isChosen}
              onPress={() => chooseScope(key)}
              style={({pressed}) => [
                styles.scope,
                isChosen
                  ? [styles.chosen, {borderColor: ink, backgroundColor: soft}]
                  : {borderColor: colors.separator},
                pressed && underFinger,
              ]}
            >
              <Text style={[type(17, '600'), {color: colors.text}]}>{label}</Text>
              <Text style={[type(13), {color: colors.secondaryText}]}>{detail}</Text>
            </Pressable>
          )
        })}
      </View>
      {isByRegion ? (
        <RegionChoice
          key={targetScope}
          byVillage={targetScope === 'village'}
          codes={regionCodes}
          onChange={setRegionCodes}
        />
      ) : (
        <WholeRegion isSeat={targetScope === 'county_seat'} />
      )}
      <View style={styles.row}>
        <View style={styles.words}>
          <Text style={[type(17), {color: colors.text}]}>匿名展示</Text>
          <Text style={[type(14), {color: colors.secondaryText}]}>直播间不显示你的昵称</Text>
        </View>
        <Toggle label="匿名展示" value={anonymous} onChange={setAnonymous} fill={fill} />
      </View>
      <MoneyNotice />
      <Text style={[type(14), {color: colors.secondaryText}]}>{TEST_PAYMENT}</Text>
      <Button
        label={offer ? `微信支付 ¥${yuanText(offer.amount * 100)}` : '请选择任务套餐'}
        fill={fill}
        color="#FFFFFF"
        busy={purchase.busy}
        disabled={!offer || query.isError || (isByRegion && !regionCodes.length)}
        onPress={() => purchase.run({offer, anonymous, targetScope, regionCodes})}
      />
    </View>
  )
}

/**
 * `codes` belongs to the parent. RegionChoice never alters the array but answers each change with
 * a new one.
 */
type RegionChoiceProps = {byVillage: boolean; codes: string[]; onChange: (codes: string[]) => void}

/** Towns or villages to tick. Those of one town stay ticked while another one is shown. */
function RegionChoice({byVillage, codes, onChange}: RegionChoiceProps) {
  const {colors, scheme} = useAppTheme()
  const {fill} = taskColors[scheme]
  const query = useQuery(countyRegionsQuery)
  const county = query.data
  // Stays undefined until a tab is pressed; which town is open follows from it below.
  const [townCode, setTownCode] = useState<string>()
  // The county seat is left out of the towns, as it has a scope of its own.
  const towns = county?.towns.filter(({code}) => code !== county.countySeatCode) ?? []
  // Falls back to the first town before any tab is pressed, and also when the remembered code is
  // no longer in the list. With towns A and B and nothing remembered, A is open.
  const town = towns.find(({code}) => code === townCode) ?? towns[0]
  // By village the chips are the villages of the open town, otherwise the towns themselves. A
  // county without towns gives an empty list.
  const regions = (byVillage ? town?.villages : towns) ?? []

  function toggle(code: string) {
    // Taking a tick back works at the limit too; only adding is held to it, and one more tap there
    // changes nothing.
    if (codes.includes(code)) onChange(codes.filter((other) => other !== code))
    else if (codes.length < MAX_TARGET_REGIONS) onChange([...codes, code])
  }

  // Stands after all hooks, since React needs the same hooks in each render. Loading and failure
  // are both left to ListState.
  if (!county) return <ListState query={query} failed={{title: '乡镇没有加载出来'}} />
  // The line at the bottom counts the ticks of all towns, so it can say 5 while the open town
  // shows only 2.
  return (
    <View style={styles.regions}>
      {byVillage && (
        <Chips
          tabs
          label="乡镇"
          layout="scroll"
          names={towns.map(({code}) => code)}
          labelOf={(code) => towns.find((one) => one.code === code)?.name ?? ''}
          selected={town?.code}
          onSelect={setTownCode}
          fill={fill}
          color="#FFFFFF"
        />
      )}
      <View style={styles.choices}>
        {regions.map(({code, name}) => (
          <RegionChip key={code} name={name} chosen={codes.includes(code)} onPress={() => toggle(code)} />
        ))}
      </View>
      <Text style={[type(14), {color: colors.secondaryText}]}>
        {`已选择 ${codes.length} 个地区，最多 ${MAX_TARGET_REGIONS} 个`}
      </Text>
    </View>
  )
}

type RegionChipProps = {name: string; chosen: boolean; onPress: () => void}

/** Keeps its width when it is chosen: the next one must not move away under the finger. */
function RegionChip({name, chosen, onPress}: RegionChipProps) {
  const {colors, scheme} = useAppTheme()
  const {fill} = taskColors[scheme]
  // The check mark lies outside the layout: it starts at 6 and is 13 wide, so it ends at 19,
  // within the padding of 22 and clear of the name. The border is 1 wide in both states, for the
  // same steady width.
  return (
    <Pressable
      role="checkbox"
      aria-checked={chosen}
      onPress={onceATap(onPress)}
      style={({pressed}) => [
        styles.choice,
        chosen ? {backgroundColor: fill, borderColor: fill} : {borderColor: colors.separator},
        pressed && underFinger,
      ]}
    >
      {chosen && <SymbolView name="checkmark" size={13} tintColor="#FFFFFF" style={styles.check} />}
      <Text style={[type(16, '600'), {color: chosen ? '#FFFFFF' : colors.text}]}>{name}</Text>
    </Pressable>
  )
}

/**
 * Stands in for RegionChoice when the scope is the seat or the whole county. Until the county is
 * loaded, only the general words are shown, without its name in front.
 */
function WholeRegion({isSeat}: {isSeat: boolean}) {
  const {colors} = useAppTheme()
  const {data: county} = useQuery(countyRegionsQuery)
  return (
    <View style={[styles.row, styles.whole, {backgroundColor: colors.elevated}]}>
      <SymbolView name={isSeat ? 'building.2.fill' : 'map.fill'} size={22} tintColor={colors.secondaryText} />
      <Text style={[type(16, '600'), styles.words, {color: colors.text}]}>
        {`${county?.countyName ?? ''}${isSeat ? '县城城区' : '全县域'}`}
      </Text>
      <StatusPill label={isSeat ? '仅城区' : '最大范围'} />
    </View>
  )
}

/**
 * A basis of 45% puts two scopes in a row, as a third would need 135%. `chosen` must follow
 * `scope` in the style list, so that its border of 2 replaces the one of 1.
 */
const styles = StyleSheet.create({
  section: {gap: 16},
  scopes: {flexDirection: 'row', flexWrap: 'wrap', gap: 10},
  scope: {
    flexGrow: 1,
    flexBasis: '45%',
    minHeight: 72,
    justifyContent: 'center',
    gap: 2,
    borderWidth: 1,
    borderRadius: radii.control,
    paddingHorizontal: 14,
    paddingVertical: 10,
  },
  chosen: {borderWidth: 2},
  regions: {gap: 12},
  choices: {flexDirection: 'row', flexWrap: 'wrap', gap: 8},
  choice: {
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: radii.round,
    paddingHorizontal: 22,
    paddingVertical: 8,
  },
  check: {position: 'absolute', left: 6},
  row: {flexDirection: 'row', alignItems: 'center', gap: 12},
  whole: {borderRadius: radii.control, padding: 14},
  words: {flex: 1, gap: 2},
})
