/*
 * Draws the top of one's own profile: the hero with cover, portrait and figures, then shortcuts, a
 * land preview and the strip of tabs. The chosen tab belongs to the parent, which is told of each
 * press through onTab; what is held here is whether the portrait preview is open. Pressing the
 * cover picks, uploads and stores a new one at once, apart from the edit form.
 */
import {useQuery} from '@tanstack/react-query'
import {useRouter} from 'expo-router'
import {useState} from 'react'
import {Pressable, StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import type {SharedValue} from 'react-native-reanimated'
import {uploadMedia} from '@/api/media'
import {korviBeansQuery, walletQuery} from '@/api/queries/money'
import {changeMyProfile} from '@/api/queries/own-profile'
import {favoritesQuery, publicProfileQuery} from '@/api/queries/people'
import {isVerified, type UserProfile} from '@/api/schema/user'
import {useOwnPosts} from '@/features/feed/tab/own-posts'
import {ProfileLandPreview} from '@/features/land/home/profile-land-preview'
import {ProfileHero} from '@/features/people/profile/profile-hero'
import {ProfileShortcuts} from '@/features/people/profile/profile-shortcuts'
import {chooseCutPicture, discardMedia} from '@/platform/camera/media'
import {forSending} from '@/platform/pictures/for-sending'
import {IconButton} from '@/shell/controls/icon-button'
import {selectionHaptic} from '@/shell/controls/selection-haptic'
import {useAction} from '@/shell/controls/use-action'
import {SymbolView} from '@/shell/icons/symbol-view'
import {resolveAppIcon, useAppIconOverrides} from '@/shell/icons/use-app-icon-overrides'
import {CappedText} from '@/shell/looks/capped-text'
import {GlassSurface} from '@/shell/looks/glass-surface'
import {knownFigure} from '@/shell/looks/known-figure'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {AvatarPreview} from './avatar-preview'
import {type ProfileTab, profileTabs} from './profile-tabs'

/**
 * The tab is controlled from outside: a press changes nothing here until the parent passes the new
 * tab back in.
 */
type MyProfileHeaderProps = {
  user: UserProfile
  tab: ProfileTab
  onTab: (tab: ProfileTab) => void
  /** How far the page is pulled down past its top. */
  pullDistance: SharedValue<number>
}

/** What the name of a tab needs. Those without room begin a second line. */
const TAB_WIDTH = 58
/**
 * Beyond this font scale neither the names nor the minimum width of a tab grow any further. At
 * scale 1 a tab needs 58, at scale 2 it needs 58 × 1.6 = 92.8 and not 116.
 */
const LARGEST_TAB = 1.6

/** Who one is to the others, what one has, and the ways from there. */
export function MyProfileHeader({user, tab, onTab, pullDistance}: MyProfileHeaderProps) {
  const {colors, isDark} = useAppTheme()
  const {fontScale} = useWindowDimensions()
  const router = useRouter()
  // The likes shown are the sum over these posts, so 3, 0 and 5 give 8. The sum is handed on only
  // once the profile has data; until then likes is undefined, as the counts are, and not a
  // premature 0.
  const posts = useOwnPosts()
  const {data: profile} = useQuery(publicProfileQuery(user.id))
  const [isPreviewOpen, setPreviewOpen] = useState(false)
  // The busy state of this action also disables the cover, so a second picture cannot be chosen
  // from there while the first is on its way.
  const changeCover = useAction('背景图上传失败', async () => {
    const chosen = await chooseCutPicture([3, 1])
    // Leaving the picker without a picture ends the action quietly.
    if (!chosen) return
    const picture = await forSending(chosen)
    // Begins only after the prepared file exists. From here on it is discarded whether the upload
    // and the profile change succeed or fail.
    try {
      const {url} = await uploadMedia(picture.uri, 'image')
      // Has to follow the upload, since the address it returned is what the profile stores. If the
      // upload fails, the old cover stays.
      await changeMyProfile({coverUrl: url})
    } finally {
      discardMedia(picture.uri)
    }
  })
  // Over a cover the buttons take dark glass and white ink even in the light theme, because they
  // lie on a picture and not on the theme's own background.
  const glassIsDark = isDark || !!user.coverUrl
  const ink = glassIsDark ? '#FFFFFF' : colors.text
  return (
    <>
      <ProfileHero
        person={user}
        likes={profile && posts.reduce((sum, {likes}) => sum + likes, 0)}
        counts={profile}
        note={user.profileNote}
        onPortrait={() => setPreviewOpen(true)}
        cover={{onPress: () => void changeCover.run(), disabled: changeCover.busy, pulled: pullDistance}}
        bar={
          <View style={styles.bar}>
            <Pressable
              accessibilityRole="button"
              accessibilityLabel="编辑资料"
              onPress={() => router.push('/edit-profile')}
              style={({pressed}) => pressed && underFinger}
            >
              <GlassSurface isDark={glassIsDark} style={[styles.glass, styles.edit]}>
                <Text style={[type(15, '600'), {color: ink}]}>编辑资料</Text>
              </GlassSurface>
            </Pressable>
            <IconButton label="个人与设置" onPress={() => router.push('/settings')}>
              <GlassSurface isDark={glassIsDark} style={[styles.glass, styles.gear]}>
                <SymbolView name="gearshape" size={22} tintColor={ink} />
              </GlassSurface>
            </IconButton>
          </View>
        }
      />
      <View style={[styles.below, {backgroundColor: colors.chatBackground}]}>
        <Shortcuts user={user} />
        <View style={styles.land}>
          <ProfileLandPreview />
        </View>
        <View role="tablist" style={[styles.tabs, {backgroundColor: colors.primaryButtonSoft}]}>
          {(Object.keys(profileTabs) as ProfileTab[]).map((name) => {
            const selected = name === tab
            return (
              <Pressable
                key={name}
                accessibilityRole="tab"
                aria-selected={selected}
                onPress={() => {
                  selectionHaptic()
                  // A press on the tab already selected is reported as well. MyProfile needs that
                  // to tell a deliberate choice of the first tab from merely starting on it.
                  onTab(name)
                }}
                style={({pressed}) => [
                  styles.tab,
                  {minWidth: TAB_WIDTH * Math.min(fontScale, LARGEST_TAB)},
                  selected && [styles.selected, {backgroundColor: isDark ? '#3A3A3E' : colors.surface}],
                  pressed && underFinger,
                ]}
              >
                <CappedText
                  numberOfLines={1}
                  largest={LARGEST_TAB}
                  style={[
                    type(14, selected ? '700' : '500'),
                    {color: selected ? colors.text : colors.secondaryText},
                  ]}
                >
                  {profileTabs[name]}
                </CappedText>
              </Pressable>
            )
          })}
        </View>
      </View>
      <AvatarPreview user={user} open={isPreviewOpen} onClose={() => setPreviewOpen(false)} />
    </>
  )
}

/**
 * Three of the four details come from queries of their own. Until one has data, knownFigure is
 * given undefined for it, so the row can be drawn without waiting. The fourth is read from the
 * user.
 */
function Shortcuts({user}: {user: UserProfile}) {
  const {colors, isDark} = useAppTheme()
  const overrides = useAppIconOverrides()
  const {data: wallet} = useQuery(walletQuery)
  const {data: beans} = useQuery(korviBeansQuery)
  const {data: favorites} = useQuery(favoritesQuery)
  // The slot is the name under which an icon override is looked up, and the icon beside it is
  // passed along as the built-in choice. A new entry needs both.
  const items = [
    {
      label: '钱包',
      icon: 'wallet.bifold.fill',
      slot: 'profile.wallet',
      detail: `¥ ${knownFigure(wallet?.availableAmount)}`,
    },
    {
      label: 'Korvi豆',
      icon: 'gift.fill',
      slot: 'profile.beans',
      detail: `${knownFigure(beans?.balance)} Korvi豆`,
    },
    {
      label: '收藏',
      icon: 'bookmark.fill',
      slot: 'profile.favorites',
      detail: `${knownFigure(favorites?.length)} 条`,
    },
    {
      label: '认证',
      icon: 'checkmark.seal.fill',
      slot: 'profile.verification',
      detail: isVerified(user) ? '已认证' : '未认证',
    },
  ]
  return (
    <ProfileShortcuts
      items={items.map((item) => ({...item, icon: resolveAppIcon(overrides, item.slot, item.icon)}))}
      isDark={isDark}
      backgroundColor={colors.chatBackground}
      separatorColor={colors.separator}
      textColor={colors.text}
      tertiaryTextColor={colors.secondaryText}
    />
  )
}

/**
 * The panel below is pulled up by its own corner radius, so that its rounded top overlaps the
 * hero. Tabs share a row evenly until their minimum widths no longer fit: in a window 320 wide,
 * margins and padding leave 320 - 24 - 8 = 288, while five tabs need 5 × 58 = 290, so one moves to
 * a second line. At 390 there is room for 358, and they all fit.
 */
const styles = StyleSheet.create({
  bar: {flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 8},
  glass: {minHeight: 44, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
  edit: {paddingHorizontal: 18},
  gear: {width: 44},
  below: {
    marginTop: -radii.panel,
    borderTopLeftRadius: radii.panel,
    borderTopRightRadius: radii.panel,
    overflow: 'hidden',
  },
  land: {paddingHorizontal: 16, paddingBottom: 14},
  tabs: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    marginHorizontal: 12,
    marginBottom: 6,
    padding: 4,
    borderRadius: radii.control,
  },
  tab: {flex: 1, minHeight: 44, alignItems: 'center', justifyContent: 'center', borderRadius: 11},
  selected: {boxShadow: '0 1px 4px rgba(0, 0, 0, 0.14)'},
})
