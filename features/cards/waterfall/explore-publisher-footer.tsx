/*
 * Draws the line that names a card's publisher and the heart that belongs to it. The heart is made
 * once and placed either at the end of that line or over the cover. For an offer from the server
 * its state comes from useOfferLike; for other cards the caller holds it and is told of taps
 * through onFavorite. The constants at the end also tell covers how much room to leave under the
 * heart.
 */
import {StyleSheet, Text, View} from 'react-native'
import {usePublicProfile} from '@/api/queries/use-public-profile'
import {ListPicture} from '@/features/cards/cover/list-picture'
import {onceATap} from '@/shell/controls/last-touch'
import {useLargeType} from '@/shell/looks/use-large-type'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {useAppTheme} from '@/shell/theme'
import {type ExploreCardItem, formatExploreLocation} from './explore-card-item'
import {HEART_SIZE, LikeButton} from './like-button'
import {useOfferLike} from './use-offer-like'

type ExplorePublisherFooterProps = {
  task: ExploreCardItem
  favorite: boolean
  onFavorite?: (id: string) => void
  /** The like control stands on the card's top right corner. */
  likeOnCover?: boolean
  /**
   * Leaves out the publisher's line. It needs likeOnCover beside it, since the heart would
   * otherwise stand in that line and vanish with it.
   */
  onlyLike?: boolean
  compact?: boolean
  /**
   * Lays the line over the bottom of the parent and takes it out of the layout.
   */
  overlay?: boolean
}

/** Who offers the card, and the heart: an offer's like on the server, or a favourite of the caller's. */
export function ExplorePublisherFooter({likeOnCover, onlyLike, ...card}: ExplorePublisherFooterProps) {
  const like = <CardLike {...card} likeOnCover={likeOnCover} />
  return (
    <>
      {!onlyLike && <PublisherLine {...card}>{!likeOnCover && like}</PublisherLine>}
      {likeOnCover && like}
    </>
  )
}

function CardLike({task, favorite, onFavorite, likeOnCover}: ExplorePublisherFooterProps) {
  // A list draws another card with the same parts, which must not stay busy for the last one.
  if (task.entityType === 'ability' && task.remote)
    return <OfferLike key={task.id} task={task} onCover={likeOnCover} />
  // Without a handler a tap could change nothing, so there is no heart. Offers from the server
  // have returned before this and don't need one.
  if (!onFavorite) return null
  // The caller's own favourite is added here, so task.likes must not include it: 4 likes show as 5
  // once it is a favourite.
  const count = task.likes + (favorite ? 1 : 0)
  return (
    <LikeButton
      selected={favorite}
      count={count}
      busy={false}
      onCover={likeOnCover}
      onPress={onceATap(() => onFavorite(task.id))}
      style={likeOnCover && styles.onCover}
    />
  )
}

/**
 * A component of its own so that the hook runs just for offers of the server; CardLike couldn't
 * call it under a condition.
 */
function OfferLike({task, onCover}: {task: ExploreCardItem; onCover?: boolean}) {
  // Until the state is there, the heart is empty and the count is the card's own.
  const {state, busy, toggle} = useOfferLike(task.id)
  return (
    <LikeButton
      selected={state?.liked ?? false}
      count={state?.likes ?? task.likes}
      busy={busy}
      onCover={onCover}
      onPress={toggle}
      style={onCover && styles.onCover}
    />
  )
}

type PublisherLineProps = Pick<ExplorePublisherFooterProps, 'task' | 'compact' | 'overlay'> & {
  children: React.ReactNode
}

function PublisherLine({task, compact = false, overlay, children}: PublisherLineProps) {
  const {colors} = useAppTheme()
  const isLarge = useLargeType()
  const {publisherId, ability} = task
  // Called for cards without a publisherId too, as a hook can't be skipped.
  const profile = usePublicProfile(publisherId)
  // An example offer brings its own name. An empty nickname falls through to "发布者" because of
  // `||`, where `??` would keep it.
  const name = ability?.name ?? (profile?.nickname || '发布者')
  const avatar = task.publisherAvatar ?? profile?.avatarUrl
  const size = compact ? 24 : 30
  const fontSize = compact ? 10 : 11
  return (
    <View style={[styles.line, {minHeight: compact ? 34 : 47}, overlay && styles.overlay]}>
      {avatar ? (
        <View style={[styles.avatar, {width: size, height: size, borderRadius: size / 2}]}>
          <ListPicture source={avatar} />
        </View>
      ) : (
        <UserAvatar label={name} size={size} />
      )}
      <View style={styles.texts}>
        <Text numberOfLines={isLarge ? 2 : 1} style={[styles.name, {fontSize, color: colors.text}]}>
          {name}
        </Text>
        <Text numberOfLines={isLarge ? 2 : 1} style={{fontSize, color: colors.secondaryText}}>
          {ability?.experience || task.badge || formatExploreLocation(task)}
        </Text>
      </View>
      {children}
    </View>
  )
}

/**
 * Stands before the styles, which read it while the module loads. With a heart of 36 and 6 of
 * room, covers are free from 14 + 36 + 6 = 56 down.
 */
const TOP_ON_COVER = 14
/** Where a cover is free of the heart, with a little room. */
export const BELOW_HEART = TOP_ON_COVER + HEART_SIZE + 6

const styles = StyleSheet.create({
  onCover: {position: 'absolute', top: TOP_ON_COVER, right: 10, zIndex: 5},
  line: {flexDirection: 'row', alignItems: 'center', gap: 7, paddingHorizontal: 8, paddingBottom: 6},
  overlay: {position: 'absolute', left: 8, right: 8, bottom: 4},
  avatar: {overflow: 'hidden', backgroundColor: '#F0F1F3'},
  texts: {flex: 1},
  name: {fontWeight: '600'},
})
