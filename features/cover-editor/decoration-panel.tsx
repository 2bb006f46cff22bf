/*
 * Edits one decoration of a cover, its words or its sticker, as a set of controls over a draft
 * that the caller owns. Each change goes out through onChange as one field with its new value, and
 * comes back in the next draft, from which the card, the palette and the current style are worked
 * out again. Only the open colour page, the sticker group and the colour target are kept here as
 * state. Words and Stickers choose the content, while Colors and the size slider share restyle,
 * which writes the style of the element.
 */
import {useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, TextInput, View} from 'react-native'
import type {DecorationStyle} from '@/api/schema/publication'
import type {DecorationKind} from '@/features/publication-card/card-decorations'
import {
  cardPalette,
  ownEyebrow,
  ownSticker,
  templateStickers,
  withOpacity,
} from '@/features/publication-card/card-face'
import {recommendedPhrases, stickerCatalog, stickerIcons} from '@/features/publication-card/sticker-catalog'
import {IconButton} from '@/shell/icon-button'
import {ArrowLeft, Ban, Palette, RotateCcw, Xmark} from '@/shell/icons/glyphs'
import {Slider} from '@/shell/slider'
import {TabRow} from '@/shell/tab-row'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {coverCard, type CoverDraft, type EditDraft} from './cover-draft'

type DecorationPanelProps = {
  element: DecorationKind
  draft: CoverDraft
  onChange: EditDraft
  /** The panel is done with: by its button, or since there is no sticker any more. */
  onClose: () => void
  /** Part of a page, which closes it. */
  embedded?: boolean
  /** The content alone, without colours and size. */
  simple?: boolean
  /** Around each drag of a slider. */
  onInteractionStart?: () => void
  /**
   * Called when a slider is let go, as the counterpart of onInteractionStart. Taps on colours,
   * phrases or stickers call neither.
   */
  onInteractionEnd?: () => void
}

/** Edits the words or the sticker on a card. */
export function DecorationPanel({
  element,
  draft,
  onChange,
  onClose,
  embedded = false,
  simple = false,
  onInteractionStart,
  onInteractionEnd,
}: DecorationPanelProps) {
  const {colors} = useAppTheme()
  // Switches the body between the content and the colour page. It stays as it is when element
  // changes while the panel remains mounted.
  const [choosesColor, setChoosesColor] = useState(false)
  // The finished card rather than the raw draft, since the template may be a suggested one and the
  // photo depends on the cover mode.
  const {card} = coverCard(draft)
  const isText = element === 'text'
  // The one field that restyle, reset and the sliders write to, so that the same controls serve
  // both elements without touching the style of the other.
  const styleField = isText ? 'textStyle' : 'stickerStyle'
  const style = draft[styleField] ?? {}
  // Asks about the card, not the draft: without words or a sticker of its own there is nothing to
  // size, and the slider below is disabled.
  const isOnCard = !!(isText ? ownEyebrow(card) : ownSticker(card))
  // onChange replaces the whole style object, so the present style is spread in first, or a new
  // size would drop the colour. Two calls within one render would both start from the same old
  // style and the second would undo the first. Values that belong together must go into one call.
  const restyle = (change: DecorationStyle) => onChange(styleField, {...style, ...change})
  const drag = {onSlidingStart: onInteractionStart, onSlidingComplete: onInteractionEnd}

  function reset() {
    // An empty style drops colours, opacity and scale at once, and the fallbacks where they are
    // read take over, such as a scale of 1 shown as 100%.
    onChange(styleField, {})
    // Words go back to standing straight, a sticker to its tilt of 8. The position is not reset.
    onChange(isText ? 'eyebrowRotation' : 'stickerRotation', isText ? 0 : 8)
    // The size of words is also held in a field outside textStyle, which the empty style above
    // does not reach.
    if (isText) onChange('eyebrowScale', 1)
  }

  return (
    <View style={styles.panel}>
      <View style={styles.header}>
        {choosesColor && (
          <IconButton label="返回元素选择" onPress={() => setChoosesColor(false)}>
            <ArrowLeft size={22} color={colors.text} />
          </IconButton>
        )}
        <Text role="heading" style={[type(17, '700'), styles.title, {color: colors.text}]}>
          {choosesColor ? '颜色' : isText ? '文字' : '贴纸'}
        </Text>
        {!choosesColor && !simple && (
          <>
            <IconButton label="调整颜色" onPress={() => setChoosesColor(true)}>
              <Palette size={22} color={colors.text} />
            </IconButton>
            <IconButton label="恢复默认样式" onPress={reset}>
              <RotateCcw size={22} color={colors.text} />
            </IconButton>
          </>
        )}
        {!embedded && (
          <IconButton label="完成元素编辑" onPress={onClose}>
            <Xmark size={22} color={colors.text} />
          </IconButton>
        )}
      </View>
      {choosesColor ? (
        <Colors {...{draft, isText, style, restyle, drag}} />
      ) : (
        <>
          {isText ? (
            <Words draft={draft} onChange={onChange} />
          ) : (
            <Stickers draft={draft} onChange={onChange} onClose={onClose} />
          )}
          {!simple && (
            <SliderRow
              label="大小"
              accessibilityLabel="元素大小"
              shown={`${Math.round((style.scale ?? 1) * 100)}%`}
              disabled={!isOnCard}
              minimumValue={0.5}
              maximumValue={3}
              step={0.05}
              value={style.scale ?? 1}
              onValueChange={(scale) => restyle({scale})}
              {...drag}
            />
          )}
        </>
      )}
    </View>
  )
}

