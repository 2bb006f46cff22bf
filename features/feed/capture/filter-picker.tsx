/*
 * Shows each filter as a small sample of the very picture being edited, in a row inside a sheet.
 * The current filter comes from the item, not from state here, so a tap only reports an id and the
 * mark moves when the item changes. The button above the row reports the current filter with toAll
 * set, to give it to all pictures.
 */
import {useEffect, useRef} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, View} from 'react-native'
import {ACTIVITY_FILTERS} from '@/features/feed/draft/color-filters'
import type {ComposeMediaItem} from '@/features/feed/draft/compose-draft'
import {Button} from '@/shell/controls/button'
import {TextButton} from '@/shell/controls/text-button'
import {pressed as underFinger, type, useAppTheme} from '@/shell/theme'
import {Sheet} from '@/shell/windows/sheet'
import {useStill} from './capture-preview'
import {FilterImage} from './filter-image'

type FilterPickerProps = OpenPickerProps & {visible: boolean; onClose: () => void}

type OpenPickerProps = {item: ComposeMediaItem; onSelect: (filterId: string, toAll?: boolean) => void}

export const FilterPicker = ({visible, onClose, ...picker}: FilterPickerProps) => (
  <Sheet
    open={visible}
    title="选择滤镜"
    shade="transparent"
    onClose={onClose}
    head={{right: <TextButton label="完成" accessibilityLabel="关闭滤镜选择" onPress={onClose} />}}
  >
    <OpenPicker {...picker} />
  </Sheet>
)

/**
 * From the left edge of one option to that of the next: 78 of width and a gap of 28. The styles
 * derive the gap from it, so scrolling and layout agree as long as both 78s stay the same.
 */
const STEP = 106

function OpenPicker({item, onSelect}: OpenPickerProps) {
  const {colors} = useAppTheme()
  const still = useStill(item.type === 'video' ? item.uri : undefined)
  const sample = item.type === 'video' ? still : item.uri
  // An item without a filter counts as 'original', so that option is marked and is what the button
  // for all passes on.
  const selected = item.filterId ?? 'original'
  const row = useRef<ScrollView>(null)
  // findIndex answers -1 for an unknown id, and the row then starts at its beginning.
  const place = Math.max(
    0,
    ACTIVITY_FILTERS.findIndex(({id}) => id === selected),
  )
  // Brings the current option into view after a short wait, as the row may not be laid out yet.
  // Place 3 scrolls to 3 * 106 - 36 = 282; with the padding of 20 the option starts at 338, so 56
  // from the left edge, and part of the one before it stays visible. The cleanup cancels a scroll
  // that is outdated or whose row is gone.
  useEffect(() => {
    const timer = setTimeout(() => row.current?.scrollTo({x: Math.max(0, place * STEP - 36)}), 80)
    return () => clearTimeout(timer)
  }, [place])

  return (
    <View style={styles.picker}>
      <Button
        soft
        label="全部应用当前滤镜"
        accessibilityLabel="全部图片应用当前滤镜"
        onPress={() => onSelect(selected, true)}
        style={styles.all}
      />
      <ScrollView ref={row} horizontal showsHorizontalScrollIndicator={false} style={styles.scroll}>
        <View role="radiogroup" aria-label="滤镜" style={styles.row}>
          {ACTIVITY_FILTERS.map(({id, label}) => (
            <Pressable
              key={id}
              role="radio"
              aria-checked={id === selected}
              accessibilityLabel={`选择${label}滤镜`}
              onPress={() => onSelect(id)}
              style={({pressed}) => [styles.option, pressed && underFinger]}
            >
              <View style={[styles.sample, {borderColor: id === selected ? colors.tint : 'transparent'}]}>
                {sample && <FilterImage uri={sample} filterId={id} fit="cover" />}
              </View>
              <Text style={[type(14, id === selected ? '700' : '400'), {color: colors.text}]}>{label}</Text>
            </Pressable>
          ))}
        </View>
      </ScrollView>
    </View>
  )
}

const styles = StyleSheet.create({
  picker: {gap: 14, paddingTop: 6},
  all: {marginHorizontal: 20},
  scroll: {flexGrow: 0},
  row: {flexDirection: 'row', gap: STEP - 78, paddingHorizontal: 20},
  option: {width: 78, alignItems: 'center', gap: 6},
  sample: {width: 78, height: 98, borderWidth: 3, borderRadius: 12, overflow: 'hidden'},
})
