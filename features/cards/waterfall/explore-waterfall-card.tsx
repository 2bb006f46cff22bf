/*
 * Puts the parts of a waterfall card together inside one rounded frame. A task with ability data
 * goes to ExploreAbilityCard; others go to CardContent, where a publication and the fulfillment
 * flag decide which parts appear. With a publication, the cover carries the words and the heart,
 * and an offer gets a caption below. Without one, a picture is followed by price, title and the
 * publisher's line. Finished work has figures where the publisher or heart would be.
 */
import {memo, type ReactNode, type Ref} from 'react'
import {Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native'
import {CappedText} from '@/shell/looks/capped-text'
import {GlassSurface} from '@/shell/looks/glass-surface'
import {useLargeType} from '@/shell/looks/use-large-type'
import {numeralFont, pressed as underFinger, type, useAppTheme} from '@/shell/theme'
import {ExploreAbilityCard} from './explore-ability-card'
import {type ExploreCardItem, formatExploreLocation} from './explore-card-item'
import {ExploreCardPicture} from './explore-card-picture'
import {ExplorePublisherFooter} from './explore-publisher-footer'
import {FulfillmentCardData, FulfillmentCardStats} from './fulfillment-card'

type ExploreWaterfallCardProps = {
  task: ExploreCardItem
  width: number
  /**
   * The height of a plain picture. A cover takes it within limits, or not at all when
   * proportionalPublication is set; an example offer ignores it.
   */
  imageHeight: number
  favorite: boolean
  onFavorite?: (id: string) => void
  /**
   * Gets the whole task. Like the other props it is compared by identity, so a function made anew
   * on each render of the list would draw all its cards again.
   */
  onOpen: (task: ExploreCardItem) => void
  cardRef?: Ref<View>
  /** The card is open in the caller's overlay, which grew from here. */
  isDetailSource?: boolean
  /**
   * Scales the publication cover as a whole to the card's width; without it the cover is laid out
   * at that width.
   */
  proportionalPublication?: boolean
  /** The card of finished work: figures in place of the publisher. */
  fulfillment?: boolean
  /**
   * Comes last in the list of styles, so it wins over the card's own width, colours and shadow.
   */
  style?: StyleProp<ViewStyle>
}

/** One item of a two-column waterfall. Lists hold many of them, so it is drawn again only for new inputs. */
export const ExploreWaterfallCard = memo(function ExploreWaterfallCard(props: ExploreWaterfallCardProps) {
  const {task, width, favorite, onFavorite, onOpen, cardRef, isDetailSource, fulfillment, style} = props
  const {colors, isDark} = useAppTheme()
  // Kept from being collapsed so that cardRef has a native view to measure. The glass for an open
  // card is the last child and so lies over the content, but lets touches through.
  return (
    <View
      ref={cardRef}
      collapsable={false}
      style={[
        styles.card,
        {width, backgroundColor: colors.surface, borderColor: colors.separator},
        fulfillment && {boxShadow: `0 3px 10px rgba(${isDark ? '0, 0, 0, 0.32' : '20, 30, 45, 0.12'})`},
        style,
      ]}
    >
      {task.ability ? (
        <ExploreAbilityCard task={task} favorite={favorite} onOpen={onOpen} onFavorite={onFavorite} />
      ) : (
        <CardContent {...props} />
      )}
      {isDetailSource && (
        <GlassSurface
          pointerEvents="none"
          intensity={65}
          blurTint="systemUltraThinMaterial"
          style={StyleSheet.absoluteFill}
        />
      )}
    </View>
  )
})

function CardContent({fulfillment = false, ...props}: ExploreWaterfallCardProps) {
  const {task, favorite, onFavorite} = props
  // Must agree with ExploreCardPicture, which draws a cover on the same condition. If the two
  // differed, a card could show its title twice or not at all. Null and undefined both count as no
  // publication.
  const hasCover = Boolean(task.publication)
  return (
    <>
      <ExploreCardPicture {...props} fulfillment={fulfillment} />
      {hasCover && task.entityType === 'ability' && <OfferCaption {...props} />}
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

type WordsProps = Pick<ExploreWaterfallCardProps, 'task' | 'onOpen'> & {
  style: StyleProp<ViewStyle>
  children: ReactNode
}

/** A finger opens the card by its words, too. For readers and the keyboard it has buttons, and these are to be read. */
const Words = ({task, onOpen, style, children}: WordsProps) => (
  <Pressable
    accessible={false}
    tabIndex={-1}
    onPress={() => onOpen(task)}
    style={({pressed}) => [style, pressed && underFinger]}
  >
    {children}
  </Pressable>
)

/**
 * Stands under the cover of an offer. An empty place drops the second line, for which
 * formatExploreLocation would otherwise write "地点待确认".
 */
function OfferCaption({task, onOpen}: ExploreWaterfallCardProps) {
  const {colors} = useAppTheme()
  return (
    <Words task={task} onOpen={onOpen} style={styles.caption}>
      <Text
        numberOfLines={2}
        textBreakStrategy="balanced"
        style={[styles.captionTitle, {color: colors.text}]}
      >
        {task.title}
      </Text>
      {!!task.place && (
        <Text numberOfLines={2} style={[styles.captionPlace, {color: colors.tertiaryText}]}>
          {formatExploreLocation(task)}
        </Text>
      )}
    </Words>
  )
}

/**
 * The price row is left out for a missing or empty reward. It repeats the badge when that tells of
 * stock: "剩 3 条" matches, "已抢完" doesn't. The title has a Pressable of its own, since the Words
 * around it are no button to a screen reader; the inner one takes the touch, so onOpen runs once.
 */
function CardCopy({task, onOpen, fulfillment}: ExploreWaterfallCardProps) {
  const {colors} = useAppTheme()
  // Large type gets four lines for the title in place of two, as fewer words fit on each.
  const isLarge = useLargeType()
  return (
    <Words
      task={task}
      onOpen={onOpen}
      style={[styles.copy, fulfillment && {backgroundColor: colors.surface}]}
    >
      {!!task.reward && (
        <View style={styles.priceRow}>
          <Text style={[styles.small, {color: colors.secondaryText}]}>金额</Text>
          <CappedText largest={1.5} style={[styles.price, numeralFont.bold, {color: colors.text}]}>
            {task.reward}
          </CappedText>
          {/已售|剩/.test(task.badge) && (
            <Text numberOfLines={1} style={[styles.small, styles.sales, {color: colors.secondaryText}]}>
              {task.badge}
            </Text>
          )}
        </View>
      )}
      <Pressable accessibilityRole="button" onPress={() => onOpen(task)}>
        <CappedText
          largest={1.5}
          numberOfLines={isLarge ? 4 : 2}
          textBreakStrategy="balanced"
          style={[styles.title, {color: colors.text}]}
        >
          {task.title}
        </CappedText>
      </Pressable>
    </Words>
  )
}

/**
 * The card clips what it holds, so picture and glass follow its round corners. The minimum heights
 * of copy and title keep a card with a short title from being much lower than its neighbours.
 */
const styles = StyleSheet.create({
  card: {
    borderRadius: 12,
    borderCurve: 'continuous',
    borderWidth: StyleSheet.hairlineWidth,
    overflow: 'hidden',
  },
  caption: {padding: 10, gap: 3},
  captionTitle: type(15, '700'),
  captionPlace: type(11),
  copy: {minHeight: 101, padding: 10, gap: 4},
  priceRow: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', gap: 5},
  price: {...type(20, '700'), fontVariant: ['tabular-nums']},
  small: type(11),
  sales: {flexGrow: 1, textAlign: 'right'},
  title: {...type(20, '700'), minHeight: 56},
})
