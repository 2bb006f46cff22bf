/*
 * Offers a sheet with one thumbnail for each weather effect and a button that switches the effects
 * on. It holds no state of its own: the parent decides whether it is open, and every press goes
 * out through `onPreview`, `onClose` or `onEnable`. The thumbnails come from `previews`, with the
 * sky colour picked by the current theme.
 */
import type {RefObject} from 'react'
import {Platform, Pressable, ScrollView, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {MapGlassSurface} from '@/features/land/map-glass-surface'
import type {MapEffect} from '@/features/land/map/map-weather'
import {Button} from '@/shell/controls/button'
import {chosen} from '@/shell/controls/chosen'
import {IconButton} from '@/shell/controls/icon-button'
import {X} from '@/shell/icons/glyphs'
import {pageColumn} from '@/shell/pages/page-column'
import {radii, type, useAppTheme} from '@/shell/theme'
import {Window} from '@/shell/windows/window'
import {isSampleWeather} from './weather-service'
import {THUMBNAIL, WeatherThumbnail} from './weather-thumbnail'

/**
 * Shown from left to right in this order. `effect` serves as the React key, so no number may
 * appear twice. The fields `light` and `dark` are looked up by the name of the scheme, so they
 * must keep the names it uses.
 */
const previews: {effect: MapEffect; name: string; light: string; dark: string}[] = [
  {effect: 0, name: '晴天', light: '#d9e9df', dark: '#283b49'},
  {effect: 1, name: '雨天', light: '#a3bac1', dark: '#304353'},
  {effect: 6, name: '雷雨', light: '#4d6073', dark: '#1b273a'},
  {effect: 2, name: '雪天', light: '#cbdde3', dark: '#3a4d5d'},
  {effect: 3, name: '多云', light: '#becfc9', dark: '#34434d'},
  {effect: 4, name: '雾天', light: '#b8c8c1', dark: '#3c4a51'},
  {effect: 5, name: '大风', light: '#bed5cc', dark: '#2b444b'},
]

type WeatherPreviewSheetProps = {
  /**
   * The sheet does not close itself after a press; the parent has to set this to false.
   */
  open: boolean
  /**
   * What the glass blurs behind the sheet. It goes unused on Android.
   */
  blurTarget: RefObject<View | null>
  /** What the weather is now. */
  initialEffect: MapEffect
  /**
   * Gets the name along with the effect, so the caller can say what is being played. The sheet's
   * text promises 15 seconds, but nothing here measures them; that falls to the caller.
   */
  onPreview: (effect: MapEffect, name: string) => void
  /**
   * Shared by the window itself, the veil and the X, so all three ways out behave alike.
   */
  onClose: () => void
  onEnable: () => void
}

/** Shows what each kind of weather looks like on the map, before it is switched on. */
export function WeatherPreviewSheet(props: WeatherPreviewSheetProps) {
  const {open, blurTarget, initialEffect, onPreview, onClose, onEnable} = props
  const {colors, scheme, isDark} = useAppTheme()
  // `top` limits the height and `bottom` pads the end of the scrolled content, so the last row can
  // be scrolled clear of the screen's lower edge.
  const {top, bottom} = useSafeAreaInsets()
  // Follows rotation and resizing. With a height of 800 and a top inset of 50 the sheet grows to
  // at most 734, and its content scrolls beyond that.
  const {height} = useWindowDimensions()
  return (
    <Window open={open} onClose={onClose} animationType="slide" aria-label="天气效果">
      <View style={styles.window}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="关闭天气预览遮罩"
          onPress={onClose}
          style={styles.veil}
        />
        <MapGlassSurface
          accessibilityViewIsModal
          variant="sheet"
          // Another window's picture can't be blurred on Android.
          blurTarget={Platform.OS === 'android' ? undefined : blurTarget}
          style={[styles.sheet, {maxHeight: height - top - 16}]}
        >
          <ScrollView contentContainerStyle={{paddingBottom: bottom + 12}}>
            <View style={styles.head}>
              <View style={styles.words}>
                <Text role="heading" style={[type(20, '700'), {color: colors.text}]}>
                  天气效果
                </Text>
                <Text style={[type(14), {color: colors.secondaryText}]}>点选缩略图，在地图预览 15 秒</Text>
              </View>
              <IconButton label="关闭天气预览" onPress={onClose}>
                <X size={20} color={colors.text} />
              </IconButton>
            </View>
            <ScrollView
              horizontal
              showsHorizontalScrollIndicator={false}
              contentContainerStyle={styles.previews}
            >
              {previews.map((preview) => {
                const {effect, name} = preview
                // Marks the weather of now, not the last one previewed. The strict comparison lets
                // effect 0 be marked like the others.
                const selected = effect === initialEffect
                return (
                  <Pressable
                    key={effect}
                    accessibilityRole="button"
                    accessibilityLabel={`预览${name}`}
                    {...chosen(selected)}
                    onPress={() => onPreview(effect, name)}
                    style={({pressed}) => [
                      styles.preview,
                      selected && {borderColor: colors.text},
                      pressed && styles.pressed,
                    ]}
                  >
                    <View style={styles.picture}>
                      <WeatherThumbnail effect={effect} sky={preview[scheme]} dark={isDark} />
                    </View>
                    <Text style={[type(15, '500'), {color: colors.text}]}>{name}</Text>
                  </Pressable>
                )
              })}
            </ScrollView>
            <View style={[styles.foot, {borderTopColor: colors.separator}]}>
              <Text style={[type(14), styles.words, {color: colors.secondaryText}]}>
                {isSampleWeather() ? '开启后随示例天气变化' : '开启后随当地天气变化'}
              </Text>
              <Button
                label="开启天气效果"
                onPress={onEnable}
                style={styles.enable}
                labelStyle={type(15, '600')}
              />
            </View>
          </ScrollView>
        </MapGlassSurface>
      </View>
    </Window>
  )
}

/**
 * The sizes of `preview` depend on each other. Its width leaves 4 beyond the thumbnail: 1 on each
 * side for the border and 1 for a gap. With the 18 of `previews` the first picture starts at 18 +
 * 1 + 1 = 20, in line with the heading. The border is there but transparent when not selected, so
 * marking one does not shift its content.
 */
const styles = StyleSheet.create({
  window: {flex: 1, justifyContent: 'flex-end'},
  veil: {...StyleSheet.absoluteFill, backgroundColor: 'rgba(0,0,0,0.12)'},
  sheet: {...pageColumn, borderRadius: 0, borderTopLeftRadius: 24, borderTopRightRadius: 24},
  head: {flexDirection: 'row', alignItems: 'center', padding: 20, paddingRight: 12, paddingBottom: 12},
  words: {flex: 1},
  previews: {gap: 8, paddingHorizontal: 18},
  preview: {
    width: THUMBNAIL.width + 4,
    alignItems: 'center',
    gap: 6,
    paddingTop: 1,
    paddingBottom: 8,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: radii.control,
  },
  pressed: {opacity: 0.65},
  picture: {borderRadius: radii.control - 1, overflow: 'hidden'},
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginTop: 14,
    marginHorizontal: 20,
    paddingTop: 14,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  enable: {minHeight: 46, paddingHorizontal: 20, borderRadius: radii.round},
})
