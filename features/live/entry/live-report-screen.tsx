/*
 * Shows a host the figures of one live. Two queries, for the audience and for the tasks, are
 * joined into one query-like object, so that a single list state loads, fails and retries for
 * both. Once both have answered, the report lays out a cover, the main figures, the comments and
 * inserted videos, the tasks and a closing text. Ratios, durations and the conclusion are computed
 * in live-report, and the small components here mostly arrange values they are given.
 */
import {useQuery} from '@tanstack/react-query'
import {useLocalSearchParams} from 'expo-router'
import {StyleSheet, Text, View} from 'react-native'
import {liveMetricsQuery, liveTaskSummaryQuery} from '@/api/queries/live'
import type {LiveMetrics} from '@/api/schema/live'
import type {LiveTaskSummary} from '@/api/schema/live-task'
import type {Glyph} from '@/shell/icons/glyph'
import {BarChart3, CheckCircle2, MessageCircle, PlaySolid, Radio, Users} from '@/shell/icons/glyphs'
import {ListState} from '@/shell/lists/list-state'
import {GlassScreen} from '@/shell/pages/glass-screen'
import {pageColumn} from '@/shell/pages/page-column'
import {numeralFont, radii, type, useAppTheme} from '@/shell/theme'
import {conclusionOf, durationText, percentText, secondsText, shareOf} from './live-report'

/** People and finished tasks are green, words amber, films and released tasks blue. */
const accents = {
  light: {green: '#16825D', amber: '#C5762B', blue: '#5579A7'},
  dark: {green: '#55C99A', amber: '#E8A25C', blue: '#8CB0DC'},
}

/** What a live has brought, for its host. */
export function LiveReportScreen() {
  const {id = ''} = useLocalSearchParams<{id: string}>()
  const {colors, isDark} = useAppTheme()
  const metrics = useQuery(liveMetricsQuery(id))
  const tasks = useQuery(liveTaskSummaryQuery(id))
  const both = [metrics, tasks]
  // Looks like one query to ListState. Data stays undefined until both answers are in, so the
  // report never has to draw half of its figures. One failed request marks the whole as failed,
  // and if both fail, the error of the metrics is passed on.
  const report = {
    data: metrics.data && tasks.data && {metrics: metrics.data, tasks: tasks.data},
    isError: both.some(({isError}) => isError),
    isFetching: both.some(({isFetching}) => isFetching),
    error: metrics.error ?? tasks.error,
    // Fetches both again, even if only one has failed, so the two sets of figures are renewed
    // together.
    refetch: () => both.forEach(({refetch}) => void refetch()),
  }
  return (
    <GlassScreen
      title="直播完成报告"
      backAccessibilityLabel="返回"
      topSpacing={12}
      backgroundColor={isDark || !report.data ? colors.background : '#F3F5F3'}
      contentContainerStyle={styles.content}
    >
      <ListState
        query={report}
        loading={{title: '正在生成直播报告'}}
        failed={{title: '报告暂时无法加载', retry: '重新加载'}}
      >
        {({metrics, tasks}) => <Report metrics={metrics} tasks={tasks} />}
      </ListState>
    </GlassScreen>
  )
}

/**
 * Each share is worked out once and given to text and bar alike, so that the two can't disagree.
 */
