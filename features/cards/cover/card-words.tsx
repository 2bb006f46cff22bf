/*
 * Lays out the title, the place and the price in one panel, coloured from the card's palette. The
 * title loses its phone numbers on the way, and an empty place is replaced by a placeholder. The
 * price stays on one line, so its font is shrunk beforehand to the width that the layout leaves. A
 * compact card whose eyebrow rests among the words gets a taller panel to make room for it.
 */
import {StyleSheet, Text, View} from 'react-native'
import {formatCardAmount, withoutPhoneNumbers} from '@/api/schema/publication'
import {type CardFace, cardPalette, ownEyebrow} from './card-face'
import {type CardVariant, SIDEBAR_RULE, WORDS_MARGIN, wordsPadding, wordsWidth} from './card-layout'
import {fittingScale} from './fitting-scale'

type CardWordsProps = {
  title: string
  amount: string
  location: string
  card: CardFace
  cardWidth: number
  variant: CardVariant
}

/** The panel at the bottom of a card: what, where and for how much. */
export function CardWords({title, amount, location, card, cardWidth, variant}: CardWordsProps) {
  const {compact, banner} = variant
  const {background, ink, accent} = cardPalette(card)
  // Used only as a condition: with a picture the lines move closer together, 4 instead of 8.
  const hasPicture = card.imageUrl || card.coverIllustration
  const price = formatCardAmount(amount, card.amountUnit)
  // A missing eyebrowTop counts as 1, the very bottom, so such an eyebrow also lies among the
  // words. In the small variant the place then has to do with one line.
  const besideEyebrow = eyebrowAmongWords(card)
  const priceSize = compact ? 18 : 25
  // Five Chinese characters at size 18 take 90 points. In a width of 60 the scale is 60 / 90,
  // which gives a font size of 12. The estimate holds only while allowFontScaling is off and the
  // style's font size starts from the same priceSize. The line height doesn't shrink along, so the
  // price row keeps its height.
  const priceScale = fittingScale(price, {fontSize: priceSize, width: wordsWidth(card, cardWidth, variant)})
  return (
    <View
      style={[
        styles.panel,
        {backgroundColor: `${card.imageUrl ? '#FFFFFF' : background}F2`, gap: hasPicture || banner ? 4 : 8},
        wordsPadding(card, compact),
        card.cardLayout === 'compact' && styles.compactLayout,
        besideEyebrow && {minHeight: compact ? '66%' : '59%'},
      ]}
    >
      {card.cardLayout === 'sidebar' && <View style={[styles.rule, {backgroundColor: accent}]} />}
      <Text
        allowFontScaling={false}
        numberOfLines={2}
        // Else a phone leaves the last character of many a title alone on its line.
        textBreakStrategy="balanced"
        style={[styles.title, compact && styles.smallTitle, banner && styles.bannerTitle, {color: ink}]}
      >
        {withoutPhoneNumbers(title)}
      </Text>
      <View style={styles.placeRoom}>
        <Text
          allowFontScaling={false}
          numberOfLines={besideEyebrow && compact ? 1 : 2}
          style={[styles.place, compact && styles.smallPlace, {color: ink}]}
        >
          {location || '地点待确认'}
        </Text>
      </View>
      <Text
        allowFontScaling={false}
        numberOfLines={1}
        style={[
          styles.price,
          banner && styles.bannerPrice,
          {
            color: accent,
            borderTopColor: `${ink}25`,
            fontSize: priceSize * priceScale,
            lineHeight: compact ? 27 : 34,
          },
        ]}
      >
        {price}
      </Text>
    </View>
  )
}

/** The compact layout rests its eyebrow between the title and the place, which then stand apart. */
const eyebrowAmongWords = (card: CardFace) =>
  card.cardLayout === 'compact' && ownEyebrow(card) && (card.eyebrowTop ?? 1) > 0.5

/**
 * When the panel gets low, placeRoom shrinks and clips the place, while the title keeps its full
 * height.
 */
const styles = StyleSheet.create({
  panel: {
    flexShrink: 1,
    marginHorizontal: WORDS_MARGIN,
    marginBottom: WORDS_MARGIN,
    borderRadius: 26,
    pointerEvents: 'none',
  },
  compactLayout: {borderRadius: 24},
  title: {flexShrink: 0, fontSize: 27, lineHeight: 36, fontWeight: '800'},
  smallTitle: {fontSize: 20, lineHeight: 28},
  bannerTitle: {fontSize: 18, lineHeight: 24},
  rule: {
    position: 'absolute',
    left: 0,
    top: 22,
    bottom: 22,
    width: SIDEBAR_RULE,
    borderRadius: SIDEBAR_RULE / 2,
  },
  placeRoom: {flexGrow: 1, flexShrink: 1, justifyContent: 'flex-end', overflow: 'hidden'},
  place: {fontSize: 14, lineHeight: 22, fontWeight: '400'},
  smallPlace: {fontSize: 13, lineHeight: 18, fontWeight: '500'},
  price: {paddingTop: 8, borderTopWidth: StyleSheet.hairlineWidth, fontWeight: '800'},
  bannerPrice: {paddingTop: 4},
})
