/*
 * The hub of the profile area: a card that opens the profile editor, three groups of rows that
 * lead to further screens, and a logout button. Its data come from the signed-in user in the auth
 * store and from two queries, one for the wallet and one for the beans. Missing values have
 * fallbacks, so the page can be drawn before the queries answer. The helper look adds icon and
 * colours to a row, SettingsGroup draws it, and a tap pushes a route. Logging out goes through
 * confirmLogout instead, which asks first.
 */
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {korviBeansQuery, walletQuery} from '@/api/queries/money'
import {useAuth} from '@/api/session'
import {showDialog, tellFailure} from '@/shell/dialog'
import {GlassScreen} from '@/shell/glass-screen'
import {SymbolView} from '@/shell/icons/symbol-view'
import {resolveAppIcon, useAppIconOverrides} from '@/shell/icons/use-app-icon-overrides'
import {pageColumn} from '@/shell/page-column'
import {useAppTheme} from '@/shell/theme'
import {SettingsGroup} from './settings-group'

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
  const {colors, scheme} = useAppTheme()
  // The selector limits the subscription to the user, so other changes in the auth store do not
  // render this screen again.
  const user = useAuth((state) => state.user)
  // Both results are undefined as long as there are no data. The rows then read ¥0.00 and 0
  // Korvi豆, so a zero here does not prove an empty account.
  const {data: wallet} = useQuery(walletQuery)
  const {data: beans} = useQuery(korviBeansQuery)
  // Read once here, since a hook may not be called from look, which runs several times per render.
  // look and the logout icon both pass the result on to resolveAppIcon.
  const overrides = useAppIconOverrides()

  // Returns the three appearance fields of a SettingsRow, ready to be spread into one. In the
  // light scheme look('wallet', 'creditcard.fill') gives '#187B58' on '#E6F5EE' and asks for the
  // override named settings.wallet, with creditcard.fill as fallback. The slot is typed by the
  // light table, so a new slot needs an entry in the dark one too.
  function look(slot: keyof typeof accents.light, fallback: string) {
    const [iconColor, iconBackground] = accents[scheme][slot]
    return {icon: resolveAppIcon(overrides, `settings.${slot}`, fallback), iconColor, iconBackground}
  }

  // The ?? fallbacks apply to null and undefined alone: a nickname of '' would be shown as an
  // empty line. Below the name comes the phone number, else the home location, else an invitation
  // to fill in the profile. The verification row says 已认证 only if both the real name and the ID
  // card number are there; one of them is not enough.
  return (
    <GlassScreen
      title="个人与设置"
      backgroundColor={colors.elevated}
      topSpacing={16}
      contentContainerStyle={styles.content}
    >
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="编辑个人资料"
        onPress={() => router.push('/edit-profile')}
        style={({pressed}) => [
          styles.profile,
          {backgroundColor: colors.surface, borderColor: colors.separator},
          pressed && styles.pressed,
        ]}
      >
        <View style={[styles.portrait, {backgroundColor: colors.primaryButtonSoft}]}>
          <SymbolView name="person.fill" size={28} tintColor={colors.secondaryText} />
        </View>
        <View style={styles.who}>
          <Text numberOfLines={1} style={[styles.name, {color: colors.text}]}>
            {user?.nickname ?? '我的账号'}
          </Text>
          <Text numberOfLines={1} style={[styles.about, {color: colors.secondaryText}]}>
            {user?.phone ?? user?.homeLocation ?? '完善资料，让大家更了解你'}
          </Text>
        </View>
        <View style={[styles.pill, {backgroundColor: colors.primaryButtonSoft}]}>
          <Text style={[styles.pillText, {color: colors.primaryButtonSoftText}]}>编辑</Text>
        </View>
      </Pressable>
      <SettingsGroup
        title="账户"
        items={[
          {
            title: '钱包与收入',
            detail: `¥${wallet?.availableAmount ?? '0.00'}`,
            ...look('wallet', 'creditcard.fill'),
            onPress: () => router.push('/wallet'),
          },
          {
            title: 'Korvi豆中心',
            detail: `${beans?.balance ?? 0} Korvi豆`,
            ...look('beans', 'leaf.fill'),
            onPress: () => router.push('/korvi-beans'),
          },
          {
            title: '身份认证',
            detail: user?.realName && user.idCardNo ? '已认证' : '未认证',
            ...look('verification', 'checkmark.seal.fill'),
            onPress: () => router.push('/verification'),
          },
          {
            title: '信用与评价',
            ...look('reputation', 'star.fill'),
            onPress: () => router.push('/reputation'),
          },
        ]}
      />
      <SettingsGroup
        title="偏好设置"
        items={[
          {
            title: '通知设置',
            ...look('notifications', 'bell.fill'),
            onPress: () => router.push('/notification-settings'),
          },
          {
            title: '隐私与安全',
            ...look('privacy', 'lock.fill'),
            onPress: () => router.push('/privacy-security'),
          },
        ]}
      />
      <SettingsGroup
        title="支持"
        items={[
          {
            title: '帮助与反馈',
            ...look('help', 'questionmark.circle.fill'),
            onPress: () => router.push('/help-feedback'),
          },
        ]}
      />
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="退出登录"
        onPress={confirmLogout}
        style={({pressed}) => [
          styles.logout,
          {backgroundColor: colors.surface, borderColor: colors.separator},
          pressed && styles.pressed,
        ]}
      >
        <SymbolView
          name={resolveAppIcon(overrides, 'settings.logout', 'rectangle.portrait.and.arrow.right')}
          size={20}
          tintColor={colors.destructive}
        />
        <Text style={[styles.logoutText, {color: colors.destructive}]}>退出登录</Text>
      </Pressable>
    </GlassScreen>
  )
}

/**
 * Stands outside the component and takes the store through getState when the button is confirmed,
 * so it needs no hook and no props. Cancelling has no handler and changes nothing.
 */
function confirmLogout() {
  // The catch turns a failed logout into a message; without it the rejection would go unhandled,
  // as nobody waits for this promise here.
  const logout = () =>
    useAuth
      .getState()
      .logout()
      .catch((error: unknown) => tellFailure('退出登录失败', error))
  showDialog('退出登录', '确定要退出当前账号吗？', [
    {text: '取消', style: 'cancel'},
    {text: '退出登录', style: 'destructive', onPress: logout},
  ])
}

/**
 * The portrait is a circle because its radius, 28, is half of its side, 56. The flex on who gives
 * the texts the room left between portrait and pill, where they are cut to one line.
 */
const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 22},
  pressed: {opacity: 0.6},
  profile: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    padding: 16,
    borderRadius: 20,
    borderWidth: StyleSheet.hairlineWidth,
  },
  portrait: {width: 56, height: 56, borderRadius: 28, alignItems: 'center', justifyContent: 'center'},
  who: {flex: 1, gap: 3},
  name: {fontSize: 20, lineHeight: 27, fontWeight: '700'},
  about: {fontSize: 15, lineHeight: 22},
  pill: {paddingHorizontal: 14, paddingVertical: 7, borderRadius: 18},
  pillText: {fontSize: 15, lineHeight: 20, fontWeight: '600'},
  logout: {
    minHeight: 54,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: 18,
    borderWidth: StyleSheet.hairlineWidth,
  },
  logoutText: {fontSize: 17, lineHeight: 24, fontWeight: '600'},
})
