import {Image} from 'expo-image'
import {LinearGradient} from 'expo-linear-gradient'
import {ActivityIndicator, Pressable, StyleSheet, Text, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {setFollowing} from '@/api/queries/people'
import type {PublicProfile} from '@/api/schema/public-profile'
import {useDirectChat} from '@/features/messages/conversations/use-direct-chat'
import {showDialog} from '@/shell/dialog'
import {IconButton} from '@/shell/icon-button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {selectionHaptic} from '@/shell/selection-haptic'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {useAction} from '@/shell/use-action'
import {useGoBack} from '@/shell/use-go-back'
import {UserAvatar} from '@/shell/user-avatar'

const defaultNote = '记录身边的新鲜事，也在这里寻找靠谱的本地服务。'

type PublicProfileHeaderProps = {
  profile: PublicProfile
  /** The signed-in person's own, whom they can neither follow nor write to. */
  mine: boolean
}

/** Who somebody is, and the ways to them. */
export function PublicProfileHeader({profile, mine}: PublicProfileHeaderProps) {
  const {colors, isDark} = useAppTheme()
  const {top} = useSafeAreaInsets()
  const goBack = useGoBack()
  const {nickname, account, avatarUrl, coverUrl, profileNote, helperTags, posts} = profile
  const onCover = !!coverUrl
  const ink = onCover ? [styles.onCover] : [{color: colors.text}]
  const likes = posts.reduce((sum, post) => sum + post.likes, 0)
  return (
    <View style={[styles.header, {paddingTop: top + 6}]}>
      {onCover && <Image source={coverUrl} contentFit="cover" style={StyleSheet.absoluteFill} />}
      <LinearGradient
        colors={
          onCover
            ? ['rgba(0, 0, 0, 0.35)', 'rgba(0, 0, 0, 0.68)']
            : isDark
              ? ['#1F2328', colors.background]
              : ['#E9EEF3', colors.background]
        }
        style={StyleSheet.absoluteFill}
      />
      <View style={styles.bar}>
        <IconButton label="返回" hitSlop={8} onPress={goBack}>
          <SymbolView name="chevron.left" size={24} tintColor={onCover ? '#FFFFFF' : colors.text} />
        </IconButton>
        {!mine && (
          <View style={styles.actions}>
            <FollowButton profile={profile} />
            <MessageButton profile={profile} />
          </View>
        )}
      </View>
      <View style={styles.person}>
        <UserAvatar
          uri={avatarUrl}
          label={nickname}
          size={78}
          backgroundColor={colors.elevated}
          textColor={colors.text}
          borderColor="#FFFFFF"
          borderWidth={2}
        />
        <View style={styles.names}>
          <Text role="heading" selectable style={[type(22, '700'), ink]}>
            {nickname}
          </Text>
          <Text selectable numberOfLines={2} style={[type(14), ink]}>
            账号：{account || '未设置'}
          </Text>
        </View>
      </View>
      <View style={styles.stats}>
        <Stat value={likes} label="获赞" onCover={onCover} />
        <Stat value={profile.mutualCount} label="互关" onCover={onCover} />
        <Stat value={profile.followingCount} label="关注" onCover={onCover} />
        <Stat value={profile.followers} label="粉丝" onCover={onCover} />
      </View>
      <Text selectable style={[type(15), ink]}>
        {profileNote || helperTags || defaultNote}
      </Text>
    </View>
  )
}

function Stat({value, label, onCover}: {value: number; label: string; onCover: boolean}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.stat}>
      <Text selectable style={[styles.value, onCover ? styles.onCover : {color: colors.text}]}>
        {value}
      </Text>
      <Text style={[type(13), onCover ? styles.onCover : {color: colors.secondaryText}]}>{label}</Text>
    </View>
  )
}

function FollowButton({profile: {id, nickname, following, coverUrl}}: {profile: PublicProfile}) {
  const follow = useAction(
    () => showDialog('操作失败', '关注状态未能更新，请稍后再试。'),
    () => setFollowing(id, !following),
  )
  return (
    <PersonButton
      icon={following ? 'checkmark' : 'plus'}
      label={following ? '已关注' : '关注'}
      accessibilityLabel={`${following ? '取消关注' : '关注'}${nickname}`}
      isFilled={following}
      onCover={!!coverUrl}
      busy={follow.busy}
      onPress={follow.run}
    />
  )
}

function MessageButton({profile: {id, nickname, coverUrl}}: {profile: PublicProfile}) {
  const chat = useDirectChat('私信打开失败')
  return (
    <PersonButton
      icon="bubble.left.fill"
      label="私信"
      accessibilityLabel={`给${nickname}发私信`}
      onCover={!!coverUrl}
      busy={chat.busy}
      onPress={() => void chat.run(id)}
    />
  )
}

type PersonButtonProps = {
  icon: string
  label: string
  accessibilityLabel: string
  isFilled?: boolean
  onCover: boolean
  busy: boolean
  onPress: () => void
}

function PersonButton(props: PersonButtonProps) {
  const {icon, label, accessibilityLabel, isFilled = false, onCover, busy, onPress} = props
  const {colors} = useAppTheme()
  const ink = onCover ? '#FFFFFF' : isFilled ? colors.background : colors.text
  const fill = onCover
    ? {backgroundColor: 'rgba(0, 0, 0, 0.32)', borderColor: 'rgba(255, 255, 255, 0.55)'}
    : {backgroundColor: isFilled ? colors.text : colors.surface, borderColor: colors.separator}
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      aria-busy={busy}
      disabled={busy}
      onPress={() => {
        selectionHaptic()
        onPress()
      }}
      style={({pressed}) => [styles.button, fill, (pressed || busy) && underFinger]}
    >
      {busy ? (
        <ActivityIndicator size="small" color={ink} />
      ) : (
        <>
          <SymbolView name={icon} size={16} tintColor={ink} />
          <Text style={[type(15, '600'), {color: ink}]}>{label}</Text>
        </>
      )}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  // The page's surface lies over the last of it.
  header: {paddingHorizontal: 18, paddingBottom: 40, gap: 16, overflow: 'hidden'},
  bar: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginLeft: -10},
  actions: {flexDirection: 'row', gap: 10},
  button: {
    minWidth: 92,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 5,
    paddingHorizontal: 14,
    borderRadius: radii.round,
    borderWidth: StyleSheet.hairlineWidth,
  },
  person: {flexDirection: 'row', alignItems: 'center', gap: 16},
  names: {flex: 1, minWidth: 0, gap: 4},
  onCover: {
    color: '#FFFFFF',
    textShadowColor: 'rgba(0, 0, 0, 0.55)',
    textShadowOffset: {width: 0, height: 1},
    textShadowRadius: 3,
  },
  stats: {flexDirection: 'row'},
  stat: {flex: 1, alignItems: 'center', gap: 1},
  value: {...type(20, '700'), fontVariant: ['tabular-nums']},
})
