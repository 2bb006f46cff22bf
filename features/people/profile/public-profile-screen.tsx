/*
 * Loads a person by the route's `id` and shows them as one scrolling list under a header with four
 * tabs. The outer screen decides between the page, a note that there is no such user, and the
 * state of loading or failure; `Profile` then asks for machinery, records and teams. Posts and
 * machines are rows of the list, while records and teams are drawn whole in its empty slot.
 * Pulling down asks all four queries again, and scrolling down swaps the header's back button for
 * a title bar.
 */
import {FlashList} from '@shopify/flash-list'
import {useQuery} from '@tanstack/react-query'
import {useIsFocused, useLocalSearchParams} from 'expo-router'
import {StatusBar} from 'expo-status-bar'
import {type ReactNode, useState} from 'react'
import {StyleSheet, Text, useWindowDimensions, View} from 'react-native'
import {useSafeAreaInsets} from 'react-native-safe-area-context'
import {type ActivityPost, mapActivityPost} from '@/api/activity-post'
import {
  publicFulfillmentQuery,
  publicMachineryQuery,
  publicProfileQuery,
  publicTeamsQuery,
} from '@/api/queries/people'
import type {MachineItem, MachineryProfile} from '@/api/schema/machinery'
import type {PublicProfile} from '@/api/schema/public-profile'
import {useAuth} from '@/api/session'
import {toApiError} from '@/api/wire/error'
import {RefreshControl} from '@/platform/screen/refresh-control'
import {Tab} from '@/shell/controls/tab'
import {SymbolView} from '@/shell/icons/symbol-view'
import {ListState} from '@/shell/lists/list-state'
import {ExploreTitleBar} from '@/shell/pages/explore-title-bar'
import {GlassPage} from '@/shell/pages/glass-page'
import {useGoBack} from '@/shell/pages/use-go-back'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import {tellFailure} from '@/shell/windows/dialog'
import {MachineryCard} from './machinery-card'
import {PostTile} from './post-tile'
import {PublicFulfillmentPanel, PublicTeamsPanel} from './public-panels'
import {PublicProfileHeader} from './public-profile-header'
import {ServiceRating} from './service-rating'

/**
 * `as const` keeps the names as literals, and `TabName` is made from them. `entries` and `empty`
 * are records over that type, so a tab added here does not compile until both have a place for it.
 */
const tabs = [
  {tab: 'posts', label: '他的动态'},
  {tab: 'machinery', label: '农机档案'},
  {tab: 'fulfillment', label: '履约记录'},
  {tab: 'team', label: '他的团队'},
] as const
type TabName = (typeof tabs)[number]['tab']
/** What their names need in one line. Cut short, two of them are the same. */
const NAMES_WIDTH = 272

/** What everybody may see of a person. */
export function PublicProfileScreen() {
  const {colors} = useAppTheme()
  const {id} = useLocalSearchParams<{id: string}>()
  // What cards and names have read for themselves is too old for the page: the feed may show newer posts.
  const query = useQuery({...publicProfileQuery(id), refetchOnMount: 'always'})
  // No id and an answer of 404 mean the same: there is nobody to show. This is asked before the
  // data is used, so a person who has gone since the last load is not shown from the cache. After
  // another error, data already loaded stays on the page.
  const isUnknown = !id || (query.isError && toApiError(query.error).status === 404)
  if (query.data && !isUnknown) return <Profile profile={query.data} reload={query.refetch} />
  return (
    <GlassPage title="个人主页" backAccessibilityLabel="返回">
      {() => (
        <View style={styles.middle}>
          {isUnknown ? (
            <Text style={[type(18, '600'), {color: colors.text}]}>用户不存在</Text>
          ) : (
            <ListState query={query} />
          )}
        </View>
      )}
    </GlassPage>
  )
}

/**
 * The two kinds of row are told apart by whether `post` is in them, for the item type, the span
 * and the drawing alike; a new kind would need its case in all three.
 */
type Entry = {key: string; post: ActivityPost} | {key: string; machine: MachineItem}

/**
 * Posts stand three abreast; a machine takes the full row.
 */
const COLUMNS = 3
/** How far a page is scrolled when its own back button has gone. */
const BUTTONS_GONE = 64

type ProfileProps = {profile: PublicProfile; reload: () => Promise<{isError: boolean; error: unknown}>}