/**
 * Takes the props of Slider from its own signature, so whatever Slider accepts can be handed
 * through here unchanged.
 */
type SliderRowProps = Parameters<typeof Slider>[0] & {label: string; shown: string}

/** A slider with its name and value above it. */
export function SliderRow({label, shown, disabled, ...slider}: SliderRowProps) {
  const {colors} = useAppTheme()
  return (
    <View style={disabled && styles.disabled}>
      <View style={styles.sliderWords}>
        <Text style={[type(15, '600'), {color: colors.text}]}>{label}</Text>
        <Text style={[type(15), {color: colors.secondaryText}]}>{shown}</Text>
      </View>
      <Slider disabled={disabled} {...slider} />
    </View>
  )
}

type ContentProps = Pick<DecorationPanelProps, 'draft' | 'onChange'>

/**
 * Typing and tapping a phrase write the same field, so a phrase replaces what was typed. The input
 * stops at 16 characters.
 */
function Words({draft, onChange}: ContentProps) {
  const {colors} = useAppTheme()
  // The template of this card decides which phrases are recommended. Each phrase is then tried on
  // the card in place of the present words, and those that ownEyebrow turns down are left out.
  const {card} = coverCard(draft)
  // A card leaves out what every card of its theme would say.
  const phrases = recommendedPhrases[card.template].filter((eyebrow) => ownEyebrow({...card, eyebrow}))
  return (
    <>
      <TextInput
        accessibilityLabel="封面文字"
        value={draft.eyebrow ?? ''}
        onChangeText={(text) => onChange('eyebrow', text)}
        maxLength={16}
        placeholder={`例如：${phrases[0]}`}
        placeholderTextColor={colors.tertiaryText}
        style={[
          styles.input,
          {color: colors.text, borderColor: colors.separator, backgroundColor: colors.elevated},
        ]}
      />
      <ScrollView
        horizontal
        keyboardShouldPersistTaps="handled"
        showsHorizontalScrollIndicator={false}
        style={styles.wide}
        contentContainerStyle={styles.phrases}
      >
        {phrases.map((phrase) => (
          <Pressable
            key={phrase}
            accessibilityRole="button"
            onPress={() => onChange('eyebrow', phrase)}
            style={({pressed}) => [
              styles.phrase,
              {backgroundColor: colors.primaryButtonSoft},
              pressed && underFinger,
            ]}
          >
            <Text style={[type(16, '600'), {color: colors.primaryButtonSoftText}]}>{phrase}</Text>
          </Pressable>
        ))}
      </ScrollView>
    </>
  )
}

/**
 * A Set keeps the order in which values were first added, so the tabs follow the catalogue and
 * each group appears once.
 */
const stickerGroups = [...new Set(stickerCatalog.map(({group}) => group))]

