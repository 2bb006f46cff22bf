/*
 * Lays a card's own eyebrow and sticker over its cover, each in a `CoverDecoration` that gets its
 * place, turn, scale and layer. Places and scales come from the card's stored fields and its
 * measured area, and `decorationInputs` adds selection and editing for one kind at a time.
 * `Eyebrow` and `Sticker` draw only the contents, sized for the box they are given.
 */
import {StyleSheet, Text, View} from 'react-native'
import {type CardFace, cardPalette, ownEyebrow, ownSticker, withOpacity} from './card-face'
import {eyebrowPlace, eyebrowTextWidth, scaleOnCard, type Size, stickerPlace, typeScale} from './card-layout'
import {CoverDecoration} from './cover-decoration'
import type {LiveTransform} from './cover-transform'
import {fittingScale} from './fitting-scale'
import {type DrawnSticker, stickerIcons} from './sticker-catalog'

export type DecorationKind = 'text' | 'sticker'

/** What an editor hears of. A card without any of these has decorations that can't be touched. */
export type DecorationEvents = {
  /**
   * Each handler is optional by itself, and a missing one stays undefined on its way to the
   * decoration.
   */
  onSelectDecoration?: (kind: DecorationKind) => void
  onEditDecoration?: (kind: DecorationKind) => void
  onMoveDecoration?: (kind: DecorationKind, left: number, top: number) => void
}

type CardDecorationsProps = DecorationEvents & {
  card: CardFace
  /** The measured card. */
  area: Size
  /**
   * Picks the smaller sticker and the narrower margins for the eyebrow.
   */
  compact: boolean
  zoom?: number
  /**
   * Moves only a sticker that has no stored place or offset and rests in the right half of the
   * card.
   */
  clearTop?: number
  selectedDecoration?: DecorationKind | null
  /**
   * Reaches the selected decoration alone, so the other one keeps its stored turn and scale.
   */
  liveTransform?: LiveTransform
}

/** How a decoration is turned and scaled, as its card keeps it. */
export const storedTransform = (card: CardFace, kind?: DecorationKind | null) =>
  kind === 'text'
    ? {rotation: card.eyebrowRotation ?? 0, scale: card.textStyle?.scale ?? 1}
    : {rotation: card.stickerRotation ?? 8, scale: card.stickerStyle?.scale ?? 1}

export function CardDecorations(props: CardDecorationsProps) {
  const {card, area, compact, zoom, clearTop} = props
  // Undefined for an empty text or one that comes with a palette, and then no eyebrow is drawn.
  const eyebrow = ownEyebrow(card)
  const sticker = ownSticker(card)
  // A card not yet measured has width and height 0. The eyebrow is laid out as if on a 320 by 360
  // card until then.
  const eyebrowArea = {width: area.width || 320, height: area.height || 360}
  const eyebrowBox = eyebrow && eyebrowPlace(card, eyebrow, eyebrowArea, compact)
  const textTurn = storedTransform(card, 'text')
  // Stored scales are toned down on narrow cards: 2 on a card 192 wide becomes 1.2, but an
  // enlarged decoration never falls below 1.
  const textScale = scaleOnCard(textTurn.scale, area.width)
  const stickerTurn = storedTransform(card, 'sticker')
  const textInFront = card.frontElement === 'text'
  // The two layers are 2 and 3, swapped by `frontElement`. The indent is needed only where the box
  // fills the card: at 187 wide the box is 187 and the words move in by 7, at 320 it is narrower
  // and they don't.
  return (
    <>
      {eyebrowBox && (
        <CoverDecoration
          {...eyebrowBox}
          zoom={zoom}
          areaWidth={eyebrowArea.width}
          areaHeight={eyebrowArea.height}
          label="顶部短句，点按编辑，长按移动"
          growsFromStart
          layer={textInFront ? 3 : 2}
          rotation={textTurn.rotation}
          scale={textScale}
          {...decorationInputs('text', props)}
        >
          <Eyebrow
            text={eyebrow}
            card={card}
            box={{
              width: eyebrowTextWidth(eyebrowBox, eyebrowArea.width, textScale),
              height: eyebrowBox.height,
            }}
            indent={eyebrowBox.width < eyebrowArea.width ? 0 : EDGE}
            typeScale={typeScale(area.width)}
          />
        </CoverDecoration>
      )}
      {sticker && (
        <CoverDecoration
          {...stickerPlace(card, area, compact, clearTop)}
          zoom={zoom}
          areaWidth={area.width}
          areaHeight={area.height}
          label="贴纸，点按切换，长按移动"
          layer={textInFront ? 2 : 3}
          rotation={stickerTurn.rotation}
          scale={scaleOnCard(stickerTurn.scale, area.width)}
          {...decorationInputs('sticker', props)}
        >
          <Sticker sticker={sticker} card={card} size={(compact ? 28 : 36) * typeScale(area.width)} />
        </CoverDecoration>
      )}
    </>
  )
}

