/*
 * Shows a sheet in which sliders set how strongly each beauty effect works, from 0 to 100.
 * `OpenPanel` holds a draft of the settings from the moment the sheet opens. A move of the slider
 * changes the draft, and for a photo the draft goes to `onPreview` once the slider has rested. The
 * draft reaches `onApply` when 完成 is pressed. In the shape group `FaceNote` looks for faces on its
 * own and tells whether shaping can do something.
 */
import {useEffect, useEffectEvent, useState} from 'react'
import {ActivityIndicator, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {
  BEAUTY_ITEMS,
  type BeautyItem,
  type BeautySettings,
  EMPTY_BEAUTY_SETTINGS,
} from '@/features/feed/draft/beauty-settings'
import {findFaces} from '@/platform/pictures/darkroom'
import {Chips} from '@/shell/controls/chips'
import {Slider} from '@/shell/controls/slider'
import {TextButton} from '@/shell/controls/text-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {Sheet} from '@/shell/windows/sheet'

/**
 * `visible` and `onClose` belong to the sheet; everything else is passed on to `OpenPanel`.
 */
type BeautyPanelProps = OpenPanelProps & {visible: boolean; onClose: () => void}

type OpenPanelProps = {
  /** What the picture has already. */
  selected?: Partial<BeautySettings>
  /** Of a film only the skin is made more beautiful. */
  video: boolean
  /** Where somebody wants to shape a face, it is looked for in this file. */
  photo?: string
  /**
   * Gets the full settings, not just the changed ones. The panel does not close itself afterwards:
   * the caller has to set `visible` to false.
   */
  onApply: (settings: BeautySettings) => void
  /** Asked for while the sliders of a photo move. */
  onPreview?: (settings: BeautySettings) => void
  /** True for as long as the original is to be seen. */
  onCompare?: (pressed: boolean) => void
}

/** Sets how far people are made more beautiful. The picture stays in view above it. */
export const BeautyPanel = ({visible, onClose, ...panel}: BeautyPanelProps) => (
  <Sheet
    open={visible}
    label="美颜"
    outsideLabel="关闭美颜面板"
    shade="rgba(0, 0, 0, 0.12)"
    grabber
    onClose={onClose}
  >
    <OpenPanel {...panel} />
  </Sheet>
)

/**
 * The keys are compared with the `group` of each beauty item, and the values are the words on the
 * chips.
 */
const groups = {skin: '美肤', shape: '塑形'}
type Group = keyof typeof groups
/**
 * `Object.keys` is typed as plain strings, hence the cast. The chips follow the order in which the
 * keys are written.
 */
const groupNames = Object.keys(groups) as Group[]

/** So long a slider rests before what it does is drawn. */
const REST_MS = 320

/** A sheet mounts what is in it anew each time it opens. */
function OpenPanel({selected, video, photo, onApply, onPreview, onCompare}: OpenPanelProps) {
  const {colors} = useAppTheme()
  const [group, setGroup] = useState<Group>('skin')
  const [active, setActive] = useState<keyof BeautySettings>('smooth')
  // `selected` may hold just a few settings, and the empty ones fill in the rest. It is read once
  // at mounting, so a new `selected` does not move the sliders of an open panel.
  const [settings, setSettings] = useState<BeautySettings>({...EMPTY_BEAUTY_SETTINGS, ...selected})
  // Turns true with the first change and stays so. Without it, opening the panel would ask for a
  // preview of what the picture shows already.
  const [isChanged, setChanged] = useState(false)
  const items = BEAUTY_ITEMS.filter((item) => item.group === group)
  // Falls back to the group's first item if the active one is not in the group. The `!` relies on
  // every group having at least one item.
  const current = items.find(({key}) => key === active) ?? items[0]!

  // 重置 comes through here as well, with the whole empty set, so a reset is previewed just like a
  // move of the slider.
  function change(changes: Partial<BeautySettings>) {
    setSettings({...settings, ...changes})
    setChanged(true)
  }

  // Reads the latest `settings` and `onPreview` when the timer fires. That keeps `onPreview` out
  // of the effect's dependencies, where a new function on each render of the parent would start
  // the wait again.
  const preview = useEffectEvent(() => onPreview?.(settings))
  const canPreview = isChanged && !video && onPreview !== undefined
  // Each change clears the running timer and starts another. With moves at 0, 100 and 200 ms there
  // is one preview, at 520 ms. Closing the panel within the wait drops the preview.
  useEffect(() => {
    if (!canPreview) return
    const timer = setTimeout(preview, REST_MS)
    return () => clearTimeout(timer)
  }, [settings, canPreview])

  // The button at the bottom sends `true` to `onCompare` when a finger goes down and `false` when
  // it lifts, and is disabled where there is no `onCompare`.
  return (
    <View style={styles.panel}>
      <View style={styles.head}>
        <TextButton label="重置" onPress={() => change(EMPTY_BEAUTY_SETTINGS)} style={styles.side} />
        <Chips
          label="美颜种类"
          names={groupNames}
          labelOf={(name) => groups[name]}
          selected={group}
          isDisabled={(name) => video && name === 'shape'}
          onSelect={(name) => {
            // The active item belongs to one group, so both change together and the slider shows
            // an item of the new group at once.
            setGroup(name)
            setActive(name === 'skin' ? 'smooth' : 'slimFace')
          }}
          style={styles.groups}
        />
        <TextButton
          label="完成"
          onPress={() => onApply(settings)}
          style={styles.side}
          labelStyle={type(17, '700')}
        />
      </View>
      {video && (
        <Text style={[type(13), styles.note, {color: colors.secondaryText}]}>
          视频当前支持美肤，塑形仅支持图片
        </Text>
      )}
      {group === 'shape' && photo && <FaceNote photo={photo} />}

      <View style={styles.control}>
        <Text style={[type(16, '600'), {color: colors.text}]}>{current.label}</Text>
        <BeautySlider
          label={current.label}
          value={settings[current.key]}
          onChange={(value) => change({[current.key]: value})}
        />
        <Text style={[type(16, '600'), styles.value, {color: colors.text}]}>{settings[current.key]}</Text>
      </View>

      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.items}
        contentContainerStyle={styles.itemsContent}
      >
        <View role="radiogroup" aria-label={groups[group]} style={styles.itemRow}>
          {items.map((item) => (
            <ItemChip
              key={item.key}
              item={item}
              isActive={item === current}
              isUsed={settings[item.key] > 0}
              onPress={() => setActive(item.key)}
            />
          ))}
        </View>
      </ScrollView>

      <Pressable
        accessibilityRole="button"
        disabled={!onCompare}
        onPressIn={() => onCompare?.(true)}
        onPressOut={() => onCompare?.(false)}
        style={({pressed}) => [
          styles.compare,
          {backgroundColor: colors.primaryButtonSoft},
          pressed && underFinger,
        ]}
      >
        <SymbolView name="rectangle.on.rectangle" size={18} tintColor={colors.text} />
        <Text style={[type(15, '600'), {color: colors.text}]}>
          {video ? '视频完成处理后可对比' : '按住查看原图'}
        </Text>
      </Pressable>
    </View>
  )
}

