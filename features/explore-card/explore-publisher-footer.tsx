/*
 * Draws a card's publisher line and its heart, either together or with the heart placed on the
 * cover. Remote offers take their like from the server through a hook, while other cards use the
 * favourite state and callback handed in by the caller. Both ways end in the same button, so the
 * layout does not depend on where the like is kept.
 */
import {Image} from 'expo-image'
import {StyleSheet, Text, View} from 'react-native'
import {usePublicProfile} from '@/features/profile/use-public-profile'
import {useAppTheme} from '@/shell/theme'
import {UserAvatar} from '@/shell/user-avatar'
import {type ExploreCardItem, formatExploreLocation} from './explore-card-item'
import {LikeButton} from './like-button'
import {useOfferLike} from './use-offer-like'

type ExplorePublisherFooterProps = {
  task: ExploreCardItem
  favorite: boolean
  /**
   * Without it, a card that is not a remote offer shows no heart.
   */
  onFavorite?: (id: string) => void
  /** The like control stands on the card's top right corner. */
  likeOnCover?: boolean
  /**
   * Drops the publisher line. The heart normally sits in that line, so this needs the like on the
   * cover as well, or nothing is drawn.
   */
  onlyLike?: boolean
  compact?: boolean
  overlay?: boolean
}

/** Who offers the card, and the heart: an offer's like on the server, or a favourite of the caller's. */
export function ExplorePublisherFooter({likeOnCover, onlyLike, ...card}: ExplorePublisherFooterProps) {
  // Made once and placed in exactly one of the two spots, or in none when only the like is wanted
  // but not on the cover.
  const like = <CardLike {...card} />
  return (
    <>
      {!onlyLike && <PublisherLine {...card}>{!likeOnCover && like}</PublisherLine>}
      {likeOnCover && (
        <View pointerEvents="box-none" style={styles.onCover}>
          {like}
        </View>
      )}
    </>
  )
}

function CardLike({task, favorite, onFavorite}: ExplorePublisherFooterProps) {
  // A list draws another card with the same parts, which must not stay busy for the last one.
  if (task.entityType === 'ability' && task.remote) return <OfferLike key={task.id} task={task} />
  if (!onFavorite) return null
  // The caller's own favourite is added to the card's number: 12 likes show as 13 while it is
  // selected, and as 12 again afterwards.
  const count = task.likes + (favorite ? 1 : 0)
  return <LikeButton selected={favorite} count={count} busy={false} onPress={() => onFavorite(task.id)} />
}

/**
 * Until the server's state is there, and for someone not signed in, the heart is empty and the
 * count is the card's own. Afterwards both come from that state, with nothing added.
 */
function OfferLike({task}: {task: ExploreCardItem}) {
  const {state, busy, toggle} = useOfferLike(task.id)
  return (
    <LikeButton
      selected={state?.liked ?? false}
      count={state?.likes ?? task.likes}
      busy={busy}
      onPress={toggle}
    />
  )
}

type PublisherLineProps = Pick<ExplorePublisherFooterProps, 'task' | 'compact' | 'overlay'> & {
  children: React.ReactNode
}

function PublisherLine({task, compact = false, overlay, children}: PublisherLineProps) {
  const {colors} = useAppTheme()
  const {publisherId, ability} = task
  const profile = usePublicProfile(publisherId)
  // An offer's own name wins even over a loaded profile. An empty nickname counts as missing and
  // gives way to the general label, which also fills in while the profile is absent.
  const name = ability?.name ?? (profile?.nickname || '发布者')
  const size = compact ? 24 : 30
  const fontSize = compact ? 10 : 11
  return (
    <View style={[styles.line, {minHeight: compact ? 34 : 47}, overlay && styles.overlay]}>
      {task.publisherAvatar ? (
        <Image source={task.publisherAvatar} style={{width: size, height: size, borderRadius: size / 2}} />
      ) : (
        <UserAvatar uri={profile?.avatarUrl} label={name} size={size} />
      )}
      <View style={styles.texts}>
        <Text numberOfLines={1} style={[styles.name, {fontSize, color: colors.text}]}>
          {name}
        </Text>
        <Text numberOfLines={1} style={{fontSize, color: colors.secondaryText}}>
          {ability?.experience || task.badge || formatExploreLocation(task)}
        </Text>
      </View>
      {children}
    </View>
  )
}

/**
 * The overlay style takes the line out of the flow and pins it to the bottom of whatever holds it;
 * otherwise the line takes up its own height.
 */
const styles = StyleSheet.create({
  onCover: {position: 'absolute', top: 14, right: 10, zIndex: 5},
  line: {flexDirection: 'row', alignItems: 'center', gap: 7, paddingHorizontal: 8, paddingBottom: 6},
  overlay: {position: 'absolute', left: 8, right: 8, bottom: 4},
  texts: {flex: 1},
  name: {fontWeight: '600'},
})
