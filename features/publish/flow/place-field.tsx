/*
 * Lets somebody pick a place as county, town and village, and hands it on as one joined text. The
 * field shows the current text and opens a sheet; inside, PlaceSteps keeps the half-made choice to
 * itself. The parent hears of it once, when a village is chosen, and the sheet closes then.
 * Closing it earlier leaves the location as it was. Field and sheet use the same query, so the
 * list fetched ahead by the field is what the sheet reads.
 */
import {usePrefetchQuery, useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {FlatList, Pressable, StyleSheet, Text, View} from 'react-native'
import {countyRegionsQuery} from '@/api/queries/places'
import {Chips} from '@/shell/controls/chips'
import {mayLeadOn} from '@/shell/controls/last-touch'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState} from '@/shell/lists/list-state'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {Sheet} from '@/shell/windows/sheet'

/**
 * Joins the three names and also splits a stored location again. Changing it would keep older
 * texts from being taken apart.
 */
const SEPARATOR = ' · '
/**
 * The index in this list is the step number: 0 county, 1 town, 2 village. The path and the options
 * below use the same order.
 */
const steps = ['县', '乡镇', '村']

type PlaceFieldProps = {location: string; onChange: (location: string) => void}

/** Where something is to be done: a village of the county, chosen step by step. */
export function PlaceField({location, onChange}: PlaceFieldProps) {
  const {colors} = useAppTheme()
  const [isOpen, setIsOpen] = useState(false)
  // The list comes over a weak signal while somebody still writes.
  usePrefetchQuery(countyRegionsQuery)
  return (
    <View style={styles.field}>
      <Text style={[type(15, '600'), {color: colors.text}]}>地点</Text>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="选择地点"
        onPress={() => setIsOpen(true)}
        style={({pressed}) => [
          styles.value,
          {borderColor: colors.separator, backgroundColor: colors.elevated},
          pressed && underFinger,
        ]}
      >
        <Text style={[type(16), styles.fill, {color: location ? colors.text : colors.tertiaryText}]}>
          {location || '请选择县、乡镇和村'}
        </Text>
        <SymbolView name="chevron.right" size={18} tintColor={colors.tertiaryText} />
      </Pressable>
      <Sheet open={isOpen} onClose={() => setIsOpen(false)} title="选择服务地点" height="72%">
        <PlaceSteps
          location={location}
          onChoose={(chosen) => {
            // Runs for a complete choice only, as PlaceSteps calls onChoose at its last step.
            onChange(chosen)
            setIsOpen(false)
          }}
        />
      </Sheet>
    </View>
  )
}

/**
 * Walks through the steps with two pieces of state: the chosen names and the step on show.
 * Everything else is derived from them and the loaded regions on each render.
 */
function PlaceSteps({location, onChoose}: {location: string; onChoose: (location: string) => void}) {
  const {colors} = useAppTheme()
  const regions = useQuery(countyRegionsQuery)
  // The defaults let the lines below run before the regions have arrived; ListState stands between
  // them and the list.
  const {countyName = '', countyCode = '', towns = []} = regions.data ?? {}
  // Read once, at mount. 'A · B · C' splits into three, and slice(1) drops the county, leaving
  // town B and village C. An empty location leaves an empty list, and both names fall back to ''.
  const [[town = '', village = ''], setPath] = useState(() => location.split(SEPARATOR).slice(1))
  // Starts at the towns, because there is just one county to choose from.
  const [step, setStep] = useState(1)
  // Found by name, as the location text carries no codes. It stays undefined while the regions
  // load or when no town has that name, and the village chip is then disabled.
  const chosenTown = towns.find(({name}) => name === town)
  const path = [countyName, town, village]
  // One list per step, picked by its index. The single county is wrapped in an array so that the
  // same FlatList can show it.
  const options = [[{code: countyCode, name: countyName}], towns, chosenTown?.villages ?? []][step]

  // Takes a tap on a row. From step 1, tapping B makes the path [B], which clears any earlier
  // village, and moves to step 2; tapping C there sends 'A · B · C' out.
  function choose(name: string) {
    // The next step has its names at the same place.
    if (!mayLeadOn()) return
    if (step === 2) return onChoose([countyName, town, name].join(SEPARATOR))
    // A county tap empties both names, since town and village belong under it.
    setPath(step === 1 ? [name] : [])
    setStep(step + 1)
  }

  return (
    <View style={styles.fill}>
      <Text numberOfLines={1} style={[type(15), styles.path, {color: colors.secondaryText}]}>
        {path.filter(Boolean).join(SEPARATOR) || '请选择'}
      </Text>
      <Chips
        tabs
        names={steps}
        labelOf={(name) => path[steps.indexOf(name)] || `选${name}`}
        selected={steps[step]}
        onSelect={(name) => setStep(steps.indexOf(name))}
        isDisabled={(name) => name === '村' && !chosenTown}
        style={styles.steps}
        chipStyle={styles.step}
        labelStyle={type(15, '600')}
      />
      <ListState query={regions} failed={{title: '地点加载失败'}}>
        {() => (
          <FlatList
            // Each step starts at its top.
            key={`${step} ${town}`}
            data={options}
            keyExtractor={({code}) => code}
            initialNumToRender={14}
            style={styles.fill}
            ListEmptyComponent={
              <Text style={[type(16), styles.empty, {color: colors.secondaryText}]}>
                暂无村庄数据，请选择其他乡镇
              </Text>
            }
            renderItem={({item: {name}}) => (
              <Pressable
                accessibilityRole="button"
                onPress={() => choose(name)}
                style={({pressed}) => [
                  styles.option,
                  {borderBottomColor: colors.separator},
                  pressed && underFinger,
                ]}
              >
                <Text style={[type(17), styles.fill, {color: colors.text}]}>{name}</Text>
                <SymbolView
                  name={name === path[step] ? 'checkmark' : 'chevron.right'}
                  size={18}
                  tintColor={name === path[step] ? colors.tint : colors.tertiaryText}
                />
              </Pressable>
            )}
          />
        )}
      </ListState>
    </View>
  )
}

/**
 * The path and the chips must not shrink; the list below takes the height that is left through
 * fill.
 */
const styles = StyleSheet.create({
  field: {gap: 8},
  value: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 14,
    paddingVertical: 6,
    borderWidth: 1,
    borderRadius: radii.control,
  },
  fill: {flex: 1},
  path: {flexShrink: 0, paddingHorizontal: 20},
  steps: {flexShrink: 0, gap: 8, paddingHorizontal: 20, paddingVertical: 12},
  step: {minWidth: 72, paddingHorizontal: 14},
  option: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    marginHorizontal: 20,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  empty: {textAlign: 'center', paddingVertical: 40},
})
