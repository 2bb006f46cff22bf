/*
 * Sells a package of tasks for a live room, with an area that may mix the county seat, whole towns
 * and single villages. useTaskPurchase holds all choices and is called outside the page, so they
 * last as long as its caller, even when the page itself is not mounted. TaskPurchasePage takes the
 * hook's result as its props and hands it on whole to RegionPicker. The rules for combining codes
 * come from withPlace and withSeat, and each press stores the list they return.
 */
import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {ActivityIndicator, ScrollView, StyleSheet, Text, View} from 'react-native'
import {TEST_PAYMENT} from '@/api/payment-orders'
import {countyRegionsQuery} from '@/api/queries/places'
import {type LiveTaskSponsorship, MAX_TARGET_REGIONS} from '@/api/schema/live-task'
import {yuanText} from '@/api/schema/settlement'
import {selectionTick} from '@/platform/screen/haptics'
import {Button} from '@/shell/controls/button'
import {Toggle} from '@/shell/controls/toggle'
import {SymbolView} from '@/shell/icons/symbol-view'
import {RefreshFailed} from '@/shell/lists/list-state'
import {type} from '@/shell/theme'
import {showDialog} from '@/shell/windows/dialog'
import {HostChoice} from './host-choice'
import {LiveTaskPackagePicker} from './live-task-package-picker'
import {townLabel, withPlace, withSeat} from './target-regions'
import {useLiveTaskPackage} from './use-live-task-package'
import {useSponsorship} from './use-sponsorship'

/**
 * Only `mixed` carries region codes; the other two name their area completely.
 */
const scopes = [
  {name: 'mixed', label: '自定义区域'},
  {name: 'county_seat', label: '县城城区'},
  {name: 'county', label: '全县域'},
] as const
type Scope = (typeof scopes)[number]['name']

/** Chooses a package of tasks and whom they are for, and buys it. */
export function useTaskPurchase(
  sessionId: string,
  isShown: boolean,
  onBought: (sponsorship: LiveTaskSponsorship) => void,
  done: () => void,
) {
  // Both queries are told whether the page is shown. The regions are not fetched before that,
  // though an answer already in the cache can still be read.
  const selection = useLiveTaskPackage(isShown)
  const regions = useQuery({...countyRegionsQuery, enabled: isShown})
  const [targetScope, setTargetScope] = useState<Scope>('county')
  const [regionCodes, setRegionCodes] = useState<string[]>([])
  const [townCode, setTownCode] = useState<string>()
  const [anonymous, setAnonymous] = useState(false)
  const {busy, run} = useSponsorship({sessionId, failure: '购买失败', onBought, done})
  return {
    selection,
    regions,
    targetScope,
    // Emptying the codes keeps the towns of a mixed choice from being sent along with `county` or
    // `county_seat`.
    chooseScope(scope: Scope) {
      setTargetScope(scope)
      setRegionCodes([])
      selectionTick()
    },
    regionCodes,
    setRegionCodes,
    townCode,
    setTownCode,
    anonymous,
    setAnonymous,
    busy,
    // Takes the choices as they stand in the latest render. The promise is dropped here, so
    // callers learn of the result through `busy`, `onBought` and `done`.
    buy: () => void run({offer: selection.selected, anonymous, targetScope, regionCodes}),
  }
}
/**
 * Derived from the hook, so a field added to its result reaches the page and the picker without a
 * second declaration.
 */
type TaskPurchase = ReturnType<typeof useTaskPurchase>

