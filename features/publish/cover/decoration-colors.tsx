/*
 * Lets somebody pick a colour for the words or the sticker of a cover, or for the plate behind it,
 * and how far the plate shows through. Only the choice between these two targets is kept here. The
 * colours come in through `style`, gaps are filled from the card's palette, and presses and drags
 * go out through `restyle` as partial changes. The owner merges them into the draft, and the next
 * render shows the result. The grid of colours is worked out once, when the module loads.
 */
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {DecorationStyle} from '@/api/schema/publication'
import {hexOf} from '@/api/schema/values/hex-color'
import {cardPalette, ownSticker, templateStickers, withOpacity} from '@/features/cards/cover/card-face'
import {stickerIcons} from '@/features/cards/cover/sticker-catalog'
import type {PublishDraft} from '@/features/publish/draft/publish-draft'
import {Chip} from '@/shell/controls/chips'
import {chosen} from '@/shell/controls/chosen'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {coverCard} from './cover-draft'
import {type SliderProps, SliderRow} from './slider-row'

/** From HSL, with a hue of 30 degrees a column. */
function spectrumColor(row: number, column: number) {
  // Rows darken from 0.9 at the top to 0.2 in row 5, so a seventh row would come out at 0.06,
  // close to black.
  const lightness = 0.9 - 0.14 * row
  // Half the chroma at a saturation of 0.75. It shrinks towards both ends of the lightness, which
  // keeps the channels between 0 and 255: row 0 has 0.075, so its channels run from 0.825 to
  // 0.975.
  const reach = 0.75 * Math.min(lightness, 1 - lightness)
  const channels = [0, 8, 4].map((channel) => {
    // The position on a colour wheel of 12 steps. In column 0 the channels get k = 0, 8 and 4,
    // which in row 0 makes about 249, 210 and 210, a pale red.
    const k = (channel + column) % 12
    return 255 * (lightness - reach * Math.max(-1, Math.min(k - 3, 9 - k, 1)))
  })
  return hexOf(channels)
}
const spectrum = Array.from({length: 6}, (_, row) =>
  Array.from({length: 12}, (_, column) => spectrumColor(row, column)),
)
/**
 * The grid has no neutral colours, since its reach is above 0 in all six rows. White, a grey and a
 * near black therefore stand on their own.
 */
const greys = ['#FFFFFF', '#999999', '#202827']

type DecorationColorsProps = {
  draft: PublishDraft
  isText: boolean
  /** The card shows the colours itself then. */
  isOnCard: boolean
  style: DecorationStyle
  /**
   * Takes just the fields that change. Fields that belong together go into one call.
   */
  restyle: (change: DecorationStyle) => void
  drag: Pick<SliderProps, 'onSlidingStart' | 'onSlidingComplete'>
}

/** Colours the words or the sticker, and the plate behind them. */
export function DecorationColors({draft, isText, isOnCard, style, restyle, drag}: DecorationColorsProps) {
  const {colors} = useAppTheme()
  const [target, setTarget] = useState<'color' | 'background'>('color')
  const {card} = coverCard(draft)
  const palette = cardPalette(card)
  const color = style.color ?? palette.ink
  const background = style.background ?? (isText ? '#FFFFFF' : palette.sticker)
  // Words without a photo behind them have no plate until one is set; words on a photo and
  // stickers start with a solid one.
  const opacity = style.backgroundOpacity ?? (isText && !card.imageUrl ? 0 : 1)
  // In lower case, as a stored colour and a swatch may differ in case alone.
  const current = (target === 'color' ? color : background).toLowerCase()
  const Icon = stickerIcons[ownSticker(card) ?? templateStickers[card.template]]
  const names = {color: isText ? '文字' : '图案', background: '底色'}

  // Picking a plate colour also makes the plate solid. Otherwise a plate at opacity 0 would take
  // the colour and still not be seen.
  const swatch = (value: string, look: object) => (
    <Pressable
      key={value}
      accessibilityRole="button"
      accessibilityLabel={`选择颜色 ${value}`}
      {...chosen(value.toLowerCase() === current)}
      onPress={() => restyle(target === 'color' ? {color: value} : {background: value, backgroundOpacity: 1})}
      style={({pressed}) => [look, {backgroundColor: value}, pressed && underFinger]}
    />
  )

  // The slider counts the other way round from the stored value: an opacity of 0.35 reads 65%, and
  // dragging to 0.65 stores 0.35 again.
  return (
    <>
      {!isOnCard && (
        <View style={[styles.preview, {backgroundColor: palette.background}]}>
          <View style={[styles.previewBox, {backgroundColor: withOpacity(background, opacity)}]}>
            {isText ? (
              <Text style={[type(18, '700'), {color}]}>{draft.eyebrow || palette.eyebrow}</Text>
            ) : (
              <Icon size={42} color={color} />
            )}
          </View>
        </View>
      )}
      <View role="radiogroup" style={styles.targets}>
        {(['color', 'background'] as const).map((each) => (
          <Pressable
            key={each}
            role="radio"
            aria-checked={each === target}
            onPress={() => setTarget(each)}
            style={({pressed}) => [
              styles.target,
              {borderBottomColor: each === target ? colors.text : 'transparent'},
              pressed && underFinger,
            ]}
          >
            <Text style={[type(16, each === target ? '700' : '400'), {color: colors.text}]}>
              {names[each]}
            </Text>
          </Pressable>
        ))}
      </View>
      <View accessibilityLabel="色谱" style={styles.spectrum}>
        {spectrum.map((row, index) => (
          <View key={index} style={styles.colorRow}>
            {row.map((value) => swatch(value, [styles.swatch, value === current && styles.current]))}
          </View>
        ))}
      </View>
      <View style={styles.greys}>
        {greys.map((value) => swatch(value, [styles.grey, {borderColor: colors.separator}]))}
        {target === 'background' && (
          <Chip label="透明底色" onPress={() => restyle({backgroundOpacity: 0})} style={styles.transparent} />
        )}
      </View>
      {target === 'background' && (
        <SliderRow
          label="透明度"
          accessibilityLabel="底色透明度"
          shown={`${Math.round((1 - opacity) * 100)}%`}
          minimumValue={0}
          maximumValue={1}
          step={0.01}
          value={1 - opacity}
          onValueChange={(transparency) => restyle({backgroundOpacity: 1 - transparency})}
          {...drag}
        />
      )}
    </>
  )
}

const styles = StyleSheet.create({
  preview: {height: 88, alignItems: 'center', justifyContent: 'center', borderRadius: radii.control},
  previewBox: {minHeight: 58, justifyContent: 'center', paddingHorizontal: 14, borderRadius: 14},
  targets: {flexDirection: 'row', gap: 20},
  target: {minHeight: 44, justifyContent: 'center', borderBottomWidth: 2},
  spectrum: {borderRadius: 8, overflow: 'hidden'},
  colorRow: {flexDirection: 'row'},
  swatch: {flex: 1, height: 28},
  current: {borderWidth: 2, borderColor: '#FFFFFF'},
  greys: {flexDirection: 'row', alignItems: 'center', gap: 12},
  grey: {width: 44, height: 44, borderWidth: 1, borderRadius: radii.round},
  transparent: {borderRadius: radii.control},
})