type BeautySliderProps = {label: string; value: number; onChange: (value: number) => void}

/**
 * What the slider reports is brought into 0 to 100 and rounded, so the settings hold whole
 * numbers: 42.6 becomes 43, and 100.4 becomes 100.
 */
function BeautySlider({label, value, onChange}: BeautySliderProps) {
  return (
    <Slider
      accessibilityLabel={label}
      minimumValue={0}
      maximumValue={100}
      step={1}
      value={value}
      onValueChange={(moved) => onChange(Math.round(Math.min(100, Math.max(0, moved))))}
      style={styles.slider}
    />
  )
}

/**
 * `isActive` marks the one item that the slider sets now, while `isUsed` puts a dot on those with
 * a value above 0. An item can be either, both or neither.
 */
type ItemChipProps = {item: BeautyItem; isActive: boolean; isUsed: boolean; onPress: () => void}

function ItemChip({item, isActive, isUsed, onPress}: ItemChipProps) {
  const {colors} = useAppTheme()
  const ink = isActive ? colors.tint : colors.secondaryText
  return (
    <Pressable
      role="radio"
      aria-checked={isActive}
      accessibilityLabel={item.label}
      onPress={onPress}
      style={({pressed}) => [styles.item, pressed && underFinger]}
    >
      <View
        style={[
          styles.disc,
          {borderColor: isActive ? colors.tint : colors.separator},
          isActive && {backgroundColor: colors.primaryButtonSoft},
        ]}
      >
        <SymbolView name={item.icon} size={22} tintColor={ink} />
        {isUsed && <View style={[styles.dot, {backgroundColor: colors.tint}]} />}
      </View>
      <Text style={[type(14, isActive ? '600' : '400'), {color: ink}]}>{item.label}</Text>
    </Pressable>
  )
}

