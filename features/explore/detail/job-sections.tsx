/*
 * Draws the blocks of a job's page that follow the place: the description, the requirements, a
 * notice, the publisher and the way to the AI review. The blocks the section rail can jump to
 * share one frame, which reports its position through `onLayout`; the others report nothing. Their
 * texts come from `jobFacts` or are fixed here by kind, and only the publisher's block looks up
 * data of its own, by id. A press on the publisher navigates from here, while a press on the AI
 * entry is left to the page.
 */
import {useRouter} from 'expo-router'
import type {ReactNode} from 'react'
import {type LayoutChangeEvent, Pressable, StyleSheet, Text, View} from 'react-native'
import type {JobKind} from '@/api/queries/jobs'
import {usePublicProfile} from '@/api/queries/use-public-profile'
import {ChatBubbleIcon} from '@/shell/icons/chat-bubble-icon'
import type {Glyph} from '@/shell/icons/glyph'
import {Banknote, ChevronRight, FileCheck2, ShieldCheck} from '@/shell/icons/glyphs'
import {UserAvatar} from '@/shell/looks/user-avatar'
import {pressed as underFinger, radii, type, typography, useAppTheme} from '@/shell/theme'
import type {JobFacts} from './job-facts'
import {RAIL_ROOM} from './section-rail'

type SectionProps = {title: string; onLayout: (event: LayoutChangeEvent) => void; children: ReactNode}

/**
 * The position in a layout event is relative to the parent view. The sections therefore have to
 * stay direct children of the scroll content: inside another view they would report their place
 * within that view. The heading lies inside the measured view, so a jump lands on the heading and
 * not on the text below it.
 */
function Section({title, onLayout, children}: SectionProps) {
  const {colors} = useAppTheme()
  return (
    <View onLayout={onLayout} style={styles.section}>
      <Text role="heading" style={[styles.heading, {color: colors.text}]}>
        {title}
      </Text>
      {children}
    </View>
  )
}

type BlockProps = {facts: JobFacts; onLayout: (event: LayoutChangeEvent) => void}

/**
 * An empty description is a normal case and gets a sentence of its own, so the section never
 * stands there with a bare heading.
 */
export function WorkContent({facts, onLayout}: BlockProps) {
  const {colors} = useAppTheme()
  return (
    <Section title="工作内容" onLayout={onLayout}>
      <Text selectable style={[styles.description, {color: colors.text}]}>
        {facts.description || '发布者暂未补充详细说明。'}
      </Text>
    </Section>
  )
}

/**
 * The values need no fallback here, because `jobFacts` has already replaced empty ones: a contract
 * without scale and people arrives as 双方确认, and a task brings fixed texts.
 */
export function Requirements({facts, onLayout}: BlockProps) {
  const {colors} = useAppTheme()
  // `isLast` leaves out the dividing line, so it has to move along when a row is added below.
  return (
    <Section title="履约要求" onLayout={onLayout}>
      <View style={[styles.card, {backgroundColor: colors.elevated, borderColor: colors.separator}]}>
        <RequirementRow Icon={FileCheck2} label="规模与人数" value={facts.scale} />
        <RequirementRow Icon={Banknote} label="验收规则" value={facts.acceptance} />
        <RequirementRow Icon={ShieldCheck} label="所需设备" value={facts.equipment} isLast />
      </View>
    </Section>
  )
}

/**
 * `Icon` is capitalised because JSX takes a lower-case name for a built-in element and not for a
 * component in a variable.
 */
type RequirementRowProps = {Icon: Glyph; label: string; value: string; isLast?: boolean}

function RequirementRow({Icon, label, value, isLast = false}: RequirementRowProps) {
  const {colors} = useAppTheme()
  // For the last row the condition yields false, which React Native skips in a list of styles.
  return (
    <View
      style={[
        styles.row,
        !isLast && {borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.separator},
      ]}
    >
      <View style={styles.icon}>
        <Icon size={17} color={colors.tint} />
      </View>
      <View style={styles.words}>
        <Text style={[styles.label, {color: colors.secondaryText}]}>{label}</Text>
        <Text selectable style={[styles.value, {color: colors.text}]}>
          {value}
        </Text>
      </View>
    </View>
  )
}

/**
 * Looked up by kind and then by colour scheme, so a new kind or scheme needs its own entry. A
 * contract in the dark scheme, for example, gets the background #242116.
 */
