/*
 * Draws the bottom sheet in which a parcel's name, area and crops are typed, for a new parcel as
 * well as an existing one. It is fully controlled: the three texts come in as props, each
 * keystroke goes out through a callback, and closing or saving is handed to the parent as well.
 * Its own state is whether the crop field has focus, which decides if the form scrolls to its end
 * when the layout or content changes.
 */
import {type RefObject, useRef, useState} from 'react'
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {MapGlassSurface} from '@/features/land/map-glass-surface'
import {KeyboardAvoidingView} from '@/platform/screen/keyboard'
import {IconButton} from '@/shell/controls/icon-button'
import {Check, X} from '@/shell/icons/glyphs'
import {pageColumn} from '@/shell/pages/page-column'
import {radii, type, useAppTheme} from '@/shell/theme'
import {CropInput, LandFormField} from './crop-input'

type LandParcelFormSheetProps = {
  blurTarget: RefObject<View | null>
  /**
   * Wanted height of the sheet. The style also sets a maxHeight of 100%, so when the keyboard
   * shrinks the layer around it, the sheet shrinks too instead of running off the top.
   */
  height: number
  /** A new parcel, not the one that is selected. */
  creating: boolean
  name: string
  /**
   * Raw text, not a number: up to 8 characters from a decimal pad, which may be empty or half
   * typed such as "3.". Nothing here parses or checks it.
   */
  area: string
  crop: string
  onName: (text: string) => void
  onArea: (text: string) => void
  onCrop: (text: string) => void
  onClose: () => void
  /**
   * Runs on a press of the check mark whatever the fields hold, so empty or malformed texts must
   * be dealt with by the caller.
   */
  onSave: () => void
}

/** Where a parcel is written down. The map above it shows what comes of it. */
export function LandParcelFormSheet(props: LandParcelFormSheetProps) {
  const {blurTarget, height, creating, name, area, crop, onName, onArea, onCrop, onClose, onSave} = props
  const {colors, isDark} = useAppTheme()
  const {bottom} = useSafeAreaInsets()
  const scroll = useRef<ScrollView>(null)
  // Set through CropInput's onFocusChange. While it is false, typing a name or an area never moves
  // the scroll position, even though the keyboard changes the layout in the same way.
  const [isNamingCrops, setNamingCrops] = useState(false)
  // The crops to pick from stand below their field, and the keyboard may come after them.
  const showCrops = () => isNamingCrops && scroll.current?.scrollToEnd()
  // The layer covers the whole screen, so box-none is what lets touches above the sheet reach the
  // map. In the scroll view, "handled" lets a tap on a pressable child count at once instead of
  // being spent on closing the keyboard.
  return (
    <KeyboardAvoidingView behavior="height" pointerEvents="box-none" style={styles.layer}>
      <MapGlassSurface
        accessibilityViewIsModal
        variant="sheet"
        blurTarget={blurTarget}
        style={[styles.sheet, {height}]}
      >
        <View style={[styles.grabber, {backgroundColor: colors.secondaryText}]} />
        <View style={styles.head}>
          <IconButton label={creating ? '取消新增地块' : '关闭地块详情'} onPress={onClose}>
            <X size={24} color={colors.text} />
          </IconButton>
          <Text role="heading" style={[type(18, '600'), {color: colors.text}]}>
            {creating ? '新增地块' : '地块信息'}
          </Text>
          <IconButton label={creating ? '保存新地块' : '保存修改'} onPress={onSave}>
            <Check size={26} color={colors.text} />
          </IconButton>
        </View>
        <ScrollView
          ref={scroll}
          onLayout={showCrops}
          onContentSizeChange={showCrops}
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode="none"
          contentContainerStyle={[styles.content, {paddingBottom: bottom + 24}]}
        >
          <View style={[styles.group, isDark ? styles.groupDark : styles.groupLight]}>
            <LandFormField
              label="区域名称"
              value={name}
              onChangeText={onName}
              maxLength={40}
              placeholder="例如：上河"
            />
            <LandFormField
              label="地块面积"
              accessibilityLabel="地块面积（亩）"
              value={area}
              onChangeText={onArea}
              maxLength={8}
              keyboardType="decimal-pad"
              suffix="亩"
              placeholder="填写面积"
            />
            <CropInput value={crop} onChange={onCrop} onFocusChange={setNamingCrops} />
          </View>
        </ScrollView>
      </MapGlassSurface>
    </KeyboardAvoidingView>
  )
}

/**
 * In the sheet, the two top corners override the general radius of 0, so the lower corners stay
 * square against the screen's edge. The layer's flex-end is what holds the sheet at the bottom.
 */
const styles = StyleSheet.create({
  layer: {...StyleSheet.absoluteFill, justifyContent: 'flex-end'},
  sheet: {
    ...pageColumn,
    maxHeight: '100%',
    borderRadius: 0,
    borderTopLeftRadius: radii.sheet,
    borderTopRightRadius: radii.sheet,
  },
  grabber: {alignSelf: 'center', width: 36, height: 4, marginTop: 8, borderRadius: 2, opacity: 0.45},
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 12,
    paddingVertical: 4,
  },
  content: {paddingHorizontal: 16, paddingTop: 4},
  group: {borderRadius: radii.card, overflow: 'hidden'},
  groupLight: {backgroundColor: 'rgba(255,255,255,0.55)'},
  groupDark: {backgroundColor: 'rgba(255,255,255,0.07)'},
})