function Profile({profile, reload}: ProfileProps) {
  const {id, profileVisible} = profile
  const {colors} = useAppTheme()
  const {top, bottom} = useSafeAreaInsets()
  const goBack = useGoBack()
  // Lets the light status bar go while another page is in front, so that it does not last over
  // that page's own ground.
  const isFocused = useIsFocused()
  // The tabs need `NAMES_WIDTH * fontScale` to stay in one line. At scale 1 that is 272, which a
  // screen 390 wide has; at 1.5 it is 408, and there they go two to a row.
  const {width, fontScale} = useWindowDimensions()
  const mine = useAuth(({user}) => user?.id === id)
  const [tab, setTab] = useState<TabName>('posts')
  const [isScrolled, setScrolled] = useState(false)
  const [refreshing, setRefreshing] = useState(false)
  // These three are set up with the page and not with their tabs, so a tab may already have its
  // data when it is first pressed, and `refresh` can reach them all.
  const machinery = useQuery(publicMachineryQuery(id))
  const records = useQuery(publicFulfillmentQuery(id))
  const teams = useQuery(publicTeamsQuery(id))

  async function refresh() {
    setRefreshing(true)
    // A refetch settles with its result even when it fails, so this waits for all four and the
    // spinner ends either way. The failures are looked for afterwards. If several failed, only the
    // first in the order profile, machinery, records, teams is told, which spares the reader a row
    // of dialogs.
    const answers = await Promise.all([
      reload(),
      ...[machinery, records, teams].map(({refetch}) => refetch()),
    ])
    setRefreshing(false)
    const failed = answers.find(({isError}) => isError)
    if (failed) tellFailure('刷新失败', failed.error)
  }

  // What the list has as rows for each tab. Records and teams stay empty on purpose, which makes
  // the list draw its empty slot for them. Machines are also empty until their query has answered,
  // and so the slot can show its state. A machine's key is its whole text as JSON, so a change in
  // one of its fields gives it a new key.
  const entries: Record<TabName, Entry[]> = {
    posts: profile.posts.map((post) => ({key: post.id, post: mapActivityPost(post)})),
    machinery: (machinery.data?.machineItems ?? []).map((machine) => ({
      key: JSON.stringify(machine),
      machine,
    })),
    fulfillment: [],
    team: [],
  }
  // What fills the empty slot. For posts and machines it says that there are none; for records and
  // teams it is the whole panel, as they never have rows. Putting rows into their `entries` would
  // make the panels vanish. `profileVisible` separates having nothing from not showing it.
  const empty: Record<TabName, ReactNode> = {
    posts: <Nothing icon="square.and.pencil" text="还没有发布动态" />,
    machinery: (
      <ListState query={machinery}>
        {() => (
          <Nothing icon="gearshape.2" text={profileVisible ? '还没有农机档案' : '对方没有公开农机档案'} />
        )}
      </ListState>
    ),
    fulfillment: (
      <ListState
        query={records}
        loading={{line: '正在加载履约记录…'}}
        failed={{title: '履约记录加载失败，点击重试'}}
      >
        {(records) => <PublicFulfillmentPanel records={records} mine={mine} isWhole={profileVisible} />}
      </ListState>
    ),
    team: (
      <ListState query={teams}>
        {(teams) => <PublicTeamsPanel teams={teams} isWhole={profileVisible} />}
      </ListState>
    ),
  }

  // Up to 64 scrolled, the header has its own back button, and over a cover the status bar is
  // light. Beyond that the title bar takes over both places, so there is a way back at every
  // height.
  return (
    <View style={[styles.page, {backgroundColor: colors.background}]}>
      <View style={styles.column}>
        <FlashList
          data={entries[tab]}
          numColumns={COLUMNS}
          keyExtractor={({key}) => key}
          getItemType={(entry) => ('post' in entry ? 'post' : 'machine')}
          overrideItemLayout={(layout, entry) => {
            // FlashList reads the span from the object it hands in, so it is set in place and
            // nothing is returned.
            layout.span = 'post' in entry ? 1 : COLUMNS
          }}
          // Another tab begins at its top, wherever the last one was.
          maintainVisibleContentPosition={{disabled: true}}
          onScroll={({nativeEvent}) => setScrolled(nativeEvent.contentOffset.y > BUTTONS_GONE)}
          refreshControl={
            <RefreshControl refreshing={refreshing} onRefresh={refresh} progressViewOffset={top} />
          }
          ListHeaderComponent={
            <>
              <PublicProfileHeader profile={profile} mine={mine} />
              <View role="tablist" style={[styles.tabs, {backgroundColor: colors.background}]}>
                {tabs.map((entry) => (
                  <Tab
                    key={entry.tab}
                    selected={entry.tab === tab}
                    line={line}
                    nameStyle={type(16, '500')}
                    largest={2}
                    onPress={() => setTab(entry.tab)}
                    style={[styles.tab, width < NAMES_WIDTH * fontScale && styles.halfRow]}
                  >
                    {entry.label}
                  </Tab>
                ))}
              </View>
              {tab === 'machinery' && machinery.data && (
                <ServiceSummary profile={profile} machinery={machinery.data} />
              )}
            </>
          }
          ListEmptyComponent={<>{empty[tab]}</>}
          renderItem={({item}) =>
            'post' in item ? (
              <PostTile post={item.post} />
            ) : (
              <View style={styles.machine}>
                <MachineryCard item={item.machine} serviceItems={machinery.data?.serviceItems} />
              </View>
            )
          }
          contentContainerStyle={{paddingBottom: bottom + 32}}
        />
      </View>
      {isScrolled ? (
        <ExploreTitleBar title={profile.nickname} onBack={goBack} backAccessibilityLabel="返回" />
      ) : (
        profile.coverUrl && isFocused && <StatusBar style="light" />
      )}
    </View>
  )
}

