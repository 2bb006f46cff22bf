/*
 * Edits one decoration of a cover, its words or its sticker: the content, the size, and through a
 * second view the colours. The draft stays with the owner. What is typed, pressed or dragged goes
 * out through `onChange`, one field at a time, and comes back as a new `draft`. Which view is open
 * and which sticker group is shown are the only things remembered here. `embedded` and `simple`
 * take parts of the panel away for the places that show it, while the two drag callbacks let an
 * owner treat a whole drag of a slider as one change.
 */
import {useState} from 'react'
import {Pressable, ScrollView, StyleSheet, Text, TextInput, View} from 'react-native'
import type {DecorationStyle} from '@/api/schema/publication'
import type {DecorationKind} from '@/features/cards/cover/card-decorations'
import {cardPalette, ownEyebrow, ownSticker, templateStickers} from '@/features/cards/cover/card-face'
import {recommendedPhrases, stickerCatalog} from '@/features/cards/cover/sticker-catalog'
import type {ChangeDraft, PublishDraft} from '@/features/publish/draft/publish-draft'
import {Button} from '@/shell/controls/button'
import {Chip} from '@/shell/controls/chips'
import {IconButton} from '@/shell/controls/icon-button'
import {TabRow} from '@/shell/controls/tab-row'
import {ArrowLeft, Ban, Palette, Xmark} from '@/shell/icons/glyphs'
import {useLargeType} from '@/shell/looks/use-large-type'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {coverCard} from './cover-draft'
import {DecorationColors} from './decoration-colors'
import {SliderRow} from './slider-row'

type DecorationPanelProps = {
  element: DecorationKind
  draft: PublishDraft
  onChange: ChangeDraft
  /** The panel is done with: by its button, or since there is no sticker any more. */
  onClose: () => void
  /** Part of a page, which closes it. */
  embedded?: boolean
  /** The content alone, without colours and size. */
  simple?: boolean
  /** Around each drag of a slider. */
  onInteractionStart?: () => void
  /**
   * Has to follow each start: an owner that groups changes between the two calls would otherwise
   * go on grouping.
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
  const isLarge = useLargeType()
  // Belongs to the panel, not to the element, so it stays as it is when `element` changes on a
  // mounted panel.
  const [choosesColor, setChoosesColor] = useState(false)
  const {card} = coverCard(draft)
  const isText = element === 'text'
  // Words and stickers keep their looks in separate fields of the draft, so restyling one leaves
  // the other alone.
  const styleField = isText ? 'textStyle' : 'stickerStyle'
  const style = draft[styleField] ?? {}
  // Whether the card itself has such words or such a sticker. If not, there is nothing to resize,
  // the slider is disabled, and the colour view shows a preview instead.
  const isOnCard = !!(isText ? ownEyebrow(card) : ownSticker(card))
  // Builds on the style of this render and writes the whole object. Two calls in a row before the
  // next render would lose the first change, so a change of several fields must come as one.
  const restyle = (change: DecorationStyle) => onChange(styleField, {...style, ...change})
  const drag = {onSlidingStart: onInteractionStart, onSlidingComplete: onInteractionEnd}

  // An empty style brings back the fallbacks: a scale of 1 and the colours of the card's palette.
  // Position and content stay.
  function reset() {
    onChange(styleField, {})
    // Rotation lies outside the style and needs its own default: words stand straight, stickers
    // lean by 8.
    onChange(isText ? 'eyebrowRotation' : 'stickerRotation', isText ? 0 : 8)
    // Words have a second scale in a field of their own, apart from the one in their style, so
    // clearing the style would not reset it.
    if (isText) onChange('eyebrowScale', 1)
  }

  // An embedded panel shows a hint where the heading would be, except in the colour view. With
  // large type the hint takes a full line, and the buttons wrap below it. The size slider runs
  // from 0.5 to 3, so a scale of 1.25 reads 125%.
  return (
    <View style={styles.panel}>
      <View style={styles.header}>
        {choosesColor && (
          <IconButton label="返回元素选择" onPress={() => setChoosesColor(false)}>
            <ArrowLeft size={22} color={colors.text} />
          </IconButton>
        )}
        {embedded && !choosesColor ? (
          <Text style={[type(14), styles.title, isLarge && styles.ownLine, {color: colors.secondaryText}]}>
            {isOnCard
              ? '在封面上按住拖动，双指缩放和旋转'
              : `${isText ? '写一句话' : '选一个贴纸'}，放到封面上`}
          </Text>
        ) : (
          <Text role="heading" style={[type(17, '700'), styles.title, {color: colors.text}]}>
            {choosesColor ? '颜色' : isText ? '文字' : '贴纸'}
          </Text>
        )}
        {!choosesColor && !simple && (
          <>
            <Button
              soft
              label="颜色"
              accessibilityLabel="调整颜色"
              icon={<Palette size={20} color={colors.primaryButtonSoftText} />}
              onPress={() => setChoosesColor(true)}
              style={styles.small}
              labelStyle={type(15, '600')}
            />
            <Button
              soft
              label="默认样式"
              accessibilityLabel="恢复默认样式"
              onPress={reset}
              style={styles.small}
              labelStyle={type(15, '600')}
            />
          </>
        )}
        {!embedded && (
          <IconButton label="完成元素编辑" onPress={onClose}>
            <Xmark size={22} color={colors.text} />
          </IconButton>
        )}
      </View>
      {choosesColor ? (
        <DecorationColors {...{draft, isText, isOnCard, style, restyle, drag}} />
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

type ContentProps = Pick<DecorationPanelProps, 'draft' | 'onChange'>

/**
 * Typing and the suggested phrases write the same field, so pressing a phrase replaces what was
 * typed.
 */
function Words({draft, onChange}: ContentProps) {
  const {colors} = useAppTheme()
  const {card} = coverCard(draft)
  // A card leaves out what every card of its theme would say.
  const phrases = recommendedPhrases[card.template].filter((eyebrow) => ownEyebrow({...card, eyebrow}))
  // The first phrase left after the filter serves as the example in the empty field, so at least
  // one has to remain for each template.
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
          <Chip
            key={phrase}
            label={phrase}
            onPress={() => onChange('eyebrow', phrase)}
            style={styles.phrase}
          />
        ))}
      </ScrollView>
    </>
  )
}

