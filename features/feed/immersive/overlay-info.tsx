/*
 * Builds a column of white, shadowed text from one post and leaves out the title, body, place or
 * music when the post has none. It keeps no state of its own: the result follows from the post,
 * the large-type setting and whether a handler for the place was given. The place is made once as
 * an element and then put in one of two spots, beside the author or on a line below. Music is
 * handed to the disc, which turns and plays by the caller's flag.
 */
import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {ActivityPost} from '@/api/activity-post'
import {SymbolView} from '@/shell/icons/symbol-view'
import {textShadow} from '@/shell/looks/text-shadow'
import {useLargeType} from '@/shell/looks/use-large-type'
import {radii, type, typography} from '@/shell/theme'
import {MusicDisc} from './music-disc'

type ActivityOverlayInfoProps = {
  post: ActivityPost
  /** Whether what the page shows is playing. */
  musicPlaying: boolean
  /**
   * Without it the place is a plain label: no button role, no arrow, and presses are disabled.
   */
  onLocationPress?: () => void
}

/** Who wrote what, when, where and to which music, over the picture of it. */
export function ActivityOverlayInfo({post, musicPlaying, onLocationPress}: ActivityOverlayInfoProps) {
  // The whole post also serves as the disc's creator, which takes the name and the avatar from it.
  const {name, time, title, body, location, visibility, music, video} = post
  const isLarge = useLargeType()
  // The double negation matters: an empty location gives false, which draws nothing, while an
  // empty string as a child of a View is an error in React Native.
  const place = !!location && (
    <Pressable
      accessibilityRole={onLocationPress && 'button'}
      accessibilityLabel={`查看${location}`}
      disabled={!onLocationPress}
      hitSlop={8}
      onPress={onLocationPress}
      style={[styles.place, isLarge && styles.alone]}
    >
      <SymbolView name="location.fill" size={13} tintColor="#FFFFFF" />
      <Text numberOfLines={1} style={[type(13, '600'), styles.placeName]}>
        {location}
      </Text>
      {onLocationPress && <SymbolView name="chevron.right" size={12} tintColor="#FFFFFF" />}
    </Pressable>
  )
  return (
    <View accessibilityLabel="动态信息" style={styles.info}>
      <View style={styles.row}>
        <View style={[styles.author, isLarge && styles.wrapping]}>
          <Text numberOfLines={1} style={[type(17, '700'), styles.name]}>
            @{name}
          </Text>
          {visibility === 'private' && (
            <View style={styles.private}>
              <SymbolView name="lock.fill" size={12} tintColor="#FFFFFF" />
              <Text style={[type(12, '600'), styles.ink]}>私密</Text>
            </View>
          )}
          <Text numberOfLines={1} style={[type(14), styles.time]}>
            {isLarge ? time : `· ${time}`}
          </Text>
        </View>
        {!isLarge && place}
      </View>
      {isLarge && place}
      {!!title.trim() && (
        <Text numberOfLines={2} style={[type(18, '700'), styles.ink]}>
          {title}
        </Text>
      )}
      {!!body && (
        <Text numberOfLines={2} style={[typography.body, styles.ink]}>
          {body}
        </Text>
      )}
      {music && (
        // A film carries its music as its own sound.
        <MusicDisc dark music={music} turning={musicPlaying} silent={video !== undefined} creator={post} />
      )}
    </View>
  )
}

/**
 * Shared by the text styles below. The time spreads it first and sets its colour afterwards, since
 * the later key wins; the other way round it would be plain white.
 */
const shadow = {
  color: '#FFFFFF',
  ...textShadow('rgba(0, 0, 0, 0.4)', 3, 1),
}
/**
 * With box-none a container lets touches through to what lies beneath, yet its children still get
 * theirs. So the place and the disc can be pressed, while a swipe or tap between them reaches the
 * page. The author's line takes no touches at all.
 */
const styles = StyleSheet.create({
  info: {gap: 8, pointerEvents: 'box-none'},
  ink: shadow,
  row: {flexDirection: 'row', alignItems: 'center', gap: 8, pointerEvents: 'box-none'},
  author: {flex: 1, flexDirection: 'row', alignItems: 'center', gap: 6, pointerEvents: 'none'},
  // Large letters leave the time no room beside a name.
  wrapping: {flexWrap: 'wrap'},
  name: {...shadow, flexShrink: 1},
  // It gives way before the name does, of which even a hair's breadth would cost a character.
  time: {...shadow, flexShrink: 1e6, color: 'rgba(255, 255, 255, 0.8)'},
  private: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    paddingHorizontal: 7,
    paddingVertical: 2,
    borderRadius: radii.badge,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  place: {
    minWidth: 66,
    maxWidth: '48%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderRadius: radii.round,
    backgroundColor: 'rgba(0, 0, 0, 0.42)',
  },
  alone: {alignSelf: 'flex-start', maxWidth: '100%'},
  placeName: {flexShrink: 1, color: '#FFFFFF'},
})
