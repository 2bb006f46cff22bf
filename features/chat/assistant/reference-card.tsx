/*
 * Draws a pressable summary of the job under discussion, with its cover, tag, title, amount, place
 * and time. The job comes in as a prop, its media are resolved from the published ones, and a
 * separate analysis query feeds only the tag. All wording is prepared by referenceFacts, so the
 * card mostly lays out strings that are ready to show. A press leads back to the job by one of two
 * ways, depending on whether its detail is open in place.
 */
import {useQuery} from '@tanstack/react-query'
import {Image} from 'expo-image'
import type {ReactNode} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import {analyzeAssistItem} from '@/api/assistant'
import type {Job, JobKind} from '@/api/queries/jobs'
import {usePublishedMedia} from '@/features/media/view/published-media'
import {resolveTaskMedia} from '@/features/media/view/task-media'
import {CalendarClock, ChevronRight, MapPin} from '@/shell/icons/glyphs'
import {SymbolView} from '@/shell/icons/symbol-view'
import {useBackTo} from '@/shell/pages/use-back-to'
import {useGoBack} from '@/shell/pages/use-go-back'
import {useExploreOverlay} from '@/shell/start/explore-overlay'
import {numeralFont, pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {referenceFacts} from './reference-facts'

/** The job that the conversation is about. It leads back to its page. */
export function ReferenceCard({item, kind}: {item: Job; kind: JobKind}) {
  const {colors} = useAppTheme()
  const goBack = useGoBack()
  // Both ways back are prepared on every render because hooks must not be conditional; the press
  // handler then picks one. This one needs the kind as well as the id, since both are part of the
  // route.
  const backToJob = useBackTo({pathname: '/explore/[kind]/[id]', params: {kind, id: item.id}})
  // On the first tab a job opens in place, without an address of its own.
  const isInPlace = useExploreOverlay(({detailOpen}) => detailOpen)
  // The analysis is cached per kind and id. For a contract the query stays disabled and its data
  // undefined, so the card never waits for it.
  const review = useQuery({
    queryKey: ['ai-review', kind, item.id],
    queryFn: () => analyzeAssistItem(kind, item),
    enabled: kind === 'task',
  })
  // The cover is drawn as a still image, so the badge over it tells that the gallery holds at
  // least one video, wherever in the gallery that is.
  const {gallery, cover} = resolveTaskMedia(item, usePublishedMedia(kind, item.id))
  // Without data the comparison is false, so a loading or failed analysis shows the neutral tag. A
  // plain task starts as "任务" and changes to "Wenlo推荐" once the level arrives as "low", while a
  // task with priority keeps "急赏任务" either way.
  const facts = referenceFacts(kind, item, review.data?.level === 'low')
  const secondary = {color: colors.secondaryText}
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={facts.spoken}
      onPress={isInPlace ? goBack : backToJob}
      style={({pressed}) => [
        styles.card,
        {backgroundColor: colors.receivedMessageBackground, borderColor: colors.separator},
        pressed && underFinger,
      ]}
    >
      <View>
        <Image
          source={cover}
          contentFit="cover"
          transition={180}
          accessibilityLabel={`${facts.title} 封面`}
          style={styles.cover}
        />
        {gallery.some(({type: media}) => media === 'video') && (
          <View style={styles.film}>
            <SymbolView name="video.fill" size={14} tintColor="#FFFFFF" />
            <Text style={[type(12, '600'), styles.filmText]}>含视频</Text>
          </View>
        )}
      </View>
      <View style={styles.body}>
        <View style={styles.line}>
          <Text style={[type(12, '600'), styles.tag, {color: colors.text, backgroundColor: colors.elevated}]}>
            {facts.tag}
          </Text>
          {!!facts.statusText && <Text style={[type(12), secondary]}>{facts.statusText}</Text>}
        </View>
        <Text numberOfLines={2} style={[type(17, '600'), {color: colors.text}]}>
          {facts.title}
        </Text>
        <View style={styles.amountLine}>
          <Text selectable style={[styles.amount, {color: colors.text}]}>
            ¥{facts.figure}
          </Text>
          <Text style={[type(12), secondary]}>{facts.amountLabel}</Text>
        </View>
        <Fact icon={<MapPin size={16} color={colors.secondaryText} />} text={facts.place} />
        <Fact icon={<CalendarClock size={16} color={colors.secondaryText} />} text={facts.time} />
        <View style={[styles.footer, {borderTopColor: colors.separator}]}>
          <Text style={[type(12), styles.seen, secondary]}>Wenlo看了这份详情</Text>
          <Text style={[type(13, '600'), {color: colors.text}]}>回详情确认</Text>
          <ChevronRight size={16} color={colors.text} />
        </View>
      </View>
    </Pressable>
  )
}

/**
 * The text takes the width left beside the icon, so a long place or time wraps within the card
 * instead of running past its edge.
 */
function Fact({icon, text}: {icon: ReactNode; text: string}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.line}>
      {icon}
      <Text style={[type(14), styles.fact, {color: colors.secondaryText}]}>{text}</Text>
    </View>
  )
}

/**
 * Clipping on the card is what rounds the upper corners of the cover, which has none of its own.
 * The amount and its label share a baseline because their sizes differ.
 */
const styles = StyleSheet.create({
  card: {borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth, overflow: 'hidden'},
  cover: {width: '100%', height: 170},
  film: {
    position: 'absolute',
    top: 10,
    right: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: radii.badge,
    backgroundColor: 'rgba(0, 0, 0, 0.6)',
  },
  filmText: {color: '#FFFFFF'},
  body: {padding: 14, gap: 8},
  line: {flexDirection: 'row', alignItems: 'center', gap: 6},
  tag: {paddingHorizontal: 8, paddingVertical: 3, borderRadius: radii.badge, overflow: 'hidden'},
  amountLine: {flexDirection: 'row', alignItems: 'baseline', gap: 6},
  amount: {...numeralFont.bold, fontSize: 26, lineHeight: 32},
  fact: {flex: 1},
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: 4,
    paddingTop: 12,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  seen: {flex: 1},
})