/**
 * A Set keeps the order of first appearance, so the tabs follow the catalog and a new group needs
 * no entry here.
 */
const stickerGroups = [...new Set(stickerCatalog.map(({group}) => group))]

function Stickers({draft, onChange, onClose}: ContentProps & {onClose: () => void}) {
  const {colors} = useAppTheme()
  const {card} = coverCard(draft)
  const chosen = ownSticker(card)
  // Opens on the group of the draft's sticker, or on the first one if the catalog has no such id.
  // This is read on the first render only, so later changes of the sticker do not switch the tab.
  const [group, setGroup] = useState(
    stickerCatalog.find(({id}) => id === draft.sticker)?.group ?? stickerGroups[0],
  )
  const palette = cardPalette(card)
  // The template's own would not show on the card.
  const offered = stickerCatalog.filter(
    (sticker) => sticker.group === group && sticker.id !== templateStickers[card.template],
  )

  // Within reach only while the card has a sticker of its own, as the button is not rendered
  // otherwise.
  function remove() {
    onChange('sticker', 'none')
    onClose()
  }

  // The key gives each group a new scroll view, which starts at its beginning instead of where the
  // last group was scrolled to.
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
          const selected = id === chosen
          // The chosen tile appends DD to the sticker colour as its alpha, 221 of 255 or about
          // 87%. That works only while the palette holds colours of six hex digits.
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
 * Taken off as a margin and given back as padding, so the first item lines up with the page while
 * scrolling reaches its edge. It must equal the side padding of whatever holds the panel.
 */
const SIDE = 16
/**
 * Two tiles and a gap make the height of the sticker area, 2 * 64 + 10 = 138. Tiles fill a column
 * of two from the top and then wrap into the next column, so a tile that grows without this height
 * would leave one row.
 */
const TILE = 64
const TILE_GAP = 10

const styles = StyleSheet.create({
  panel: {gap: 10},
  header: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8, minHeight: 44},
  title: {flex: 1},
  ownLine: {flexBasis: '100%'},
  small: {minHeight: 44, paddingHorizontal: 14},
  // Rows that scroll to the side do so up to the edge of their page.
  wide: {marginHorizontal: -SIDE},
  input: {minHeight: 48, paddingHorizontal: 14, borderWidth: 1, borderRadius: radii.control, fontSize: 17},
  phrases: {gap: 10, paddingHorizontal: SIDE},
  phrase: {borderRadius: radii.control},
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
    borderRadius: radii.panel,
  },
  selectedSticker: {borderWidth: 2, transform: [{rotate: '-3deg'}]},
  remove: {height: TILE, width: 44},
})
