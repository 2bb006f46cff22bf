/*
 * Draws a post as a tile in one of three looks: its picture under a shade, a grey gradient for a
 * film without a picture, or its own words. The look follows from `picture` and `video`, and so
 * does the colour of the figures. The private badge and the figures are laid over whichever look
 * was chosen. A press opens the immersive page at this post, and `mine` travels there as a route
 * parameter.
 */
import {LinearGradient} from 'expo-linear-gradient'
import {useRouter} from 'expo-router'
import {Pressable, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import type {ActivityPost} from '@/api/activity-post'
import {ListPicture} from '@/features/cards/cover/list-picture'
import {SymbolView} from '@/shell/icons/symbol-view'
import {CappedText} from '@/shell/looks/capped-text'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'

type PostTileProps = {
  post: ActivityPost
  /** It stands among the signed-in person's own, and opens among them. */
  mine?: boolean
}

/** A post among all those of a person. Opens it. */
export function PostTile({post, mine = false}: PostTileProps) {
  const {colors} = useAppTheme()
  // Letters grow with this scale while the tile does not, so the words get fewer lines:
  // `Math.floor(4 / fontScale)` gives 4 at scale 1, 2 at 1.5 and 1 at 3.
  const {fontScale} = useWindowDimensions()
  const router = useRouter()
  const {id, title, body, image, video, visibility, likes, views} = post
  // A film without a picture of its own names itself.
  const poster = video && video.poster !== video.source ? video.poster : undefined
  // For a film only the poster counts, even if the post has an `image` as well. Without a poster
  // this is undefined, and the tile falls to the gradient.
  const picture = video ? poster : image
  // White belongs to the two dark grounds, the shade and the gradient. A post of words lies on the
  // theme's own colour, where white could vanish, so it takes the theme's ink.
  const ink = picture || video ? '#FFFFFF' : colors.secondaryText
  const figure = [type(12, '600'), styles.figure, {color: ink}]
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`查看动态：${title || body || '未命名动态'}`}
      onPress={() =>
        router.push({pathname: '/activity-immersive', params: {initialPostId: id, ...(mine && {mine: '1'})}})
      }
      style={({pressed}) => [styles.tile, {backgroundColor: colors.elevated}, pressed && underFinger]}
    >
      {picture ? (
        <>
          <ListPicture fadesIn source={picture} />
          <View style={styles.shade} />
          {!!video && (
            <View style={styles.film}>
              <PlayBadge />
            </View>
          )}
        </>
      ) : video ? (
        <LinearGradient colors={['#7B828C', '#474C54']} style={styles.film}>
          <PlayBadge />
          <Text style={[type(13, '600'), styles.white]}>视频</Text>
        </LinearGradient>
      ) : (
        <View style={[styles.words, visibility === 'private' && styles.belowBadge]}>
          <Text numberOfLines={Math.floor(4 / fontScale)} style={[type(15, '600'), {color: colors.text}]}>
            {title || body}
          </Text>
        </View>
      )}
      {visibility === 'private' && (
        <View style={styles.private}>
          <SymbolView name="lock.fill" size={11} tintColor="#FFFFFF" />
          <CappedText largest={1.2} style={[type(11, '600'), styles.white]}>
            私密
          </CappedText>
        </View>
      )}
      <View style={styles.figures}>
        {likes > 0 && (
          <View style={styles.pair}>
            <SymbolView name="heart.fill" size={13} tintColor={ink} />
            <CappedText largest={1.3} style={figure}>
              {likes}
            </CappedText>
          </View>
        )}
        <View style={styles.pair}>
          <SymbolView name="eye.fill" size={13} tintColor={ink} />
          <CappedText largest={1.3} style={figure}>
            {views}
          </CappedText>
        </View>
      </View>
    </Pressable>
  )
}

/**
 * Marks a film in both of its looks, so that one with a poster can be told from a photo.
 */
const PlayBadge = () => (
  <View style={styles.play}>
    <SymbolView name="play.fill" size={18} tintColor="#FFFFFF" />
  </View>
)

/**
 * The height follows from the width by the ratio: 120 wide gives 160 high. Shade, film, words and
 * badge are placed absolutely and take no room, so `flex-end` puts the figures at the foot. The
 * badge begins 6 from the top, and `belowBadge` starts the words of a private post at 30 to keep
 * them clear of it.
 */
const styles = StyleSheet.create({
  tile: {aspectRatio: 3 / 4, margin: 1, justifyContent: 'flex-end', overflow: 'hidden'},
  shade: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 34,
    backgroundColor: 'rgba(0, 0, 0, 0.3)',
  },
  film: {...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', gap: 4},
  play: {
    width: 40,
    height: 40,
    borderRadius: radii.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.45)',
  },
  white: {color: '#FFFFFF'},
  private: {
    position: 'absolute',
    top: 6,
    right: 6,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: radii.badge,
    backgroundColor: 'rgba(0, 0, 0, 0.55)',
  },
  words: {position: 'absolute', top: 0, left: 0, right: 0, padding: 10},
  belowBadge: {paddingTop: 30},
  figures: {flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 8, paddingVertical: 8},
  pair: {flexDirection: 'row', alignItems: 'center', gap: 3},
  figure: {fontVariant: ['tabular-nums']},
})
