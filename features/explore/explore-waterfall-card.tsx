/*
 * Draws one card of the explore waterfall in one of three forms: an ability card, a made
 * publication cover, or a plain photo with text. The outer component picks the first form by
 * task.ability and hands the other two to CardContent, which splits them by task.publication. The
 * fulfillment flag runs through the same path and swaps the publisher footer for figures. Presses
 * on the picture or the title hand the whole task back through onOpen, and the card keeps no state
 * of its own.
 */
import {Image} from 'expo-image'
import {memo, type Ref} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {Publication} from '@/api/schema/publication'
import {PublicationCard} from '@/features/publication-card/publication-card'
import {GlassSurface} from '@/shell/glass-surface'
import {numeralFont, semanticColors, useAppTheme} from '@/shell/theme'
import {ExploreAbilityCard} from './explore-ability-card'
import {type ExploreCardItem, formatExploreLocation} from './explore-card-item'
import {ExplorePublisherFooter} from './explore-publisher-footer'
import {FulfillmentCardData, FulfillmentCardStats} from './fulfillment-card'

/**
 * The memo compares these props one by one by identity, so callers should pass callbacks and refs
 * that stay the same between renders. A fresh onOpen on each render would redraw the card each
 * time.
 */
type ExploreWaterfallCardProps = {
  task: ExploreCardItem
  width: number
  imageHeight: number
  favorite: boolean
  onFavorite?: (id: string) => void
  onOpen: (task: ExploreCardItem) => void
  /**
   * Points at the inner, clipped view, not at the outer one that holds the shadow. That view is
   * marked as not collapsable, so a native view exists behind the ref and can be measured.
   */
  cardRef?: Ref<View>
  /** The card is open in the caller's overlay, which grew from here. */
  isDetailSource?: boolean
  /**
   * Scales a publication cover with the card's width. Without it the cover gets a height between
   * 240 and 280, taken from imageHeight.
   */
  proportionalPublication?: boolean
  /** The card of finished work: figures in place of the publisher. */
  fulfillment?: boolean
}

/** One item of a two-column waterfall. Lists hold many of them, so it is drawn again only for new inputs. */
export const ExploreWaterfallCard = memo(function ExploreWaterfallCard(props: ExploreWaterfallCardProps) {
  // The ability form gets neither width nor imageHeight nor the fulfillment flag, whereas
  // CardContent receives all the props. The glass for isDetailSource comes last so that it covers
  // either form, and it lets touches through.
  const {task, width, favorite, onFavorite, onOpen, cardRef, isDetailSource, fulfillment} = props
  const {colors, isDark} = useAppTheme()
  return (
    <View
      style={[
        {width, backgroundColor: colors.surface, borderRadius: RADIUS},
        fulfillment && {boxShadow: `0 3px 10px rgba(${isDark ? '0, 0, 0, 0.32' : '20, 30, 45, 0.12'})`},
      ]}
    >
      <View ref={cardRef} collapsable={false} style={[styles.card, {borderColor: colors.separator}]}>
        {task.ability ? (
          <ExploreAbilityCard task={task} favorite={favorite} onOpen={onOpen} onFavorite={onFavorite} />
        ) : (
          <CardContent {...props} />
        )}
        {isDetailSource && (
          <GlassSurface
            pointerEvents="none"
            intensity={65}
            blurTint={isDark ? 'systemUltraThinMaterialDark' : 'systemUltraThinMaterialLight'}
            style={StyleSheet.absoluteFill}
          />
        )}
      </View>
    </View>
  )
})

/**
 * A cover already carries title, amount and location, so CardCopy is left out when there is one.
 * Only an ability offer with a cover gets a caption below it. In a fulfillment card the badge text
 * moves into the stats as their status, and the footer is dropped.
 */
function CardContent({fulfillment = false, ...props}: ExploreWaterfallCardProps) {
  const {task, favorite, onFavorite} = props
  // With a cover the footer is told to show just the like, placed on the cover. Without one it is
  // the full publisher footer.
  const hasCover = Boolean(task.publication)
  return (
    <>
      <CardPicture {...props} fulfillment={fulfillment} />
      {hasCover && task.entityType === 'ability' && <OfferCaption task={task} />}
      {fulfillment && (
        <FulfillmentCardData>
          <FulfillmentCardStats status={task.badge} />
        </FulfillmentCardData>
      )}
      {!hasCover && <CardCopy {...props} />}
      {!fulfillment && (
        <ExplorePublisherFooter
          task={task}
          favorite={favorite}
          onFavorite={onFavorite}
          likeOnCover={hasCover}
          onlyLike={hasCover}
        />
      )}
    </>
  )
}

/**
 * The picture is one large button. A cover's height is held between 240 and 280, so an imageHeight
 * of 200 gives 240 and one of 300 gives 280, while a photo takes imageHeight as it is.
 */
