/*
 * Leads a person through the parts of an address one level at a time, then looks up the last part
 * as points on the map. `goOn` takes each step: below the last level it moves one level down, at
 * the last it searches. The points found live in `places`, and `choice` is an index into them.
 * `save` joins the chosen point to the address and hands both to `onSave`. Typing, going back and
 * going on first call `forget`, so points found for one name cannot be saved under another.
 */
import {type RefObject, useEffect, useEffectEvent, useRef, useState} from 'react'
import {
  ActivityIndicator,
  Keyboard,
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  TextInput,
  View,
} from 'react-native'
import type {VillageLocation} from '@/api/schema/land/land-parcel'
import {failureText} from '@/api/wire/failure-text'
import {SEPARATOR, unbroken} from '@/features/land/unbroken'
import {MapGlassSurface} from '@/features/land/map-glass-surface'
import {chosen} from '@/shell/controls/chosen'
import {mayLeadOn} from '@/shell/controls/last-touch'
import {ArrowRight, Check, Search} from '@/shell/icons/glyphs'
import {pressed as underFinger, radii, textSelectionColors, type, useAppTheme} from '@/shell/theme'
import {
  addressOf,
  blankVillageAddress,
  fieldAt,
  mustBeChosen,
  placesOfVillage,
  suggestVillages,
  type VillageAddress,
  villageFields,
  type VillagePlace,
  withLevel,
} from './village-address'

/**
 * At this index `goOn` searches instead of moving down a level.
 */
const LAST_LEVEL = villageFields.length - 1

type VillagePickerProps = {
  blurTarget: RefObject<View | null>
  /** Where it begins. */
  home?: VillageLocation | null
  /** The next level is there to choose from, a search has ended, or the button that saves is ready above. */
  onNews: () => void
  /** May throw a sentence for the person, and then stays as it is. */
  onSave: (village: VillageLocation) => void
}