function Report({metrics, tasks}: {metrics: LiveMetrics; tasks: LiveTaskSummary}) {
  const {colors, scheme} = useAppTheme()
  const {green, amber, blue} = accents[scheme]
  const {totalViewers, peakOnline, commentCount, playbackInsertCount, playbackDurationSeconds} = metrics
  const {total, dispatched, completed, available} = tasks
  // Comments per view, not the part of viewers who commented: one person may write several. 30
  // comments on 20 views give 1.5, which reads 150% beside a full bar.
  const commentShare = shareOf(commentCount, totalViewers)
  // Measured against all tasks of the live, not only the dispatched ones: with 12 in total, 4
  // dispatched and 3 completed it is 0.25. A live without tasks gives 0.
  const finishedShare = shareOf(completed, total)
  // Cards put this array inside their own style array. React Native flattens both and lets later
  // entries win, which is how the conclusion replaces the card's gap of 14 by 6.
  const card = [styles.card, {backgroundColor: colors.surface}]
  const secondary = {color: colors.secondaryText}
  return (
    <>
      <Cover metrics={metrics} />
      <View style={[card, styles.columns]}>
        <PrimaryMetric icon={Users} color={green} value={peakOnline} label="峰值在线" />
        <View style={[styles.divider, {backgroundColor: colors.separator}]} />
        <PrimaryMetric icon={MessageCircle} color={amber} value={commentCount} label="评论互动" />
        <View style={[styles.divider, {backgroundColor: colors.separator}]} />
        <PrimaryMetric icon={PlaySolid} color={blue} value={playbackInsertCount} label="视频插播" />
      </View>

      <SectionHeading
        icon={BarChart3}
        color={amber}
        title="内容与互动"
        subtitle="观众在本场直播中的参与情况"
      />
      <View style={card}>
        <ProgressRow
          label="评论互动率"
          value={percentText(commentShare)}
          share={commentShare}
          color={amber}
        />
        <View style={[styles.rule, {backgroundColor: colors.separator}]} />
        <View style={styles.columns}>
          <DetailMetric value={secondsText(playbackDurationSeconds)} label="插播累计时长" />
          <DetailMetric
            value={secondsText(shareOf(playbackDurationSeconds, playbackInsertCount))}
            label="平均单次插播"
          />
        </View>
      </View>

      <SectionHeading icon={Radio} color={green} title="助力任务转化" subtitle="直播发放后的真实履约进度" />
      <View style={card}>
        <View style={styles.line}>
          <View style={styles.fill}>
            <Text style={[type(14), secondary]}>本场任务</Text>
            <Text style={[styles.detail, {color: colors.text}]}>{`${total} 条`}</Text>
          </View>
          <CheckCircle2 size={20} color={green} />
          <Text style={[type(15, '600'), {color: green}]}>{`${percentText(finishedShare)} 已完成`}</Text>
        </View>
        <ProgressRow
          label="已发放"
          value={`${dispatched} 条`}
          share={shareOf(dispatched, total)}
          color={blue}
        />
        <ProgressRow label="已完成" value={`${completed} 条`} share={finishedShare} color={green} />
        <View style={[styles.rule, {backgroundColor: colors.separator}]} />
        <View style={styles.line}>
          <Text style={[type(15), styles.fill, secondary]}>仍待认领</Text>
          <Text style={[styles.value, {color: colors.text}]}>{`${available} 条`}</Text>
        </View>
      </View>

      <View style={[card, styles.conclusion, {borderLeftColor: green}]}>
        <Text role="heading" style={[type(17, '700'), {color: colors.text}]}>
          本场小结
        </Text>
        <Text style={[type(16), {color: colors.text}]}>{conclusionOf(metrics, tasks)}</Text>
      </View>
      <Text style={[type(13), secondary]}>
        未完成任务会继续履约、重新发放或转入助农补贴，不向出资人退款。
      </Text>
    </>
  )
}

/**
 * The cover keeps its dark green in both themes, so its texts take fixed light colours instead of
 * the theme's. The start time is cut from the string, not converted: '2027-01-01T09:00:20+08:00'
 * shows as '2027-01-01 09:00', in the offset it was written with, whatever zone the phone is in.
 */
function Cover({metrics}: {metrics: LiveMetrics}) {
  const {title, startedAt, endedAt, totalViewers} = metrics
  return (
    <View style={styles.cover}>
      <View style={styles.line}>
        <View style={styles.dot} />
        <Text style={[type(15, '600'), styles.fill, styles.bright]}>直播已结束</Text>
        <Text style={[type(15), styles.soft]}>{durationText(startedAt, endedAt)}</Text>
      </View>
      <Text selectable role="heading" style={[type(22, '700'), styles.bright]}>
        {title}
      </Text>
      <Text style={[type(14), styles.soft]}>{startedAt.slice(0, 16).replace('T', ' ')}</Text>
      <View style={[styles.rule, styles.coverRule]} />
      <Text style={[type(14), styles.soft]}>本场触达</Text>
      <View style={styles.reach}>
        <Text style={[styles.viewers, styles.bright]}>{totalViewers}</Text>
        <Text style={[type(15), styles.soft]}>人次观看</Text>
      </View>
    </View>
  )
}

type PrimaryMetricProps = {icon: Glyph; color: string; value: number; label: string}

/**
 * The icon is renamed with a capital letter because JSX takes a lowercase tag for a built-in
 * element. The accessible view makes figure and label one stop for a screen reader, which would
 * otherwise read the number without its meaning.
 */
function PrimaryMetric({icon: Icon, color, value, label}: PrimaryMetricProps) {
  const {colors} = useAppTheme()
  return (
    <View accessible style={styles.primary}>
      <Icon size={22} color={color} />
      <Text style={[styles.large, {color: colors.text}]}>{value}</Text>
      <Text style={[type(14), styles.label, {color: colors.secondaryText}]}>{label}</Text>
    </View>
  )
}