export function TaskPurchasePage(purchase: TaskPurchase) {
  const {selection, regions, targetScope, chooseScope, regionCodes, anonymous, setAnonymous, busy, buy} =
    purchase
  const {selected} = selection
  // A mixed area needs at least one code before it can be paid for, while the other scopes pass
  // with an empty list. The price is in yuan and yuanText takes hundredths: 30 goes in as 3000.
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <LiveTaskPackagePicker dark selection={selection} disabled={busy} />
      <View role="radiogroup" aria-label="投放区域" style={styles.section}>
        <Text style={[type(15, '600'), styles.ink]}>投放区域</Text>
        <View style={styles.row}>
          {scopes.map(({name, label}) => (
            <HostChoice
              key={name}
              role="radio"
              label={label}
              selected={name === targetScope}
              onPress={() => chooseScope(name)}
              style={styles.scope}
            />
          ))}
        </View>
      </View>
      {targetScope === 'mixed' && <RegionPicker {...purchase} />}
      {targetScope === 'county' && (
        <View style={styles.summary}>
          <SymbolView name="map.fill" size={18} tintColor="#5CC79B" />
          <Text style={[type(14), styles.fill, styles.ink]}>
            {regions.data?.countyName}全县域（不可叠加其他范围）
          </Text>
        </View>
      )}
      <View style={styles.summary}>
        <View style={styles.fill}>
          <Text style={[type(15, '600'), styles.ink]}>匿名展示</Text>
          <Text style={[type(13), styles.secondary]}>直播间不显示购买人昵称</Text>
        </View>
        <Toggle label="匿名展示" value={anonymous} onChange={setAnonymous} fill="#32A67B" />
      </View>
      <Text style={[type(14), styles.secondary]}>{TEST_PAYMENT}</Text>
      <Button
        label={selected ? `微信支付 ¥${yuanText(selected.amount * 100)}` : '请选择任务套餐'}
        busy={busy}
        disabled={!selected || (targetScope === 'mixed' && !regionCodes.length)}
        fill="#23805B"
        color="#FFFFFF"
        onPress={buy}
      />
    </ScrollView>
  )
}

function RegionPicker({regions, regionCodes, setRegionCodes, townCode, setTownCode}: TaskPurchase) {
  // Until the regions arrive there are no towns, so neither the tabs nor the villages below are
  // drawn.
  const {countySeatCode = '', towns = []} = regions.data ?? {}
  // The seat has a button of its own in front of the towns and would otherwise appear twice.
  const shown = towns.filter(({code}) => code !== countySeatCode)
  // Taken from `shown` itself, so the tabs can compare by identity. The first town is open until
  // another one is pressed.
  const town = shown.find(({code}) => code === townCode) ?? shown[0]

  // Called without a village it means the whole town.
  function choose(village?: string) {
    // withPlace answers undefined only when the list would grow too long. An empty list is truthy,
    // so taking back the last code is stored and does not open the dialog about the limit.
    const next = town && withPlace(regionCodes, town, village)
    if (next) setRegionCodes(next)
    else showDialog('选择数量已达上限', `最多选择 ${MAX_TARGET_REGIONS} 个地区，可选择乡镇全部村。`)
  }

  // A whole town is one code, yet all its villages are drawn as selected. Pressing one of them
  // then narrows the choice: the town's code goes and that village takes its place. The seat
  // button goes through withSeat, which leaves the list as it is at the limit, without a dialog.
  return (
    <View style={styles.section}>
      <Text style={[type(14, '600'), styles.secondary]}>乡镇 / 县城</Text>
      <View style={styles.row}>
        <HostChoice
          label="县城城区"
          selected={regionCodes.includes(countySeatCode)}
          onPress={() => countySeatCode && setRegionCodes(withSeat(regionCodes, countySeatCode))}
        />
        {shown.map((one) => (
          <HostChoice
            key={one.code}
            role="tab"
            label={townLabel(regionCodes, one)}
            selected={one === town}
            onPress={() => setTownCode(one.code)}
          />
        ))}
      </View>
      {town && (
        <>
          <Text style={[type(14, '600'), styles.secondary]}>{town.name} · 下辖村</Text>
          <View style={styles.row}>
            <HostChoice label="全部" selected={regionCodes.includes(town.code)} onPress={() => choose()} />
            {town.villages.map(({code, name}) => (
              <HostChoice
                key={code}
                label={name}
                selected={regionCodes.includes(town.code) || regionCodes.includes(code)}
                onPress={() => choose(code)}
              />
            ))}
          </View>
        </>
      )}
      {regions.isPending && <ActivityIndicator accessibilityLabel="正在加载" color="#FFFFFF" />}
      {!regions.data && <RefreshFailed query={regions} title="乡镇没有加载出来" retry="重试" />}
    </View>
  )
}

/**
 * With a basis of 45% two scopes share a row, and the third grows over the next one.
 */
const styles = StyleSheet.create({
  page: {gap: 18, padding: 20},
  section: {gap: 10},
  row: {flexDirection: 'row', flexWrap: 'wrap', gap: 8},
  scope: {flexGrow: 1, flexBasis: '45%', minHeight: 52},
  summary: {flexDirection: 'row', alignItems: 'center', gap: 10},
  fill: {flex: 1},
  ink: {color: '#FFFFFF'},
  secondary: {color: '#BBBBBB'},
})