/** Finds the village of the person, from the province down. */
export function VillagePicker({blurTarget, home, onNews, onSave}: VillagePickerProps) {
  const {colors, scheme, isDark} = useAppTheme()
  const [address, setAddress] = useState<VillageAddress>(home ?? blankVillageAddress)
  // Begins at the first level even when `home` has filled in the address; the known names then
  // stand in the fields as the person goes down.
  const [level, setLevel] = useState(0)
  const [busy, setBusy] = useState(false)
  const [message, setMessage] = useState('')
  const [places, setPlaces] = useState<VillagePlace[]>([])
  // An index into `places`, so the two are reset together. 0 is a real choice, which is why it is
  // compared with undefined and not tested for truth.
  const [choice, setChoice] = useState<number>()
  const suggestionRow = useRef<ScrollView>(null)
  /** What a search finds counts only while nothing else has begun. */
  const search = useRef(0)

  const {key, label} = fieldAt(level)
  const text = address[key]
  const isLast = level === LAST_LEVEL
  const place = choice === undefined ? undefined : places[choice]
  const canSave = isLast && place !== undefined
  const isAsked = mustBeChosen(places, address)
  const suggestions = suggestVillages(address, level, home)

  // Leaving the page makes a running search stale, so its answer sets no state afterwards. `void`
  // keeps the cleanup from returning the number.
  useEffect(() => () => void search.current++, [])
  // Calls the newest `onNews` without being a dependency, so a new function from the parent does
  // not run the effect below again.
  const tellNews = useEffectEvent(onNews)
  useEffect(() => {
    // Silent while a search runs, and told once `busy` falls back to false. It also runs on mount.
    if (!busy) tellNews()
  }, [level, busy, choice])
  // Another level or text gives other suggestions, so the row starts again from its left end.
  useEffect(() => suggestionRow.current?.scrollTo({x: 0, animated: false}), [level, text])

  // Clears everything that hangs on the address as it was. Raising the counter makes a running
  // search stale, and a stale search leaves `busy` alone, so it has to be reset here.
  function forget() {
    search.current++
    setBusy(false)
    setMessage('')
    setPlaces([])
    setChoice(undefined)
  }

  /** People write a part of the name: what will be kept is the whole, and stands in the field before it is. */
  function choose(found: VillagePlace[], index: number) {
    // A place without a name leaves the typed text as it is. The update takes a function because
    // `goOn` calls this after an await, when the `address` it closed over is older than the one it
    // has set.
    const village = found[index]?.name
    if (village) setAddress((typed) => ({...typed, village}))
    setChoice(index)
  }

  function save(location: VillagePlace) {
    // The button that searches turns into the one that saves without moving, so a press that
    // `mayLeadOn` refuses must not save.
    if (!mayLeadOn()) return
    const {latitude, longitude} = location
    try {
      // The coordinates come last, so they win over any of the same name from `addressOf`.
      onSave({...addressOf(location, address), latitude, longitude})
    } catch (error) {
      // Reached when `onSave` throws before it returns. Places and choice stay, so the person can
      // press again.
      setMessage(failureText(error, '保存失败，请重试'))
    }
  }

  // A suggestion passes its own name; the button and the keyboard pass nothing and send what
  // stands in the field.
  async function goOn(entered = text) {
    const trimmed = entered.trim()
    // The next level has its choices at the same place.
    if (!trimmed || busy || !mayLeadOn()) return
    // Kept in a variable because `address` does not change within this call, and the search below
    // needs the new one.
    const next = withLevel(address, level, trimmed)
    forget()
    setAddress(next)
    if (!isLast) return setLevel(level + 1)

    Keyboard.dismiss()
    setBusy(true)
    // Read after `forget`, which raises the counter. Read before it, the number would already be
    // old and the search would throw away its own answer.
    const current = search.current
    try {
      const found = await placesOfVillage(next)
      // The person may have typed, gone back or left during the wait; the answer then belongs to
      // an address no longer shown.
      if (search.current !== current) return
      const asks = mustBeChosen(found, next)
      setPlaces(found)
      // An answer that raises no question is chosen at once, which turns the button from searching
      // to saving.
      if (!asks) choose(found, 0)
      // Several points ask for a choice. A single point that still has to be confirmed is
      // announced with its region, as a village of the same name elsewhere.
      if (found.length > 1) setMessage('找到多个位置，请选择对应的村庄')
      else if (asks)
        setMessage(`${next.town}没有找到这个村，${found[0]?.region}有同名的，请确认是不是您的村庄`)
    } catch (error) {
      if (search.current === current) setMessage(failureText(error, '查询失败，请重试'))
    }
    // Going back during a search allows a second one to start. Without this check the first would
    // end the spinner of the second.
    if (search.current === current) setBusy(false)
  }

  // The names chosen above this level, then the words for going back. At level 2 that is two names
  // and the words.
  const wayBack = [...villageFields.slice(0, level).map((field) => address[field.key]), '返回上一步']
  // Button and keyboard share this, so both save once a place is chosen and go on otherwise.
  const press = () => (place && isLast ? save(place) : void goOn())
  const [action, hint, Icon] = !isLast
    ? (['下一步', '继续选择下一级地区', ArrowRight] as const)
    : canSave
      ? (['保存村庄', '保存所选村庄并返回地图', Check] as const)
      : (['查找村庄', '查找填写的村庄位置', Search] as const)
  // While places wait for an answer, pressing would only repeat the same search, so it is held
  // back until one is picked.
  const disabled = !text.trim() || (isLast && isAsked && !place)

  return (
    <MapGlassSurface variant="sheet" blurTarget={blurTarget} style={styles.panel}>
      <View style={styles.head}>
        <Text role="heading" style={[styles.title, {color: colors.text}]}>
          {level ? `选择${label}` : '先选你所在的省'}
        </Text>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={action}
          accessibilityHint={hint}
          aria-busy={busy}
          disabled={disabled || busy}
          onPress={press}
          style={({pressed}) => [
            styles.action,
            isDark && styles.actionDark,
            disabled && !busy && styles.faint,
            pressed && styles.pressed,
          ]}
        >
          {busy ? <ActivityIndicator color="#ffffff" /> : <Icon size={22} color="#ffffff" />}
        </Pressable>
      </View>
      {level > 0 && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`‹ ${wayBack.join(' · ')}`}
          onPress={() => {
            if (!mayLeadOn()) return
            // Ends a running search too, since this button stays usable while busy. The address is
            // kept, so the upper level shows its name again.
            forget()
            setLevel(level - 1)
          }}
          style={({pressed}) => [styles.back, pressed && underFinger]}
        >
          <Text style={[type(14), {color: colors.secondaryText}]}>
            {`‹ ${wayBack.map(unbroken).join(SEPARATOR)}`}
          </Text>
        </Pressable>
      )}
      <TextInput
        value={text}
        onChangeText={(typed) => {
          // Places found for the old text no longer fit the new one. Dropping them turns the
          // button back to searching.
          forget()
          setAddress(withLevel(address, level, typed))
        }}
        editable={!busy}
        maxLength={120}
        placeholder={`搜索或填写${label}`}
        accessibilityLabel={label}
        placeholderTextColor={colors.secondaryText}
        selectionColor={textSelectionColors[scheme].tint}
        enterKeyHint={isLast ? (canSave ? 'done' : 'search') : 'next'}
        blurOnSubmit={false}
        onSubmitEditing={() => !disabled && press()}
        style={[
          styles.input,
          {color: colors.text, borderColor: colors.separator},
          isDark && styles.inputDark,
        ]}
      />
      <ScrollView
        ref={suggestionRow}
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.suggestions}
        contentContainerStyle={styles.chips}
      >
        {suggestions.map((name) => {
          // Marked only once a place is chosen. `choose` writes the found name into the field, so
          // the mark follows that name and not what was typed.
          const selected = canSave && name === text
          return (
            <Pressable
              key={name}
              accessibilityRole="button"
              {...chosen(selected)}
              disabled={busy}
              onPress={() => void goOn(name)}
              style={({pressed}) => [
                styles.chip,
                {backgroundColor: selected ? colors.primaryButton : colors.surface},
                pressed && underFinger,
              ]}
            >
              <Text
                numberOfLines={1}
                style={[type(16, '500'), {color: selected ? colors.primaryButtonText : colors.text}]}
              >
                {name}
              </Text>
            </Pressable>
          )
        })}
      </ScrollView>
      <Text style={[type(13), {color: colors.secondaryText}]}>
        {suggestions.length ? '左右滑动选择，也可输入名称筛选。' : '暂无匹配建议，可以继续填写完整名称。'}
        {level === 0 && '目前已接入山西省。'}
      </Text>
      {!!message && (
        <Text
          role="alert"
          accessibilityLiveRegion="polite"
          style={[type(15, '500'), {color: isDark ? '#FFC26B' : '#A14B00'}]}
        >
          {message}
        </Text>
      )}
      {isAsked &&
        places.map(({name, latitude, longitude, region}, index) => (
          <Pressable
            key={index}
            role="radio"
            aria-checked={index === choice}
            onPress={() => {
              // Picking answers the request in the message, which is therefore cleared.
              choose(places, index)
              setMessage('')
            }}
            style={({pressed}) => [
              styles.place,
              {backgroundColor: colors.surface, borderColor: index === choice ? colors.text : 'transparent'},
              pressed && underFinger,
            ]}
          >
            <Text style={[type(16, '600'), {color: colors.text}]}>{`${name} · 位置 ${index + 1}`}</Text>
            {!!region && <Text style={[type(15), {color: colors.text}]}>{region}</Text>}
            <Text style={[type(13), {color: colors.secondaryText}]}>
              {`纬度 ${latitude.toFixed(5)} · 经度 ${longitude.toFixed(5)}`}
            </Text>
          </Pressable>
        ))}
    </MapGlassSurface>
  )
}