type SectionHeadingProps = {icon: Glyph; color: string; title: string; subtitle: string}

/**
 * The square behind the icon is the same colour with an alpha of hex 22 appended, about 13%
 * opaque. This works only for colours written as # and six digits: '#16825D' becomes '#16825D22',
 * whereas a named colour or one with alpha would turn into an invalid string.
 */
function SectionHeading({icon: Icon, color, title, subtitle}: SectionHeadingProps) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.line, styles.heading]}>
      <View style={[styles.square, {backgroundColor: `${color}22`}]}>
        <Icon size={20} color={color} />
      </View>
      <View style={styles.fill}>
        <Text role="heading" style={[type(18, '700'), {color: colors.text}]}>
          {title}
        </Text>
        <Text style={[type(14), {color: colors.secondaryText}]}>{subtitle}</Text>
      </View>
    </View>
  )
}

/**
 * The value is finished text and the share a fraction of one. They are passed apart because a row
 * can read '3 条' while its bar stands for 3 out of 12.
 */
type ProgressRowProps = {label: string; value: string; share: number; color: string}

/**
 * Only the bar is limited to its track: a share of 1.5 draws 100% and 0.25 draws 25%, while the
 * text beside it stays as given. The share must be a finite number of zero or more, which shareOf
 * yields for counts.
 */
function ProgressRow({label, value, share, color}: ProgressRowProps) {
  const {colors} = useAppTheme()
  return (
    <View accessible style={styles.progress}>
      <View style={styles.line}>
        <Text style={[type(15), styles.fill, {color: colors.secondaryText}]}>{label}</Text>
        <Text style={[styles.value, {color: colors.text}]}>{value}</Text>
      </View>
      <View style={[styles.track, {backgroundColor: colors.separator}]}>
        <View style={[styles.bar, {width: `${Math.min(1, share) * 100}%`, backgroundColor: color}]} />
      </View>
    </View>
  )
}

/**
 * Takes text and not a number, since its durations carry their units. Two of these in a row divide
 * its width equally.
 */
function DetailMetric({value, label}: {value: string; label: string}) {
  const {colors} = useAppTheme()
  return (
    <View accessible style={styles.fill}>
      <Text style={[styles.detail, {color: colors.text}]}>{value}</Text>
      <Text style={[type(14), {color: colors.secondaryText}]}>{label}</Text>
    </View>
  )
}

/**
 * Tabular digits are equally wide, so figures don't shift with their value. It is spread after
 * type(...) in the styles below, so that what it sets wins over the text style. The const
 * assertion keeps the literal type that fontVariant asks for, which would otherwise widen to
 * string.
 */
const numeral = {...numeralFont.bold, fontVariant: ['tabular-nums' as const]}

/**
 * A text with fill takes the rest of its line and so pushes what follows to the right edge. The
 * track hides its overflow to keep the bar within its rounded ends. The cover lists coverRule
 * after rule, keeping the hairline height and adding its own colour and margin.
 */
const styles = StyleSheet.create({
  content: {...pageColumn, paddingHorizontal: 16, gap: 14},
  card: {borderRadius: radii.card, padding: 18, gap: 14},
  columns: {flexDirection: 'row'},
  line: {flexDirection: 'row', alignItems: 'center', gap: 10},
  fill: {flex: 1},
  divider: {width: StyleSheet.hairlineWidth},
  rule: {height: StyleSheet.hairlineWidth},
  cover: {borderRadius: radii.panel, padding: 20, gap: 8, backgroundColor: '#12372A'},
  dot: {width: 8, height: 8, borderRadius: 4, backgroundColor: '#55C99A'},
  bright: {color: '#FFFFFF'},
  soft: {color: '#B9D3C7'},
  coverRule: {marginVertical: 8, backgroundColor: '#3E6354'},
  reach: {flexDirection: 'row', alignItems: 'baseline', gap: 8},
  viewers: {fontSize: 48, lineHeight: 54, ...numeral},
  primary: {flex: 1, alignItems: 'center', gap: 4},
  label: {textAlign: 'center'},
  large: {...type(24), ...numeral},
  heading: {marginTop: 12},
  square: {width: 40, height: 40, alignItems: 'center', justifyContent: 'center', borderRadius: 10},
  progress: {gap: 8},
  value: {...type(16), ...numeral},
  track: {height: 6, borderRadius: radii.round, overflow: 'hidden'},
  bar: {height: '100%', borderRadius: radii.round},
  detail: {...type(20), ...numeral},
  conclusion: {borderLeftWidth: 4, gap: 6},
})
