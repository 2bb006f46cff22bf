/*
 * The hub from which the wallet, verification, preferences and help pages are reached, with the
 * profile card on top and logout at the bottom. The page gathers user, wallet and bean figures and
 * passes plain row data to a group component, which picks colors and icons and does the
 * navigating. Icons have a built-in name that an override for their slot can replace. Logging out
 * goes through a confirmation dialog that also warns of posts still uploading.
 */
import {useQuery} from '@tanstack/react-query'
import {type Href, useRouter} from 'expo-router'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {korviBeansQuery, walletQuery} from '@/api/queries/money'
import {isVerified} from '@/api/schema/user'
import {useAuth} from '@/api/session'
import {useActivityFeed} from '@/features/feed/activity-feed-store'
import {Button} from '@/shell/controls/button'
import {SymbolView} from '@/shell/icons/symbol-view'
import {resolveAppIcon, useAppIconOverrides} from '@/shell/icons/use-app-icon-overrides'
import {Row, Section} from '@/shell/lists/rows'
import {FittedText} from '@/shell/looks/fitted-text'
import {knownFigure} from '@/shell/looks/known-figure'
import {useLargeType} from '@/shell/looks/use-large-type'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {useFresh} from '@/shell/pages/use-fresh'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {showDialog, tellFailure} from '@/shell/windows/dialog'

/** Icon and the tile behind it. */
const accents = {
  light: {
    wallet: ['#187B58', '#E6F5EE'],
    beans: ['#B86A0B', '#FFF3DD'],
    verification: ['#315E9A', '#EAF1FA'],
    reputation: ['#B4540A', '#FFEDE0'],
    notifications: ['#C2363F', '#FDECEC'],
    privacy: ['#6657B8', '#F0EEFA'],
    help: ['#0E7C86', '#E2F5F6'],
  },
  dark: {
    wallet: ['#55C99A', '#132A22'],
    beans: ['#F2B765', '#312516'],
    verification: ['#8CB8F5', '#172033'],
    reputation: ['#FFA869', '#33200F'],
    notifications: ['#FF8F8F', '#351A1C'],
    privacy: ['#B7A9FF', '#242033'],
    help: ['#6FD3DB', '#12292B'],
  },
} as const

export function SettingsScreen() {
  const router = useRouter()
  const {colors} = useAppTheme()
  // With large type the name and the location may take two lines instead of one.
  const isLarge = useLargeType()
  // May be missing, so each line of the card has a fallback. The second line prefers the phone
  // number; an empty one counts as none and gives way to the home location, then to a prompt to
  // complete the profile.
  const user = useAuth((state) => state.user)
  useFresh(['wallet', 'korvi-beans'], {stale: true})
  // Undefined until the query has data, as are the beans below. The rows render anyway and leave
  // it to knownFigure to word a missing amount.
  const {data: wallet} = useQuery(walletQuery)
  const {data: beans} = useQuery(korviBeansQuery)
  const overrides = useAppIconOverrides()
  // The logout button isn't a row of a group, so its icon is resolved here, under the same
  // "settings." prefix the groups use.
  const logoutIcon = resolveAppIcon(overrides, 'settings.logout', 'rectangle.portrait.and.arrow.right')
  // Shared by the phone number and the location, which take each other's place and should look
  // alike.
  const about = [styles.about, {color: colors.secondaryText}]
  return (
    <GlassScreen
      backAccessibilityLabel="返回"
      title="个人与设置"
      backgroundColor={colors.elevated}
      topSpacing={16}
      contentContainerStyle={styles.content}
    >
      <Section>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="编辑个人资料"
          onPress={() => router.push('/edit-profile')}
          style={({pressed}) => [styles.profile, pressed && underFinger]}
        >
          <View style={[styles.portrait, {backgroundColor: colors.primaryButtonSoft}]}>
            <SymbolView name="person.fill" size={28} tintColor={colors.secondaryText} />
          </View>
          <View style={styles.who}>
            <Text numberOfLines={isLarge ? 2 : 1} style={[styles.name, {color: colors.text}]}>
              {user?.nickname ?? '我的账号'}
            </Text>
            {user?.phone ? (
              // Nobody reads a number that goes on in the next line.
              <FittedText smallest={0.6} style={about}>
                {user.phone}
              </FittedText>
            ) : (
              <Text numberOfLines={isLarge ? 2 : 1} style={about}>
                {user?.homeLocation ?? '完善资料，让大家更了解你'}
              </Text>
            )}
          </View>
          <View style={[styles.pill, {backgroundColor: colors.primaryButtonSoft}]}>
            <Text style={[styles.pillText, {color: colors.primaryButtonSoftText}]}>编辑</Text>
          </View>
        </Pressable>
      </Section>
      <SettingsGroup
        title="账户"
        items={[
          {
            title: '钱包与收入',
            detail: `¥${knownFigure(wallet?.availableAmount)}`,
            slot: 'wallet',
            icon: 'creditcard.fill',
            href: '/wallet',
          },
          {
            title: 'Korvi豆中心',
            detail: `${knownFigure(beans?.balance)} Korvi豆`,
            slot: 'beans',
            icon: 'leaf.fill',
            href: '/korvi-beans',
          },
          {
            title: '身份认证',
            detail: isVerified(user) ? '已认证' : '未认证',
            slot: 'verification',
            icon: 'checkmark.seal.fill',
            href: '/verification',
          },
          {title: '信用与评价', slot: 'reputation', icon: 'star.fill', href: '/reputation'},
        ]}
      />
      <SettingsGroup
        title="偏好设置"
        items={[
          {title: '通知设置', slot: 'notifications', icon: 'bell.fill', href: '/notification-settings'},
          {title: '隐私与安全', slot: 'privacy', icon: 'lock.fill', href: '/privacy-security'},
        ]}
      />
      <SettingsGroup
        title="支持"
        items={[
          {title: '帮助与反馈', slot: 'help', icon: 'questionmark.circle.fill', href: '/help-feedback'},
        ]}
      />
      <Button
        label="退出登录"
        icon={<SymbolView name={logoutIcon} size={20} tintColor={colors.destructiveText} />}
        fill={colors.surface}
        color={colors.destructiveText}
        onPress={confirmLogout}
        style={[styles.logout, {borderColor: colors.separator}]}
      />
    </GlassScreen>
  )
}