type ServiceSummaryProps = {profile: PublicProfile; machinery: MachineryProfile}

function ServiceSummary({profile, machinery}: ServiceSummaryProps) {
  const {colors} = useAppTheme()
  const {serviceArea, serviceItems} = machinery
  // With neither an area nor services only the heading would be left, so the whole box is dropped,
  // the rating with it. If one of them is there, the box shows that line alone.
  if (!serviceArea && !serviceItems) return null
  const line = [typography.body, {color: colors.secondaryText}]
  return (
    <View style={[styles.summary, {backgroundColor: colors.elevated, borderColor: colors.separator}]}>
      <View style={styles.heading}>
        <SymbolView name="wrench.and.screwdriver.fill" size={20} tintColor={colors.text} />
        <Text style={[type(17, '700'), styles.title, {color: colors.text}]}>他的服务能力</Text>
        <ServiceRating rating={profile.serviceRating} reviewCount={profile.serviceReviewCount} />
      </View>
      {!!serviceArea && (
        <Text selectable style={line}>
          服务范围：{serviceArea}
        </Text>
      )}
      {!!serviceItems && (
        <Text selectable style={line}>
          可接活：{serviceItems}
        </Text>
      )}
    </View>
  )
}

/**
 * Fills the tab where there are no rows, with a least height so that the page does not end right
 * under the tabs.
 */
function Nothing({icon, text}: {icon: string; text: string}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.nothing}>
      <SymbolView name={icon} size={36} tintColor={colors.tertiaryText} />
      <Text style={[type(16), {color: colors.secondaryText}]}>{text}</Text>
    </View>
  )
}

/**
 * Made once, so each `Tab` gets the same object on every render. `ServiceSummary` has a text style
 * of the same name, which hides this one there.
 */
const line = {width: 22, height: 2}

/**
 * The negative margin draws the tabs up over the foot of the hero, so that their round corners lie
 * on the picture; the hero's bottom padding leaves room for this. The column ends at 560 and stays
 * in the middle of wider screens, while the title bar stands outside it. `halfRow` works only
 * together with `flexWrap`.
 */
const styles = StyleSheet.create({
  page: {flex: 1},
  column: {flex: 1, width: '100%', maxWidth: 560, alignSelf: 'center'},
  middle: {flex: 1, alignItems: 'center', justifyContent: 'center'},
  tabs: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    marginTop: -radii.panel,
    paddingHorizontal: 8,
    borderTopLeftRadius: radii.panel,
    borderTopRightRadius: radii.panel,
  },
  tab: {flex: 1, minHeight: 54, justifyContent: 'flex-end', gap: 8, paddingBottom: 6},
  halfRow: {flexBasis: '50%'},
  machine: {paddingHorizontal: 16, paddingTop: 12},
  summary: {
    marginHorizontal: 16,
    marginTop: 14,
    padding: 14,
    gap: 6,
    borderRadius: radii.card,
    borderWidth: StyleSheet.hairlineWidth,
  },
  heading: {flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8},
  title: {flexGrow: 1},
  nothing: {minHeight: 240, alignItems: 'center', justifyContent: 'center', gap: 12},
})
