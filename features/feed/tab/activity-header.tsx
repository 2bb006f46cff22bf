/*
 * Draws what stands above the posts in the activity tab: the title with its publish button, the
 * search and the tabs, then the live sessions, then a card with the day and the number of new
 * posts. The components hold no state of their own. Search text, tab, sessions and figures come in
 * as props, and typing or choosing a tab goes back through callbacks. What they do themselves is
 * open other pages: those for a new post, and the one of a live session.
 */
import {Image} from 'expo-image'
import {useRouter} from 'expo-router'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {LiveSession} from '@/api/schema/live'
import {shanghaiDay} from '@/api/schema/values/times'
import overview from '@/assets/publish-illustrations/agriculture-interest/generated-v2/no-halo/agriculture-news.png'
import {lightKnock} from '@/platform/screen/haptics'
import {IconButton} from '@/shell/controls/icon-button'
import {TabRow} from '@/shell/controls/tab-row'
import {SymbolView} from '@/shell/icons/symbol-view'
import {SearchHead, type SearchPlace} from '@/shell/lists/search-head'
import {knownFigure} from '@/shell/looks/known-figure'
import {useLargeType} from '@/shell/looks/use-large-type'
import {pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {type ActivityTab, activityTabs} from './feed-rules'

type ActivityHeaderProps = {
  search: string
  onSearch: (text: string) => void
  /**
   * Comes from useSearchInSight in the screen that owns the list, and goes on to SearchHead as it
   * is.
   */
  place: SearchPlace
  tab: ActivityTab
  onTab: (tab: ActivityTab) => void
}

/** The top of the activity tab: its name, the way to a new post, the search, and what is listed below. */
export function ActivityHeader({search, onSearch, tab, onTab, place}: ActivityHeaderProps) {
  const {colors} = useAppTheme()
  const router = useRouter()

  // A long press of 500 ms skips the page on which the kind of post is chosen. The knock comes
  // first, so that the finger feels the press take before the page changes.
  function writeText() {
    lightKnock()
    router.push({pathname: '/activity-compose', params: {type: 'text'}})
  }

  return (
    <SearchHead
      title="动态"
      subtitle="记录和发现，家乡的每一刻"
      button={
        <IconButton
          label="发布动态"
          accessibilityHint="轻点选择图片或视频，长按发布文字动态"
          delayLongPress={500}
          onPress={() => router.push('/activity-compose-type')}
          onLongPress={writeText}
          style={[styles.publish, {backgroundColor: colors.primaryButton}]}
        >
          <SymbolView name="plus" size={24} tintColor={colors.primaryButtonText} />
        </IconButton>
      }
      text={search}
      onType={onSearch}
      label="搜索动态、地点、话题"
      {...place}
    >
      <TabRow names={activityTabs} selected={tab} onSelect={onTab} />
    </SearchHead>
  )
}

/**
 * The rows stand above the posts, and each one pushes them further down. Of five sessions the
 * first three are shown, in the order received.
 */
const MOST_LIVE = 3

/** Who shows something right now. */
export function LiveSection({sessions}: {sessions: readonly LiveSession[]}) {
  const {colors} = useAppTheme()
  // Stands after the hook, since React needs the same hooks on each render. Without sessions the
  // heading goes too.
  if (!sessions.length) return null
  return (
    <View style={styles.section}>
      <Text role="heading" style={[type(18, '700'), {color: colors.text}]}>
        正在直播
      </Text>
      {sessions.slice(0, MOST_LIVE).map((session) => (
        <LiveSessionRow key={session.id} session={session} />
      ))}
    </View>
  )
}

function LiveSessionRow({session}: {session: LiveSession}) {
  const {colors} = useAppTheme()
  const router = useRouter()
  // With large type few words fit on a line, so title and host get a second one before they are
  // cut.
  const lines = useLargeType() ? 2 : 1
  const {id, hostName, title, viewerCount} = session
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`观看${hostName}的直播：${title}`}
      onPress={() => router.push({pathname: '/live/[id]', params: {id}})}
      style={({pressed}) => [styles.live, {backgroundColor: colors.elevated}, pressed && underFinger]}
    >
      <Text style={styles.liveMark}>直播</Text>
      <View style={styles.words}>
        <Text numberOfLines={lines} style={[type(16, '600'), {color: colors.text}]}>
          {title}
        </Text>
        <Text numberOfLines={lines} style={[type(14), {color: colors.secondaryText}]}>
          {hostName} · {viewerCount} 人观看
        </Text>
      </View>
      <SymbolView name="chevron.right" size={18} tintColor={colors.tertiaryText} />
    </Pressable>
  )
}

/** "12 月 17 日 · 星期四" */
function dayLabel(time: number) {
  const day = shanghaiDay(time)
  // Number drops a leading zero: "2026-03-05" gives month 3 and date 5.
  const [, month, date] = day.split('-').map(Number)
  // A date without a time is parsed as midnight UTC, so the weekday has to be read in UTC too.
  // With getDay a phone west of Greenwich would show the day before. For "2026-12-17" getUTCDay
  // gives 4, which picks 四.
  return `${month} 月 ${date} 日 · 星期${'日一二三四五六'[new Date(day).getUTCDay()]}`
}

/** How much is new, as of when it was asked. */
export function OverviewCard({count, asOf}: {count?: number; asOf: number}) {
  // The count may be undefined while it isn't known, which is why it goes through knownFigure. The
  // day shown is that of asOf in Shanghai, not that of the phone's own time zone.
  const {colors, isDark} = useAppTheme()
  return (
    <View style={[styles.overview, {backgroundColor: isDark ? '#14251D' : '#EDF7F1'}]}>
      <View style={styles.words}>
        <View style={styles.overviewTitle}>
          <SymbolView name="sparkles" size={18} tintColor={isDark ? '#55C99A' : '#187B58'} />
          <Text style={[type(17, '700'), {color: colors.text}]}>今日概览</Text>
        </View>
        <Text style={[type(14), {color: colors.secondaryText}]}>{dayLabel(asOf)}</Text>
        <Text style={[type(16, '600'), {color: colors.text}]}>本县 {knownFigure(count)} 条动态更新</Text>
        <Text style={[type(14), {color: colors.secondaryText}]}>看看大家都在聊什么</Text>
      </View>
      <Image
        accessible
        accessibilityLabel="今日概览插图"
        source={overview}
        contentFit="contain"
        style={styles.illustration}
      />
    </View>
  )
}

/**
 * The live row and the overview card share "words": its flex takes the width that their neighbours
 * leave, so a long title is cut and doesn't push the arrow out. "liveMark" hides its overflow
 * because iOS otherwise leaves the background of a text with square corners.
 */
const styles = StyleSheet.create({
  publish: {borderRadius: radii.round},
  section: {gap: 10},
  live: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderRadius: radii.control,
  },
  liveMark: {
    ...type(13, '700'),
    color: '#FFFFFF',
    backgroundColor: '#E5484D',
    paddingHorizontal: 9,
    paddingVertical: 3,
    borderRadius: radii.badge,
    overflow: 'hidden',
  },
  words: {flex: 1, gap: 2},
  overview: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingLeft: 16,
    paddingRight: 8,
    paddingVertical: 14,
    borderRadius: radii.card,
    borderCurve: 'continuous',
  },
  overviewTitle: {flexDirection: 'row', alignItems: 'center', gap: 6},
  illustration: {width: 128, height: 92},
})