const noticeColors = {
  contract: {
    light: {background: '#FFF8E8', glyph: '#8A6500', text: '#6F5200'},
    dark: {background: '#242116', glyph: '#E8C768', text: '#E8DDBD'},
  },
  task: {
    light: {background: '#EFF8F4', glyph: '#315E52', text: '#315E52'},
    dark: {background: '#172B27', glyph: '#BFE9DB', text: '#BFE9DB'},
  },
}

export function JobNotice({kind}: {kind: JobKind}) {
  const {scheme} = useAppTheme()
  const {background, glyph, text} = noticeColors[kind][scheme]
  // Only a contract shows the shield, so the `glyph` colour of a task is looked up but not drawn.
  return (
    <View style={[styles.notice, {backgroundColor: background}]}>
      {kind === 'contract' && <ShieldCheck size={21} color={glyph} />}
      <Text style={[styles.noticeText, {color: text}]}>
        {kind === 'contract'
          ? '接单前请确认作业能力与时间。争议将按合约约定和平台规则处理。'
          : '请先与发布者确认具体地点和交付要求，不要脱离平台处理陌生转账。'}
      </Text>
    </View>
  )
}

type PublisherSectionProps = {publisherId: string; onLayout: (event: LayoutChangeEvent) => void}

export function PublisherSection({publisherId, onLayout}: PublisherSectionProps) {
  const {colors} = useAppTheme()
  const router = useRouter()
  // May be missing, for instance while it loads or when it can't be had. The block is drawn all
  // the same.
  const profile = usePublicProfile(publisherId)
  // `||` also replaces an empty nickname. The result serves as visible name, avatar label and
  // spoken label, so these agree.
  const nickname = profile?.nickname || '发布者'
  // Navigation uses `publisherId` and not the profile, so the press works without one. The theme's
  // style is imported as `underFinger` because `Pressable` passes a flag that is itself called
  // `pressed`.
  return (
    <Section title="发布者" onLayout={onLayout}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`查看${nickname}的主页`}
        onPress={() => router.navigate({pathname: '/profile/[id]', params: {id: publisherId}})}
        style={({pressed}) => [styles.person, pressed && underFinger]}
      >
        <UserAvatar
          size={92}
          uri={profile?.avatarUrl}
          label={nickname}
          backgroundColor={colors.elevated}
          textColor={colors.text}
          borderColor={colors.separator}
          borderWidth={StyleSheet.hairlineWidth}
        />
        <Text selectable style={[styles.name, {color: colors.text}]}>
          {nickname}
        </Text>
      </Pressable>
    </Section>
  )
}

/**
 * Does nothing by itself: the page passes a handler that opens the review sheet. The spoken label
 * repeats the visible question and adds that looking is free.
 */
export function AiEntry({kind, onPress}: {kind: JobKind; onPress: () => void}) {
  const {colors} = useAppTheme()
  const text = kind === 'contract' ? '这份合约有没有坑？让 AI 帮我看' : '这单价格与风险如何？让 AI 帮我看'
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${text}，免费点按查看`}
      onPress={onPress}
      style={({pressed}) => [
        styles.ai,
        {backgroundColor: colors.elevated, borderColor: colors.separator},
        pressed && underFinger,
      ]}
    >
      <ChatBubbleIcon size={15} color={colors.text} />
      <Text style={[styles.aiText, {color: colors.text}]}>{text}</Text>
      <ChevronRight size={18} color={colors.tertiaryText} />
    </Pressable>
  )
}

/**
 * The card has its left padding on the outside and the rows have theirs on the right. The dividing
 * lines thus begin in line with the icons and run through to the right edge, while the words keep
 * clear of the rail. `person` is only as wide as its content, so the empty space beside it doesn't
 * react to a press.
 */
const styles = StyleSheet.create({
  section: {gap: 12},
  heading: type(20, '800'),
  description: {...typography.bodyLarge, paddingRight: RAIL_ROOM},
  card: {borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth, paddingLeft: 16},
  row: {flexDirection: 'row', gap: 12, paddingVertical: 14, paddingRight: RAIL_ROOM},
  icon: {height: 20, justifyContent: 'center'},
  words: {flex: 1, gap: 3},
  label: type(14),
  value: type(17, '700'),
  notice: {flexDirection: 'row', gap: 10, borderRadius: radii.card, padding: 16, paddingRight: RAIL_ROOM},
  noticeText: {...typography.body, flex: 1},
  person: {alignSelf: 'flex-start', alignItems: 'center', gap: 8, minWidth: 92},
  name: type(17, '600'),
  ai: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 54,
    borderRadius: radii.card,
    borderWidth: StyleSheet.hairlineWidth,
    paddingHorizontal: 16,
    paddingVertical: 12,
  },
  aiText: {...type(16, '600'), flex: 1},
})
