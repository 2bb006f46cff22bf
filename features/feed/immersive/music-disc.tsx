/*
 * Shows a post's track as a pill that opens the camera with that track's details as route
 * parameters. One flag, turning, drives both halves: it starts or pauses the audio player and sets
 * the record spinning or holds it at its angle. The player sits in a child that draws nothing, so
 * no player is made when the caller says the sound comes from elsewhere, or when the track is an
 * original sound. An original sound also swaps the note and title for the creator's avatar and
 * name.
 */
import {type AudioPlayer, useAudioPlayer} from 'expo-audio'
import {useRouter} from 'expo-router'
import {useEffect} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withSequence,
  withTiming,
} from 'react-native-reanimated'
import type {ActivityMusic} from '@/api/schema/activity'
import {useSilenceable} from '@/features/media/play/silence'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {addressParam} from '@/shell/pages/address-param'
import {radii, type} from '@/shell/theme'

/** The sound of somebody's own film, for others to film to. */
export const isOriginalSound = ({id}: ActivityMusic) => id.startsWith('original-')

type MusicDiscProps = {
  music: ActivityMusic
  dark?: boolean
  /** Its page is playing. */
  turning: boolean
  /** Something else carries the sound already. */
  silent?: boolean
  creator: {name: string; avatar: string; avatarUrl?: string}
}

/** The music of a post on a record that turns. Leads to the camera, to film to the same music. */
export function MusicDisc({music, dark = false, turning, silent = false, creator}: MusicDiscProps) {
  const router = useRouter()
  // Decided by the id alone: "original-42" shows the creator's face and name, hides the artist and
  // mounts no Tune, whatever url the track has.
  const isOriginal = isOriginalSound(music)
  const angle = useTurns(turning)
  const {id, title, artist, url, license} = music
  const ink = {color: dark ? '#FFFFFF' : '#17181A'}
  const faint = {color: dark ? 'rgba(255, 255, 255, 0.66)' : '#6B7280'}

  // The licence key is left out altogether when there is none, so the camera page gets no empty
  // parameter for it. The address goes through addressParam first, unlike the other values.
  function filmToIt() {
    const params = {
      type: 'video',
      musicId: id,
      musicTitle: title,
      musicArtist: artist,
      musicUrl: addressParam(url),
      ...(license && {musicLicense: license}),
    }
    router.push({pathname: '/activity-capture', params})
  }

  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${isOriginal ? '原创' : title}，${turning ? '播放中' : '已停止'}`}
      accessibilityHint="拍同款"
      onPress={filmToIt}
      style={({pressed}) => [
        styles.pill,
        {backgroundColor: dark ? 'rgba(25, 25, 27, 0.86)' : 'rgba(255, 255, 255, 0.94)'},
        pressed && styles.pressed,
      ]}
    >
      {!silent && !isOriginal && <Tune url={url} playing={turning} />}
      <Animated.View style={[styles.record, angle]}>
        {isOriginal ? (
          <UserAvatar uri={creator.avatarUrl} label={creator.avatar || '我'} size={32} />
        ) : (
          <View style={styles.heart}>
            <Text style={styles.note}>♪</Text>
          </View>
        )}
      </Animated.View>
      <View style={styles.words}>
        <Text numberOfLines={1} style={[type(14, '700'), ink]}>
          {isOriginal ? (creator.name ? `@${creator.name}的原创` : '当前用户原创') : title}
        </Text>
        {!isOriginal && !!artist && (
          <Text numberOfLines={1} style={[type(12), faint]}>
            {artist}
          </Text>
        )}
      </View>
      <Text numberOfLines={1} style={[styles.same, ink]}>
        拍同款
      </Text>
    </Pressable>
  )
}

/** Plays a track over and over. */
function Tune({url, playing}: {url: string; playing: boolean}) {
  const player = useAudioPlayer(url)
  useSilenceable(player)
  // Runs after the first render and again when the player or the flag changes, so a new url that
  // brings a new player starts in the right state.
  useEffect(() => {
    if (playing) playOver(player)
    else player.pause()
  }, [player, playing])
  return null
}

function playOver(player: AudioPlayer) {
  player.loop = true
  player.play()
}

const TURN_MS = 7000
/**
 * A function, since each use in the sequence below needs an animation of its own. It runs to 1
 * from wherever the value stands.
 */
const turn = () => withTiming(1, {duration: TURN_MS, easing: Easing.inOut(Easing.quad)})

function useTurns(turning: boolean) {
  const turned = useSharedValue(0)
  useEffect(() => {
    if (!turning) return
    // The first turn ends the round that was broken off: stopped at 0.25, the record goes on from
    // 90 to 360 degrees, and takes the full 7 seconds for it. Then each round jumps to 0, which
    // looks the same as 360 degrees, and turns again; -1 repeats without end. Without the first
    // turn a restart would snap back to 0.
    turned.set(withSequence(turn(), withRepeat(withSequence(withTiming(0, {duration: 0}), turn()), -1)))
    // Cancelling leaves the value where it is, so the record stops at its angle and the next start
    // can go on from there.
    return () => cancelAnimation(turned)
  }, [turned, turning])
  return useAnimatedStyle(() => ({transform: [{rotate: `${turned.get() * 360}deg`}]}))
}

const styles = StyleSheet.create({
  pill: {
    alignSelf: 'flex-start',
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 9,
    padding: 6,
    paddingRight: 10,
    borderRadius: radii.round,
  },
  pressed: {opacity: 0.8},
  record: {
    width: 44,
    height: 44,
    borderRadius: 22,
    borderWidth: 2,
    borderColor: '#74767B',
    backgroundColor: '#242528',
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.25)',
  },
  heart: {
    width: 28,
    height: 28,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#111214',
  },
  note: {fontSize: 15, lineHeight: 19, color: '#FFFFFF'},
  words: {flexShrink: 1, maxWidth: 160},
  same: {
    flexShrink: 0,
    ...type(12, '600'),
    paddingHorizontal: 9,
    paddingVertical: 4,
    borderRadius: radii.round,
    overflow: 'hidden',
    backgroundColor: 'rgba(128, 130, 136, 0.34)',
  },
})
