/*
 * Supplies the pieces of the campaign section: a header with a picture and an invitation, a row
 * for one campaign, and a status block for the foot of the list. The list that uses them owns the
 * data and passes in a task or the loading flags. The header leads to the page for claiming a task
 * package, and a row leads to wherever exploreTaskHref points for its task. Colours follow the
 * scheme, with green for hometown campaigns and blue for live ones.
 */
import {Image} from 'expo-image'
import {useRouter} from 'expo-router'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import harvest from '@/assets/images/corn-harvest.jpg'
import {type ExploreCardItem, exploreTaskHref} from '@/features/cards/waterfall/explore-card-item'
import {hometownColors} from '@/features/explore/hometown/hometown-colors'
import {Button} from '@/shell/controls/button'
import {ArrowRight, ChevronRight, Leaf, MapPin, Radio} from '@/shell/icons/glyphs'
import {ListState} from '@/shell/lists/list-state'
import {numeralFont, type, typography, useAppTheme} from '@/shell/theme'

/**
 * Light and dark must both be present, because the row looks the colour up by the current scheme.
 */
const liveBlue = {light: '#345EAA', dark: '#9DBEFF'}

/** Stands above the campaigns and invites to start one. */
export function ExploreActivitiesHeader() {
  const {colors, scheme} = useAppTheme()
  const router = useRouter()
  // accent fills the button and colours the small heading; onAccent is for what stands on that
  // fill, the button's label and arrow.
  const {accent, onAccent} = hometownColors[scheme].green
  return (
    <View>
      <Image
        accessible
        accessibilityLabel="乡村秋收农田"
        source={harvest}
        contentFit="cover"
        contentPosition={{top: '33%'}}
        style={styles.harvest}
      />
      <View style={styles.invitation}>
        <View style={styles.line}>
          <Leaf size={17} color={accent} />
          <Text style={[styles.eyebrow, {color: accent}]}>助农同行</Text>
        </View>
        <Text role="heading" style={[typography.sectionTitle, {color: colors.text}]}>
          认领助农推广任务包
        </Text>
        <Text style={[styles.detail, {color: colors.secondaryText}]}>
          选择一片乡土，让小额任务汇成助农心意。
        </Text>
        <Button
          label="认领任务包"
          icon={<ArrowRight size={19} color={onAccent} />}
          fill={accent}
          color={onAccent}
          onPress={() => router.push('/hometown/create')}
          style={styles.start}
          labelStyle={styles.startText}
        />
      </View>
      <View style={[styles.listHeading, {borderTopColor: colors.separator}]}>
        <Text role="heading" style={[styles.listTitle, {color: colors.text}]}>
          助农活动
        </Text>
        <Text style={[styles.detail, {color: colors.secondaryText}]}>乡土好物 · 一起推广</Text>
      </View>
    </View>
  )
}

/**
 * The whole row is one button, with a spoken label that gives only the title and the hint to view
 * the activity. The thumbnail's recyclingKey keeps a reused row from showing the former campaign's
 * picture.
 */
export function ExploreActivityRow({task}: {task: ExploreCardItem}) {
  const {colors, scheme} = useAppTheme()
  const router = useRouter()
  // This one test sets colour, icon and wording together. Any entityType other than "live-assist",
  // a missing one included, is shown as a hometown campaign with the leaf.
  const isLive = task.entityType === 'live-assist'
  const accent = isLive ? liveBlue[scheme] : hometownColors[scheme].green.accent
  const Kind = isLive ? Radio : Leaf
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${task.title}，查看活动`}
      onPress={() => router.push(exploreTaskHref(task))}
      style={({pressed}) => [styles.row, {borderBottomColor: colors.separator}, pressed && {opacity: 0.65}]}
    >
      <Image
        source={task.image}
        contentFit="cover"
        recyclingKey={task.id}
        style={[styles.thumbnail, {backgroundColor: colors.elevated}]}
      />
      <View style={styles.words}>
        <View style={styles.line}>
          <Kind size={16} color={accent} />
          <Text numberOfLines={1} style={[styles.eyebrow, {color: accent}]}>
            {`${isLive ? '直播助农' : '家乡推广'} · ${task.badge}`}
          </Text>
        </View>
        <Text numberOfLines={2} style={[typography.cardTitle, {color: colors.text}]}>
          {task.title}
        </Text>
        <View style={styles.line}>
          <MapPin size={15} color={colors.secondaryText} />
          <Text numberOfLines={1} style={[styles.place, {color: colors.secondaryText}]}>
            {task.place}
          </Text>
        </View>
        <Text style={[styles.small, {color: colors.secondaryText}]}>{task.schedule}</Text>
        <View style={styles.foot}>
          <Text style={[styles.small, {color: colors.secondaryText}]}>
            <Text style={[numeralFont.semibold, styles.reward, {color: colors.text}]}>{task.reward}</Text>
            {' / 条'}
          </Text>
          <ChevronRight size={18} color={colors.tertiaryText} />
        </View>
      </View>
    </Pressable>
  )
}

/**
 * These two flags are all the block knows of the campaigns. It dresses them as a query for
 * ListState, with loading standing for both pending and fetching, and onRetry as its refetch. With
 * both flags false it stands for an empty list, so callers should render it only while loading,
 * after an error, or when there are no rows.
 */
type ExploreActivitiesStatusProps = {loading: boolean; error: boolean; onRetry: () => void}

/** The foot of the list while something of it is missing. */
export const ExploreActivitiesStatus = ({loading, error, onRetry}: ExploreActivitiesStatusProps) => (
  <ListState
    query={{isPending: loading, isFetching: loading, isError: error, error: undefined, refetch: onRetry}}
    failed={{title: '部分活动暂时无法加载', retry: '重新加载'}}
    empty={{title: '暂时没有助农活动', line: '认领一份任务包，为家乡发起新的助力。'}}
  />
)

/**
 * The texts beside an icon may shrink, so a long place or badge is cut to one line and doesn't
 * push past the row's edge. The words column takes the width left by the thumbnail, which is 88
 * wide and, at a ratio of 0.85, about 104 high.
 */
const styles = StyleSheet.create({
  harvest: {width: '100%', aspectRatio: 2.3},
  invitation: {paddingHorizontal: 16, paddingTop: 18, paddingBottom: 24, gap: 6},
  line: {flexDirection: 'row', alignItems: 'center', gap: 5},
  eyebrow: {...type(14, '600'), flexShrink: 1},
  detail: typography.body,
  // The arrow points onward, after the words.
  start: {minHeight: 48, marginTop: 12, borderRadius: 14, flexDirection: 'row-reverse'},
  startText: {fontWeight: '600'},
  listHeading: {
    marginHorizontal: 16,
    paddingTop: 20,
    paddingBottom: 4,
    borderTopWidth: StyleSheet.hairlineWidth,
    gap: 2,
  },
  listTitle: type(20, '600'),
  row: {
    marginHorizontal: 16,
    paddingVertical: 16,
    borderBottomWidth: StyleSheet.hairlineWidth,
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: 14,
  },
  thumbnail: {width: 88, aspectRatio: 0.85, borderRadius: 12},
  words: {flex: 1, gap: 3},
  place: {...type(14), flexShrink: 1},
  small: type(14),
  foot: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  reward: type(22, '600'),
})