function CardPicture({
  task,
  width,
  imageHeight,
  onOpen,
  proportionalPublication = false,
  fulfillment,
}: ExploreWaterfallCardProps) {
  const {isDark} = useAppTheme()
  // The spoken label joins title and place, and names the amount only when there is a reward. The
  // photo's recyclingKey is the task id, so a reused cell doesn't show the former task's picture
  // while the new one loads.
  const {publication, title, place, reward} = task
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${title}，${place}${reward ? `，金额${reward}` : ''}`}
      onPress={() => onOpen(task)}
      style={({pressed}) => pressed && styles.pressed}
    >
      {publication ? (
        <PublicationCover
          task={task}
          publication={publication}
          scale={proportionalPublication ? coverScale(width) : undefined}
          height={Math.min(280, Math.max(240, imageHeight))}
        />
      ) : (
        <>
          <Image
            source={task.image}
            recyclingKey={task.id}
            contentFit="cover"
            transition={180}
            style={{width: '100%', height: imageHeight, backgroundColor: isDark ? '#24272A' : '#ECEDEC'}}
          />
          {!fulfillment && <Badge task={task} />}
        </>
      )}
    </Pressable>
  )
}

/** The size at which publication covers are made. */
const COVER = {width: 220, height: 320}
/**
 * The hairline border on both sides takes room inside the card, so it is subtracted before
 * dividing by the cover's 220. An inner width of 176 gives 0.8, and the cover then stands 320 *
 * 0.8 = 256 high. The lower bound keeps a very small width from giving a negative scale.
 */
const coverScale = (width: number) => Math.max(0, width - 2 * StyleSheet.hairlineWidth) / COVER.width

/**
 * When scale is given, height is not used.
 */
type PublicationCoverProps = {
  task: ExploreCardItem
  publication: Publication
  height: number
  /** Draws the cover at its own size and scales it as a whole. */
  scale?: number
}

function PublicationCover({task, publication, height, scale}: PublicationCoverProps) {
  // The amount is passed without currency sign and thousands commas: "¥1,200" becomes "1200", and
  // a missing reward becomes an empty string.
  const card = (
    <PublicationCard
      compact
      card={publication}
      title={task.title}
      amount={task.reward?.replace(/[¥,]/g, '') ?? ''}
      location={formatExploreLocation(task)}
    />
  )
  if (scale === undefined) return <View style={{height}}>{card}</View>
  // A transform doesn't change layout, so the outer view reserves the scaled height itself. The
  // inner view keeps 220 by 320 and shrinks or grows from its top left corner; from the centre it
  // would drift out of the reserved space.
  return (
    <View style={{height: COVER.height * scale}}>
      <View style={{...COVER, transformOrigin: 'top left', transform: [{scale}]}}>{card}</View>
    </View>
  )
}

function Badge({task: {badge, entityType, route}}: Pick<ExploreWaterfallCardProps, 'task'>) {
  const {scheme} = useAppTheme()
  // The order decides: a finished contract is coloured as completed, not as a contract. The route
  // is looked at only when neither of the first two cases fits.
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

function OfferCaption({task}: Pick<ExploreWaterfallCardProps, 'task'>) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.caption}>
      <Text numberOfLines={2} style={[styles.captionTitle, {color: colors.text}]}>
        {task.title}
      </Text>
      {!!task.place && (
        <Text numberOfLines={2} style={[styles.captionPlace, {color: colors.tertiaryText}]}>
          {formatExploreLocation(task)}
        </Text>
      )}
    </View>
  )
}

/**
 * The title needs its own Pressable because it lies outside the button made by CardPicture. The
 * badge joins the price row only when it speaks of items sold or left, and without a reward the
 * whole row goes.
 */
function CardCopy({task, onOpen, fulfillment}: ExploreWaterfallCardProps) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.copy, fulfillment && {backgroundColor: colors.surface}]}>
      {!!task.reward && (
        <View style={styles.priceRow}>
          <Text style={[styles.small, {color: colors.secondaryText}]}>金额</Text>
          <Text style={[styles.price, numeralFont.bold, {color: colors.text}]}>{task.reward}</Text>
          {/已售|剩/.test(task.badge) && (
            <Text numberOfLines={1} style={[styles.small, styles.sales, {color: colors.secondaryText}]}>
              {task.badge}
            </Text>
          )}
        </View>
      )}
      <Pressable accessibilityRole="button" onPress={() => onOpen(task)}>
        <Text numberOfLines={2} style={[styles.title, {color: colors.text}]}>
          {task.title}
        </Text>
      </Pressable>
    </View>
  )
}

const RADIUS = 12

/**
 * A title keeps room for two lines of 28, hence its minHeight of 56, so cards with short and long
 * titles line up alike.
 */
const styles = StyleSheet.create({
  card: {
    borderRadius: RADIUS,
    borderCurve: 'continuous',
    borderWidth: StyleSheet.hairlineWidth,
    overflow: 'hidden',
  },
  pressed: {opacity: 0.78},
  badge: {position: 'absolute', top: 8, left: 8, borderRadius: 10, paddingHorizontal: 8, paddingVertical: 3},
  badgeText: {color: '#FFFFFF', fontSize: 11, fontWeight: '700'},
  caption: {padding: 10, gap: 3},
  captionTitle: {fontSize: 15, lineHeight: 21, fontWeight: '700'},
  captionPlace: {fontSize: 11, lineHeight: 16},
  copy: {minHeight: 101, padding: 10, gap: 4},
  priceRow: {flexDirection: 'row', alignItems: 'baseline', gap: 5},
  price: {fontSize: 20, lineHeight: 25, fontVariant: ['tabular-nums']},
  small: {fontSize: 11},
  sales: {flex: 1, textAlign: 'right'},
  title: {fontSize: 20, lineHeight: 28, fontWeight: '700', minHeight: 56},
})
