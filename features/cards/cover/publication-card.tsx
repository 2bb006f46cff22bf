import {memo, type ReactNode} from 'react'
import {Pressable, StyleSheet, View} from 'react-native'
import {
  CardDecorations,
  type DecorationEvents,
  type DecorationKind,
  storedTransform,
} from './card-decorations'
import {type CardFace, cardPalette} from './card-face'
import {cardPadding, type Size} from './card-layout'
import {CardPicture} from './card-picture'
import {CardWords} from './card-words'
import {CoverTransform, type LiveTransform} from './cover-transform'
import {useMeasuredSize} from './use-measured-size'

type PublicationCardProps = DecorationEvents & {
  title: string
  /** A decimal text without the currency's sign. */
  amount: string
  location: string
  card: CardFace
  /** The small variant, for cards in columns. */
  compact?: boolean
  /** A thin strip. */
  banner?: boolean
  /** By how much the caller scales the whole card, so that a decoration stays under the finger. */
  zoom?: number
  /** What the caller lays over the top right corner: a sticker that nobody has moved rests below it. */
  clearTop?: number
  /** Where a list knows it, the card need not be measured, which is dear for many at once. */
  size?: Size
  selectedDecoration?: DecorationKind | null
  /** Degrees from -180 to 180, and a scale from 0.5 to 3. */
  onTransformDecoration?: (kind: DecorationKind, angle: number, scale: number) => void
  /** The card was tapped beside its decorations. */
  onClearSelection?: () => void
}

/**
 * The face of a task, contract or service offer, in the box that the caller gives it. Lists hold hundreds
 * of them, so a card that nobody edits has no gestures and is drawn again only for new inputs.
 */
export const PublicationCard = memo(function PublicationCard(props: PublicationCardProps) {
  const {card, selectedDecoration, onTransformDecoration} = props
  const editable =
    props.onSelectDecoration || props.onEditDecoration || props.onMoveDecoration || onTransformDecoration
  if (props.size && !editable) return <Face {...props} size={props.size} />
  if (!editable) return <MeasuredFace {...props} />
  const {rotation, scale} = storedTransform(card, selectedDecoration)
  return (
    <CoverTransform
      angle={rotation}
      scale={scale}
      onCommit={
        selectedDecoration && onTransformDecoration
          ? (newAngle, newScale) => onTransformDecoration(selectedDecoration, newAngle, newScale)
          : undefined
      }
    >
      {(live) => <MeasuredFace {...props} liveTransform={live} />}
    </CoverTransform>
  )
})

type FaceProps = PublicationCardProps & {liveTransform?: LiveTransform}

function MeasuredFace(props: FaceProps) {
  const {size, ref, onLayout} = useMeasuredSize()
  return (
    <Face {...props} size={size}>
      <View ref={ref} onLayout={onLayout} style={styles.measured} />
    </Face>
  )
}

function Face({
  title,
  amount,
  location,
  card,
  size,
  compact = false,
  banner = false,
  onClearSelection,
  children,
  ...decorations
}: FaceProps & {size: Size; children?: ReactNode}) {
  const variant = {compact, banner}
  return (
    <View
      style={[
        styles.card,
        {backgroundColor: cardPalette(card).background, gap: banner ? 4 : 12},
        cardPadding(card, variant),
        card.cardLayout === 'compact' && styles.compactLayout,
      ]}
    >
      <CardPicture card={card} />
      {onClearSelection && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="取消选择"
          onPress={onClearSelection}
          style={StyleSheet.absoluteFill}
        />
      )}
      <View style={[styles.spacer, {height: spacerHeight(card, compact, banner)}]} />
      <CardWords {...{title, amount, location, card, variant}} cardWidth={size.width} />
      <CardDecorations {...decorations} {...{card, compact}} area={size} />
      {children}
    </View>
  )
}

/** Keeps the words below the picture. */
function spacerHeight({imageUrl, coverIllustration}: CardFace, compact: boolean, banner: boolean) {
  if (!imageUrl && !coverIllustration) return 18
  return banner ? 30 : compact ? 90 : 120
}

const styles = StyleSheet.create({
  card: {
    width: '100%',
    height: '100%',
    justifyContent: 'space-between',
    borderRadius: 28,
    overflow: 'hidden',
  },
  compactLayout: {borderRadius: 12},
  // On a low card the picture gives way before the words do.
  spacer: {flexShrink: 1000, pointerEvents: 'none'},
  measured: {...StyleSheet.absoluteFill, pointerEvents: 'none'},
})