/**
 * One row as plain data. A row without detail shows and reads out its title alone; with detail the
 * two are joined for the screen reader.
 */
type SettingsRow = {
  title: string
  detail?: string
  /**
   * Does three jobs: it picks the colors in accents, ends the name of the icon slot, and is the
   * React key, so it must not repeat within a group. A new slot needs an entry under light and
   * dark alike, or the lookup by scheme won't compile.
   */
  slot: keyof typeof accents.light
  /** Unless the server names another one for the slot. */
  icon: string
  /**
   * Typed as a route and not as a string, so that expo-router's types can check it.
   */
  href: Href
}

/**
 * Fetches router, scheme and overrides itself, which keeps the items free of anything but data.
 */
function SettingsGroup({title, items}: {title: string; items: SettingsRow[]}) {
  const router = useRouter()
  const {scheme} = useAppTheme()
  const overrides = useAppIconOverrides()
  return (
    <Section title={title}>
      {items.map((item) => {
        // Order matters in the pair: icon first, tile second. Beans in the dark scheme give
        // '#F2B765' on '#312516'.
        const [iconColor, iconBackground] = accents[scheme][item.slot]
        // For the wallet row this asks for 'settings.wallet' and passes 'creditcard.fill' as the
        // name to fall back on.
        const icon = resolveAppIcon(overrides, `settings.${item.slot}`, item.icon)
        return (
          <Row
            key={item.slot}
            icon={
              <View style={[styles.tile, {backgroundColor: iconBackground}]}>
                <SymbolView name={icon} size={18} tintColor={iconColor} />
              </View>
            }
            title={item.title}
            detail={item.detail}
            accessibilityLabel={item.detail ? `${item.title}，${item.detail}` : item.title}
            onPress={() => router.push(item.href)}
          />
        )
      })}
    </Section>
  )
}

/**
 * Runs from a press, outside rendering, so it reads both stores with getState() where a hook would
 * not be allowed.
 */
function confirmLogout() {
  // Nothing happens until the destructive button calls this. The catch turns a failed logout into
  // a dialog, since nobody awaits the promise.
  const logout = () =>
    useAuth
      .getState()
      .logout()
      .catch((error: unknown) => tellFailure('退出登录失败', error))
  // Nothing else tells that a post stayed behind.
  const isPublishing = useActivityFeed.getState().uploadJobs.length > 0
  // Worked out once, when the dialog opens. One waiting upload adds the warning on a line of its
  // own; with none the message ends after the question.
  const outlook = isPublishing ? '\n还有动态没有发布完。现在退出就不会发布，内容留在草稿里。' : ''
  showDialog('退出登录', `确定要退出当前账号吗？${outlook}`, [
    {text: '取消', style: 'cancel'},
    {text: '退出登录', style: 'destructive', onPress: logout},
  ])
}

/**
 * The flexible middle column takes the width left between portrait and pill, so a long name is cut
 * or wrapped instead of pushing the pill off the card.
 */
const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 22},
  profile: {flexDirection: 'row', alignItems: 'center', gap: 14, padding: 16},
  portrait: {
    width: 56,
    height: 56,
    borderRadius: radii.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  who: {flex: 1, gap: 3},
  name: type(20, '700'),
  about: type(15),
  pill: {paddingHorizontal: 14, paddingVertical: 7, borderRadius: radii.round},
  pillText: type(15, '600'),
  tile: {width: 32, height: 32, borderRadius: radii.badge, alignItems: 'center', justifyContent: 'center'},
  logout: {borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth},
})