/**
 * The row's margin of -20 cancels the panel's padding, so suggestions slide to the edge of the
 * glass; the 20 inside `chips` puts the first one back in line.
 */
const styles = StyleSheet.create({
  panel: {width: '100%', padding: 20, gap: 10, borderRadius: 26},
  head: {flexDirection: 'row', alignItems: 'center', gap: 12},
  title: {...type(22, '700'), flex: 1},
  action: {
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.round,
    backgroundColor: '#000000',
  },
  actionDark: {borderWidth: 1, borderColor: 'rgba(255,255,255,0.4)'},
  faint: {opacity: 0.4},
  pressed: {opacity: 0.7},
  back: {minHeight: 44, justifyContent: 'center'},
  input: {
    ...type(17),
    minHeight: 52,
    paddingHorizontal: 16,
    paddingVertical: 0,
    borderWidth: 1,
    borderRadius: radii.control,
    backgroundColor: 'rgba(255,255,255,0.7)',
  },
  inputDark: {backgroundColor: 'rgba(0,0,0,0.3)'},
  suggestions: {flexGrow: 0, marginHorizontal: -20},
  chips: {gap: 8, paddingHorizontal: 20},
  chip: {minHeight: 44, justifyContent: 'center', paddingHorizontal: 16, borderRadius: radii.round},
  place: {gap: 2, padding: 14, borderWidth: 2, borderRadius: radii.control},
})
