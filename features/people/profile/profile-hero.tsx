/*
 * Draws the head of a profile: the bar handed in, the portrait with name and account, four figures
 * and a note. It is built in layers, with the cover picture lowest, then a gradient, then a press
 * layer for changing the cover, then the content. Whether there is a `coverUrl` decides the
 * gradient and the ink together. Passing `cover` turns on the press layer and lets the picture
 * stretch with the shared value `pulled`.
 */
import {LinearGradient} from 'expo-linear-gradient'
import type {ReactNode} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import Animated, {type SharedValue, useAnimatedStyle} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import type {PublicProfile} from '@/api/schema/public-profile'
import {knownFigure} from '@/shell/looks/known-figure'
import {PatientImage} from '@/shell/looks/patient-image'
import {textShadow} from '@/shell/looks/text-shadow'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {type, useAppTheme} from '@/shell/theme'

/**
 * Stands in for a note that is null, undefined or empty, since `||` passes over all three.
 */
const defaultNote = '记录身边的新鲜事，也在这里寻找靠谱的本地服务。'

type ProfileHeroProps = {
  person: Pick<PublicProfile, 'nickname' | 'account' | 'avatarUrl' | 'coverUrl'>
  likes?: number
  counts?: Pick<PublicProfile, 'mutualCount' | 'followingCount' | 'followers'>
  note?: string | null
  /** Stands above the person. */
  bar: ReactNode
  /**
   * Without it the portrait is a plain picture. With it, the press still stays off while there is
   * no `avatarUrl` to enlarge.
   */
  onPortrait?: () => void
  /**
   * Left out where the cover cannot be changed: there is no press layer then, the picture does not
   * stretch, and the note can be selected.
   */
  cover?: {onPress: () => void; disabled: boolean; pulled: SharedValue<number>}
}

/** Who somebody is, over the picture that they chose. */
export function ProfileHero({person, likes, counts, note, bar, onPortrait, cover}: ProfileHeroProps) {
  const {colors, isDark} = useAppTheme()
  const {top} = useSafeAreaInsets()
  const {nickname, account, avatarUrl, coverUrl} = person
  const ink = coverUrl ? [styles.onCover] : [{color: colors.text}]
  // A figure that was not given stays undefined up to `knownFigure`, so that it is not mistaken
  // here for a real 0.
  const figures = [
    ['获赞', likes],
    ['互关', counts?.mutualCount],
    ['关注', counts?.followingCount],
    ['粉丝', counts?.followers],
  ] as const
  const portrait = (
    <UserAvatar
      uri={avatarUrl}
      label={nickname}
      size={78}
      backgroundColor={colors.elevated}
      textColor={colors.text}
      borderColor="#FFFFFF"
      borderWidth={2}
    />
  )
  // Later children lie above earlier ones, so the order matters. The press layer comes after the
  // picture and the gradient but before the bar and the portrait, whose own buttons would
  // otherwise be covered. The top padding holds the content below the status bar, while the
  // picture reaches up behind it.
  return (
    <View style={[styles.hero, {paddingTop: top + 6}]}>
      {!!coverUrl && <Cover address={coverUrl} pulled={cover?.pulled} />}
      <LinearGradient
        colors={
          coverUrl
            ? ['rgba(0, 0, 0, 0.35)', 'rgba(0, 0, 0, 0.68)']
            : isDark
              ? ['#1F2328', colors.background]
              : ['#E9EEF3', colors.background]
        }
        style={StyleSheet.absoluteFill}
      />
      {cover && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="更换个人背景图"
          aria-busy={cover.disabled}
          disabled={cover.disabled}
          onPress={cover.onPress}
          style={StyleSheet.absoluteFill}
        />
      )}
      {bar}
      <View style={styles.person}>
        {onPortrait ? (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel="查看头像大图"
            disabled={!avatarUrl}
            onPress={onPortrait}
          >
            {portrait}
          </Pressable>
        ) : (
          portrait
        )}
        <View style={styles.names}>
          <Text role="heading" selectable style={[type(22, '700'), ink]}>
            {nickname}
          </Text>
          <Text selectable numberOfLines={2} style={[type(14), ink]}>
            账号：{account || '未设置'}
          </Text>
        </View>
      </View>
      <View style={styles.figures}>
        {figures.map(([label, value]) => (
          <View key={label} style={styles.figure}>
            <Text selectable style={[styles.value, ink]}>
              {knownFigure(value)}
            </Text>
            <Text style={[type(13), coverUrl ? styles.onCover : {color: colors.secondaryText}]}>{label}</Text>
          </View>
        ))}
      </View>
      {/* What lies over one's own cover lets it be pressed. */}
      <View pointerEvents={cover ? 'none' : 'auto'}>
        <Text selectable={!cover} style={[type(15), ink]}>
          {note || defaultNote}
        </Text>
      </View>
    </View>
  )
}

/** Grows as the list is pulled down. */
function Cover({address, pulled}: {address: string; pulled?: SharedValue<number>}) {
  // Runs again whenever `pulled` changes, without a React render. Pulled by 60, the picture moves
  // up by 30 and grows to 1.25 times its size; at 0, or without `pulled`, it lies at rest.
  const stretch = useAnimatedStyle(() => {
    const way = pulled?.get() ?? 0
    return {transform: [{translateY: -way / 2}, {scale: 1 + way / 240}]}
  })
  return (
    <Animated.View style={[StyleSheet.absoluteFill, stretch]}>
      <PatientImage source={address} contentFit="cover" style={StyleSheet.absoluteFill} />
    </Animated.View>
  )
}

/**
 * `overflow: 'hidden'` keeps the stretched cover inside the hero. Each figure has `flex: 1`, so
 * the four share the width evenly however long their numbers are.
 */
const styles = StyleSheet.create({
  // What follows lies over the last of it.
  hero: {paddingHorizontal: 18, paddingBottom: 40, gap: 16, overflow: 'hidden'},
  person: {flexDirection: 'row', alignItems: 'center', gap: 16},
  names: {flex: 1, minWidth: 0, gap: 4},
  onCover: {
    color: '#FFFFFF',
    ...textShadow('rgba(0, 0, 0, 0.55)', 3, 1),
  },
  figures: {flexDirection: 'row'},
  figure: {flex: 1, alignItems: 'center', gap: 1},
  value: {...type(20, '700'), fontVariant: ['tabular-nums']},
})
