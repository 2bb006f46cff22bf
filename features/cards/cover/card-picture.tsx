/*
 * Chooses and draws what lies behind the words of a card. A photo comes first, then an
 * illustration, and a card with neither gets no picture at all. Both end in ListPicture, which
 * takes a web address as text or a bundled picture as a number. The photo covers the whole card,
 * the illustration only its upper 56 percent.
 */
import {StyleSheet, View} from 'react-native'
import type {CoverIllustrationId} from '@/api/schema/publication'
import agricultureNews from '@/assets/publish-illustrations/agriculture-interest/generated-v2/no-halo/agriculture-news.png'
import farming from '@/assets/publish-illustrations/agriculture-interest/generated-v2/no-halo/farming.png'
import indoorPlant from '@/assets/publish-illustrations/agriculture-interest/generated-v2/no-halo/indoor-plant.png'
import outdoorPlant from '@/assets/publish-illustrations/agriculture-interest/generated-v2/no-halo/outdoor-plant.png'
import tips from '@/assets/publish-illustrations/agriculture-interest/generated-v2/no-halo/tips.png'
import deliveryGarden from '@/assets/publish-illustrations/delivery-garden.png'
import farmTractor from '@/assets/publish-illustrations/farm-tractor.png'
import farmers from '@/assets/publish-illustrations/farmers.png'
import {type CardFace, cardPalette} from './card-face'
import {ListPicture} from './list-picture'

/**
 * The Record type makes the compiler refuse an illustration id that has no picture here.
 */
export const coverIllustrationPictures: Record<CoverIllustrationId, number> = {
  'farm-tractor': farmTractor,
  farmers,
  'delivery-garden': deliveryGarden,
  'agri-farming': farming,
  'agri-agriculture-news': agricultureNews,
  'agri-indoor-plant': indoorPlant,
  'agri-outdoor-plant': outdoorPlant,
  'agri-tips': tips,
}

/** The photo of a card, or else its illustration. */
export function CardPicture({card}: {card: CardFace}) {
  if (card.imageUrl) return <Photo url={card.imageUrl} thumbnailUrl={card.thumbnailUrl} />
  if (!card.coverIllustration) return null
  // F5 is an alpha of about 96 percent, so the palette's background has to be a six-digit hex
  // colour.
  return (
    <View style={[styles.illustration, {backgroundColor: `${cardPalette(card).background}F5`}]}>
      <ListPicture source={coverIllustrationPictures[card.coverIllustration]} fit="contain" />
    </View>
  )
}

/**
 * The thumbnail lies beneath and the photo fades in over it. Both are enlarged alike, or the
 * picture would jump at the change.
 */
const Photo = ({url, thumbnailUrl}: {url: string; thumbnailUrl?: string | null}) => (
  <>
    {thumbnailUrl && <ListPicture enlarged source={thumbnailUrl} />}
    <ListPicture enlarged fadesIn source={url} />
  </>
)

const styles = StyleSheet.create({
  illustration: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    height: '56%',
    borderBottomLeftRadius: 46,
    borderBottomRightRadius: 46,
    overflow: 'hidden',
    pointerEvents: 'none',
  },
})
