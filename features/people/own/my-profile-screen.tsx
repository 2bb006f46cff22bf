/*
 * Puts one's own profile page together from a header and the chosen tab. Header, refresh control,
 * pull handler and bottom room are built once as a frame, which is handed to whichever tab is
 * shown. The page also starts the requests of tabs that are not open yet and renews its data on a
 * pull.
 */
import {usePrefetchQuery, useQuery} from '@tanstack/react-query'
import {useIsFocused} from 'expo-router'
import {StatusBar} from 'expo-status-bar'
import {type ReactNode, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useSharedValue} from 'react-native-reanimated'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {myAbilitiesQuery} from '@/api/queries/abilities'
import {myContractsQuery, myTasksQuery} from '@/api/queries/jobs'
import {myMachineryQuery} from '@/api/queries/machinery'
import {ownProfileQuery} from '@/api/queries/own-profile'
import type {UserProfile} from '@/api/schema/user'
import {useAuth} from '@/api/session'
import {MyMachinesTab} from '@/features/people/machines/my-machines-tab'
import {MyTeamsPanel} from '@/features/teams/my-teams-panel'
import {RefreshControl} from '@/platform/screen/refresh-control'
import {useRefresh} from '@/shell/lists/use-refresh'
import {useFresh} from '@/shell/pages/use-fresh'
import {TAB_BAR_HEIGHT} from '@/shell/start/glass-tab-bar'
import {useAppTheme} from '@/shell/theme'
import {MyJobsTab} from './my-jobs-tab'
import {MyOffersTab} from './my-offers-tab'
import {MyPostsTab} from './my-posts-tab'
import {MyProfileHeader} from './my-profile-header'
import {ProfileList} from './profile-list'
import type {ProfileTab} from './profile-tabs'

/**
 * Pulling the page down refreshes these; useFresh gets the same names with 'korvi-beans' added.
 */
const pulled = [
  'own-profile',
  'wallet',
  'favorites',
  'public-profile',
  'my-machinery-profile',
  'my-abilities',
  'my-tasks',
  'my-contracts',
] as const

/** The signed-in person's own page. */
export function MyProfileScreen() {
  const user = useAuth((state) => state.user)
  // Draws nothing without a user, so MyProfile can rely on having one.
  return user && <MyProfile user={user} />
}

function MyProfile({user}: {user: UserProfile}) {
  const {colors} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  // A screen can stay mounted behind another one, so the light status bar meant for the cover is
  // drawn only while this page is in front.
  const isFocused = useIsFocused()
  // Stays undefined until a tab is pressed. The page shows the posts meanwhile, but the frame's
  // chosen flag remains false.
  const [chosenTab, setTab] = useState<ProfileTab>()
  const tab = chosenTab ?? 'posts'
  const pullDistance = useSharedValue(0)
  const {refreshing, refresh} = useRefresh(pulled)
  useFresh([...pulled, 'korvi-beans'])
  // Called for its request alone; the user drawn here comes from useAuth.
  useQuery(ownProfileQuery)
  // Whichever tab is opened next has its content then.
  usePrefetchQuery(myMachineryQuery)
  // A prefetch starts a request only if the cache has no entry for the query, so drawing the page
  // again does not repeat it.
  usePrefetchQuery(myAbilitiesQuery(user.id))
  usePrefetchQuery(myTasksQuery)
  usePrefetchQuery(myContractsQuery)

  const list = {
    header: <MyProfileHeader user={user} tab={tab} onTab={setTab} pullDistance={pullDistance} />,
    chosen: !!chosenTab,
    refreshControl: <RefreshControl refreshing={refreshing} onRefresh={refresh} progressViewOffset={top} />,
    // Writing to a shared value does not render the page again, which matters for something that
    // changes throughout a pull.
    onPulled: (way: number) => pullDistance.set(way),
    bottom: bottom + TAB_BAR_HEIGHT + 24,
  }
  // Just the chosen entry is mounted, so a tab loses its local state on switching: the filter in
  // MyJobsTab is back at 'all' on return. The team entry has no rows and shows its panel as the
  // empty view, which gives it the same frame as the others.
  const tabs: Record<ProfileTab, ReactNode> = {
    posts: <MyPostsTab list={list} />,
    machinery: <MyMachinesTab list={list} userId={user.id} />,
    abilities: <MyOffersTab list={list} userId={user.id} />,
    fulfillment: <MyJobsTab list={list} />,
    team: <ProfileList list={list} data={[]} renderItem={null} ListEmptyComponent={<MyTeamsPanel />} />,
  }
  return (
    <View style={[styles.page, {backgroundColor: colors.chatBackground}]}>
      {isFocused && user.coverUrl && <StatusBar style="light" />}
      {tabs[tab]}
    </View>
  )
}

const styles = StyleSheet.create({page: {flex: 1}})
