/*
 * Draws the pressable top of a waterfall card in one of three ways. Without a publication it is a
 * picture of the given height, with a badge unless the card shows finished work. With one it is a
 * publication cover, either laid out at the card's width or laid out at a fixed size and scaled
 * down or up to fit.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {ListPicture} from '@/features/cards/cover/list-picture'
import {PublicationCard} from '@/features/cards/cover/publication-card'
import {semanticColors, useAppTheme} from '@/shell/theme'
import {type ExploreCardItem, formatExploreLocation} from './explore-card-item'
import {BELOW_HEART} from './explore-publisher-footer'

type ExploreCardPictureProps = {
  task: ExploreCardItem
  width: number
  imageHeight: number
  onOpen: (task: ExploreCardItem) => void
  proportionalPublication?: boolean
  fulfillment?: boolean
}

/** The size at which publication covers are made. */
const COVER = {width: 220, height: 320}

/** The upper part of a card, which opens it: its publication's cover, or a picture with a badge. */
export function ExploreCardPicture({
  task,
  width,
  imageHeight,
  onOpen,
  proportionalPublication = false,
  fulfillment = false,
}: ExploreCardPictureProps) {
  const {isDark} = useAppTheme()
  const {publication, title, place, reward} = task
  // The card around it has a hairline border on both sides, which its width includes. The floor of
  // zero keeps a width not yet known from turning negative.
  const coverWidth = Math.max(0, width - 2 * StyleSheet.hairlineWidth)
  /** Draws the cover at its own size and scales it as a whole. */
  const scale = proportionalPublication ? coverWidth / COVER.width : undefined
  // Unscaled covers stay between 240 and 280 high: an imageHeight of 200 gives 240, one of 300
  // gives 280. Scaled ones keep their proportions: a coverWidth of 165 gives a scale of 0.75 and a
  // height of 240.
  const coverHeight = scale === undefined ? Math.min(280, Math.max(240, imageHeight)) : COVER.height * scale
  // The amount goes in as bare digits, "¥1,200" as "1200". clearTop is measured before scaling, so
  // it is divided by the scale: 56 at 0.75 becomes about 74.7, which is 56 again on screen. `|| 1`
  // covers both no scale and a scale of zero.
  const cover = publication && (
    <PublicationCard
      compact
      card={publication}
      title={title}
      amount={reward?.replace(/[¥,]/g, '') ?? ''}
      location={formatExploreLocation(task)}
      size={scale === undefined ? {width: coverWidth, height: coverHeight} : COVER}
      clearTop={fulfillment ? 0 : BELOW_HEART / (scale || 1)}
    />
  )
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${title}，${place}${reward ? `，金额${reward}` : ''}`}
      onPress={() => onOpen(task)}
      style={({pressed}) => [
        cover
          ? {height: coverHeight}
          : {height: imageHeight, backgroundColor: isDark ? '#24272A' : '#ECEDEC'},
        pressed && styles.pressed,
      ]}
    >
      {!cover ? (
        <>
          <ListPicture fadesIn source={task.image} />
          {!fulfillment && <Badge task={task} />}
        </>
      ) : scale === undefined ? (
        cover
      ) : (
        <View style={{...COVER, transformOrigin: 'top left', transform: [{scale}]}}>{cover}</View>
      )}
    </Pressable>
  )
}

function Badge({task: {badge, entityType, route}}: {task: ExploreCardItem}) {
  const {scheme} = useAppTheme()
  // The first match wins, so a finished contract takes the colour of finished work, not of
  // contracts. Offers and campaigns, which lead to /tasks, end at "task".
  const kind =
    badge === '已完成案例'
      ? 'completed'
      : entityType === 'contract'
        ? 'contract'
        : route === '/activity'
          ? 'content'
          : 'task'
  return (
    <View style={[styles.badge, {backgroundColor: semanticColors[kind][scheme]}]}>
      <Text style={styles.badgeText}>{badge}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  pressed: {opacity: 0.78},
  badge: {position: 'absolute', top: 8, left: 8, borderRadius: 10, paddingHorizontal: 8, paddingVertical: 3},
  badgeText: {color: '#FFFFFF', fontSize: 11, fontWeight: '700'},
})