/**
 * Binds the shared handlers to one kind, so that `CoverDecoration` needn't know which it shows.
 */
function decorationInputs(kind: DecorationKind, props: CardDecorationsProps) {
  const {selectedDecoration, liveTransform, onSelectDecoration, onEditDecoration, onMoveDecoration} = props
  const selected = selectedDecoration === kind
  return {
    selected,
    liveTransform: selected ? liveTransform : undefined,
    onSelect: onSelectDecoration && (() => onSelectDecoration(kind)),
    onEdit: onEditDecoration && (() => onEditDecoration(kind)),
    onMove: onMoveDecoration && ((left: number, top: number) => onMoveDecoration(kind, left, top)),
  }
}

/**
 * Also part of the fitting sum in `Eyebrow`, so the text is measured for the room that the padding
 * leaves.
 */
const EYEBROW_PADDING = 6
/** Keeps the eyebrow off the card's edge where its box is as wide as the card. */
const EDGE = 7

type EyebrowProps = {
  text: string
  card: CardFace
  box: Size
  indent: number
  typeScale: number
}

function Eyebrow({text, card, box, indent, typeScale}: EyebrowProps) {
  const {color, background, backgroundOpacity} = card.textStyle ?? {}
  const enlarged = card.eyebrowScale ?? 1
  // The floor of 20 holds until `eyebrowScale` passes about 1.11; at 1.5 the size is 27 and the
  // line height 36, before `typeScale`.
  const fontSize = typeScale * Math.max(20, 18 * enlarged)
  const lineHeight = typeScale * Math.max(26, 24 * enlarged)
  // A box of 220 by 58 without indent leaves 208 by 46 for the words. The result multiplies size
  // and line height alike, which keeps their ratio.
  const fitting = fittingScale(text, {
    fontSize,
    width: box.width - 2 * EYEBROW_PADDING - indent,
    lines: {most: 2, lineHeight, height: box.height - 2 * EYEBROW_PADDING},
  })
  // The system's font scaling is off because the fit was worked out for exactly these sizes.
  // Without a stored opacity the background is solid over a photo and invisible elsewhere; a
  // stored 0 counts as a choice.
  return (
    <Text
      allowFontScaling={false}
      numberOfLines={2}
      style={[
        styles.eyebrow,
        {
          fontSize: fontSize * fitting,
          lineHeight: lineHeight * fitting,
          left: indent,
          maxWidth: box.width - indent,
          color: color ?? cardPalette(card).ink,
          backgroundColor: withOpacity(background ?? '#FFFFFF', backgroundOpacity ?? (card.imageUrl ? 1 : 0)),
        },
      ]}
    >
      {text}
    </Text>
  )
}

function Sticker({sticker, card, size}: {sticker: DrawnSticker; card: CardFace; size: number}) {
  const palette = cardPalette(card)
  const {color, background, backgroundOpacity} = card.stickerStyle ?? {}
  const Icon = stickerIcons[sticker]
  // `withOpacity` appends two hex digits, so colours here must have six: 0.82 becomes `d1`.
  return (
    <View
      style={[
        styles.sticker,
        {backgroundColor: withOpacity(background ?? palette.sticker, backgroundOpacity ?? 0.82)},
      ]}
    >
      <Icon size={size} color={color ?? palette.ink} />
    </View>
  )
}

const styles = StyleSheet.create({
  eyebrow: {
    // Outside the flow: two lines of a wide card's type are higher than the box.
    position: 'absolute',
    padding: EYEBROW_PADDING,
    borderRadius: 8,
    overflow: 'hidden',
    fontWeight: '700',
  },
  sticker: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    borderWidth: 1,
    borderColor: '#FFFFFF88',
  },
})