/**
 * There is no text for `found`: then the note vanishes.
 */
const faceNotes = {
  looking: '正在找照片里的人脸…',
  none: '照片里没有找到清楚的人脸，塑形不会有变化。',
  failed: '暂时不能识别人脸，请检查网络后再试。',
}

/**
 * Mounted while the shape group is open and there is a photo, so faces are not looked for before
 * somebody wants to shape one.
 */
function FaceNote({photo}: {photo: string}) {
  const {colors} = useAppTheme()
  const [state, setState] = useState<keyof typeof faceNotes | 'found'>('looking')
  useEffect(() => {
    // Belongs to one run of the effect. An answer for an earlier photo, or one that arrives after
    // the note is gone, then finds `false` and sets nothing.
    let isCurrent = true
    findFaces(photo).then(
      (faces) => isCurrent && setState(faces.length ? 'found' : 'none'),
      (error: unknown) => {
        // Logged even if the answer is no longer wanted; just the state depends on `isCurrent`.
        console.warn('[beauty] faces not looked for', error)
        if (isCurrent) setState('failed')
      },
    )
    return () => {
      isCurrent = false
    }
  }, [photo])
  if (state === 'found') return null
  return (
    <View aria-live="polite" style={styles.noteRow}>
      {state === 'looking' && <ActivityIndicator size="small" color={colors.secondaryText} />}
      <Text style={[type(13), styles.note, {color: colors.secondaryText}]}>{faceNotes[state]}</Text>
    </View>
  )
}

/**
 * `items` must not grow, or the horizontal list would take up spare height. `itemsContent` does
 * grow, so that a few items spread over the full width. The fixed minimum width and the equally
 * wide digits of `value` keep the slider from changing length as the number changes.
 */
const styles = StyleSheet.create({
  panel: {gap: 12, paddingTop: 6},
  head: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingHorizontal: 8},
  side: {minWidth: 72},
  groups: {gap: 4},
  noteRow: {flexDirection: 'row', justifyContent: 'center', gap: 8, paddingHorizontal: 20},
  note: {textAlign: 'center'},
  control: {flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 20},
  slider: {flex: 1},
  value: {minWidth: 34, textAlign: 'right', fontVariant: ['tabular-nums']},
  items: {flexGrow: 0},
  itemsContent: {flexGrow: 1},
  itemRow: {
    flexDirection: 'row',
    flexGrow: 1,
    justifyContent: 'space-around',
    gap: 14,
    paddingHorizontal: 20,
  },
  item: {alignItems: 'center', gap: 6, minWidth: 56},
  disc: {
    width: 52,
    height: 52,
    borderRadius: radii.round,
    borderWidth: 1.5,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: {position: 'absolute', top: 3, right: 3, width: 8, height: 8, borderRadius: radii.round},
  compare: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 48,
    marginHorizontal: 20,
    borderRadius: radii.control,
  },
})
