/*
 * Renders the text blocks of a job page: the description, the card of requirements and the
 * coloured notice. The first two sit in a shared titled section, which the publisher block uses as
 * well and which hands its layout event up to the page. The texts arrive ready-made in `facts`;
 * apart from a fallback for an empty description they are shown as they come.
 */
import type {ReactNode} from 'react'
import {type LayoutChangeEvent, StyleSheet, Text, View} from 'react-native'
import type {Glyph} from '@/shell/icons/glyph'
import {Banknote, FileCheck2, ShieldCheck} from '@/shell/icons/glyphs'
import {useAppTheme} from '@/shell/theme'
import type {JobKind} from '@/api/queries/jobs'
import type {JobFacts} from './job-facts'

type SectionProps = {title: string; onLayout: (event: LayoutChangeEvent) => void; children: ReactNode}

export function Section({title, onLayout, children}: SectionProps) {
  const {colors} = useAppTheme()
  // `onLayout` reports a position relative to the direct parent. It sits on the outermost view,
  // and the blocks add no view around it, so a section placed straight into the scroll content
  // reports its place in the page. A wrapper around a section would make that position count from
  // the wrapper.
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

export function Requirements({facts, onLayout}: BlockProps) {
  const {colors} = useAppTheme()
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

type RequirementRowProps = {Icon: Glyph; label: string; value: string; isLast?: boolean}

/**
 * Each row draws the line below itself, so the last one has to be marked with `isLast` or the card
 * would end in a double edge.
 */
function RequirementRow({Icon, label, value, isLast = false}: RequirementRowProps) {
  const {colors} = useAppTheme()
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
 * Looked up by job kind and then by colour scheme, so a new kind or scheme needs an entry here
 * before `JobNotice` can render it.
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

/** What the floating rail covers of the page's right edge. */
const RAIL_ROOM = 34

/**
 * The rail's tabs are 34 wide and sit 8 from the window's right edge, covering about 42. On a page
 * as wide as the window, its padding of 16 plus RAIL_ROOM keeps text 50 away, which leaves 8
 * between them. In the card this room belongs to the rows, so their dividing lines still run to
 * the right edge. The icon box is 20 high like the label's line, which centres the glyph on the
 * label and not on the whole row.
 */
const styles = StyleSheet.create({
  section: {gap: 12},
  heading: {fontSize: 21, lineHeight: 29, fontWeight: '800'},
  description: {fontSize: 17, lineHeight: 28, paddingRight: RAIL_ROOM},
  card: {borderRadius: 18, borderWidth: StyleSheet.hairlineWidth, paddingLeft: 16},
  row: {flexDirection: 'row', gap: 12, paddingVertical: 14, paddingRight: RAIL_ROOM},
  icon: {height: 20, justifyContent: 'center'},
  words: {flex: 1, gap: 3},
  label: {fontSize: 14, lineHeight: 20},
  value: {fontSize: 17, lineHeight: 25, fontWeight: '700'},
  notice: {flexDirection: 'row', gap: 10, borderRadius: 16, padding: 16, paddingRight: RAIL_ROOM},
  noticeText: {flex: 1, fontSize: 15, lineHeight: 24},
})