function Stickers({draft, onChange, onClose}: ContentProps & {onClose: () => void}) {
  const {colors} = useAppTheme()
  const {card} = coverCard(draft)
  // The marked tile and the remove button go by what the card shows as its own sticker, not by the
  // id in the draft.
  const chosen = ownSticker(card)
  // Opens at the group of the present sticker, or at the first group if the draft has none that
  // the catalogue knows. This is read once on mounting; afterwards the tabs alone decide, so
  // choosing a sticker does not move the row.
  const [group, setGroup] = useState(
    stickerCatalog.find(({id}) => id === draft.sticker)?.group ?? stickerGroups[0],
  )
  const palette = cardPalette(card)
  // The template's own would not show on the card.
  const offered = stickerCatalog.filter(
    (sticker) => sticker.group === group && sticker.id !== templateStickers[card.template],
  )

  // Writes the id 'none' instead of clearing the field, then closes the panel, which would have no
  // sticker left to edit.
  function remove() {
    onChange('sticker', 'none')
    onClose()
  }

  return (
    <>
      <View style={styles.wide}>
        <TabRow names={stickerGroups} selected={group} onSelect={setGroup} />
      </View>
      <ScrollView
        key={group}
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.wide}
        contentContainerStyle={styles.stickers}
      >
        {offered.map(({id, label, icon: Icon}) => {
          // Tapping the selected tile writes the same id again. It does not remove the sticker;
          // the button at the end of the row does.
          const selected = id === chosen
          return (
            <Pressable
              key={id}
              role="radio"
              accessibilityLabel={label}
              aria-checked={selected}
              onPress={() => onChange('sticker', id)}
              style={({pressed}) => [
                styles.sticker,
                {backgroundColor: palette.background, borderColor: colors.separator},
                selected && [
                  styles.selectedSticker,
                  {backgroundColor: `${palette.sticker}DD`, borderColor: palette.ink},
                ],
                pressed && underFinger,
              ]}
            >
              <Icon size={34} color={palette.ink} />
            </Pressable>
          )
        })}
        {chosen && (
          <IconButton label="移除贴纸" onPress={remove} style={styles.remove}>
            <Ban size={26} color={colors.destructive} />
          </IconButton>
        )}
      </ScrollView>
    </>
  )
}

/**
 * Turns a channel from 0 to 1 into two hex digits. The padding matters for small values: 0.04
 * gives 10, which is 'a' and becomes '0a'. Without it the colour would be a digit short.
 */
const hex = (channel: number) =>
  Math.round(channel * 255)
    .toString(16)
    .padStart(2, '0')

/** From HSL, with a hue of 30 degrees a column. */
function spectrumColor(row: number, column: number) {
  // Rows run from light to dark: 0.9 for row 0, 0.48 for row 3 and 0.2 for row 5.
  const lightness = 0.9 - 0.14 * row
  // How far a channel may stray from the lightness, at a saturation of 0.75. Taking the smaller
  // distance to black or white keeps the channels between 0 and 1. Row 3 gives 0.75 × 0.48 = 0.36.
  const reach = 0.75 * Math.min(lightness, 1 - lightness)
  // The offsets 0, 8 and 4 stand for red, green and blue, in the order the hex string needs.
  const channels = [0, 8, 4].map((channel) => {
    // The place of this channel on a circle of twelve steps. In row 3, column 0, red has k = 0,
    // and the limited term is -1, so red is 0.48 + 0.36 = 0.84, or 'd6'. Green with 8 and blue
    // with 4 reach 1 and give 0.12, or '1f'. The colour is '#d61f1f'.
    const k = (channel + column) % 12
    return hex(lightness - reach * Math.max(-1, Math.min(k - 3, 9 - k, 1)))
  })
  return `#${channels.join('')}`
}
/**
 * Worked out once, when the module loads. The values are in lower case, which the comparison with
 * the current colour relies on.
 */
const spectrum = Array.from({length: 6}, (_, row) =>
  Array.from({length: 12}, (_, column) => spectrumColor(row, column)),
)
const greys = ['#FFFFFF', '#999999', '#202827']

type ColorsProps = {
  draft: CoverDraft
  isText: boolean
  style: DecorationStyle
  restyle: (change: DecorationStyle) => void
  drag: Pick<Parameters<typeof Slider>[0], 'onSlidingStart' | 'onSlidingComplete'>
}

function Colors({draft, isText, style, restyle, drag}: ColorsProps) {
  const {colors} = useAppTheme()
  // Says whether swatches change the drawing or what lies behind it. The transparent button and
  // the opacity slider appear for the background alone.
  const [target, setTarget] = useState<'color' | 'background'>('color')
  const {card} = coverCard(draft)
  const palette = cardPalette(card)
  // These fallbacks are for showing only. The draft receives a colour when one is picked, so an
  // untouched element keeps following its palette.
  const color = style.color ?? palette.ink
  const background = style.background ?? (isText ? '#FFFFFF' : palette.sticker)
  // Words without a photo start with no background, words on a photo and stickers with a full one.
  // A stored 0 is kept, since ?? falls back only on null and undefined.
  const opacity = style.backgroundOpacity ?? (isText && !card.imageUrl ? 0 : 1)
  // In lower case, so that the greys, written in capitals, and the spectrum can both be compared
  // with it.
  const current = (target === 'color' ? color : background).toLowerCase()
  // With no sticker of its own on the card, the preview draws the one of its template.
  const Icon = stickerIcons[ownSticker(card) ?? templateStickers[card.template]]
  const names = {color: isText ? '文字' : '图案', background: '底色'}

  // A picked background also becomes fully opaque, in the same restyle call. Otherwise a colour
  // chosen while the background is transparent would stay invisible. The look is passed in because
  // the spectrum and the greys share this button but not their shape.
  const swatch = (value: string, look: object) => (
    <Pressable
      key={value}
      accessibilityRole="button"
      accessibilityLabel={`选择颜色 ${value}`}
      aria-selected={value.toLowerCase() === current}
      onPress={() => restyle(target === 'color' ? {color: value} : {background: value, backgroundOpacity: 1})}
      style={({pressed}) => [look, {backgroundColor: value}, pressed && underFinger]}
    />
  )

  return (
    <>
      <View style={[styles.preview, {backgroundColor: palette.background}]}>
        <View style={[styles.previewBox, {backgroundColor: withOpacity(background, opacity)}]}>
          {isText ? (
            <Text style={[type(18, '700'), {color}]}>{draft.eyebrow || palette.eyebrow}</Text>
          ) : (
            <Icon size={42} color={color} />
          )}
        </View>
      </View>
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
          <Pressable
            accessibilityRole="button"
            onPress={() => restyle({backgroundOpacity: 0})}
            style={({pressed}) => [
              styles.phrase,
              {backgroundColor: colors.primaryButtonSoft},
              pressed && underFinger,
            ]}
          >
            <Text style={[type(16, '600'), {color: colors.primaryButtonSoftText}]}>透明底色</Text>
          </Pressable>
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

/**
 * The page margin that wide rows cancel with a negative margin and give back as padding inside.
 * Both must use the same number, or the first item no longer lines up with the rest of the panel.
 */
const SIDE = 16
/**
 * The sticker list is 2 × 64 + 10 = 138 high, just enough for two tiles and their gap, so a third
 * wraps into a new column and the list grows sideways.
 */
const TILE = 64
const TILE_GAP = 10

const styles = StyleSheet.create({
  panel: {gap: 10},
  header: {flexDirection: 'row', alignItems: 'center', minHeight: 44},
  title: {flex: 1},
  sliderWords: {flexDirection: 'row', justifyContent: 'space-between'},
  disabled: {opacity: 0.42},
  // Rows that scroll to the side do so up to the edge of their page.
  wide: {marginHorizontal: -SIDE},
  input: {minHeight: 48, paddingHorizontal: 14, borderWidth: 1, borderRadius: radii.control, fontSize: 17},
  phrases: {gap: 10, paddingHorizontal: SIDE},
  phrase: {minHeight: 44, justifyContent: 'center', paddingHorizontal: 16, borderRadius: radii.control},
  stickers: {
    height: 2 * TILE + TILE_GAP,
    flexDirection: 'column',
    flexWrap: 'wrap',
    gap: TILE_GAP,
    paddingHorizontal: SIDE,
  },
  sticker: {
    width: TILE,
    height: TILE,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 22,
  },
  selectedSticker: {borderWidth: 2, transform: [{rotate: '-3deg'}]},
  remove: {height: TILE, width: 44},
  preview: {height: 88, alignItems: 'center', justifyContent: 'center', borderRadius: radii.control},
  previewBox: {minHeight: 58, justifyContent: 'center', paddingHorizontal: 14, borderRadius: 14},
  targets: {flexDirection: 'row', gap: 20},
  target: {minHeight: 44, justifyContent: 'center', borderBottomWidth: 2},
  spectrum: {borderRadius: 8, overflow: 'hidden'},
  colorRow: {flexDirection: 'row'},
  swatch: {flex: 1, height: 28},
  current: {borderWidth: 2, borderColor: '#FFFFFF'},
  greys: {flexDirection: 'row', alignItems: 'center', gap: 12},
  grey: {width: 44, height: 44, borderWidth: 1, borderRadius: 22},
})
