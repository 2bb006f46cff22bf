/*
 * Lays out a finished review as a scrolling column: the risk level, a summary, the points noticed,
 * the questions to ask and a closing note. The review's level picks one set of colours, used for
 * the level box and again for the question numbers. Points and questions go through the same Panel
 * and PanelRow and differ in what stands before the text.
 */
import type {ReactNode} from 'react'
import {ScrollView, StyleSheet, Text, View} from 'react-native'
import type {AiReview} from '@/api/schema/ai-review'
import {CircleCheck, CircleX, TriangleAlert} from '@/shell/icons/glyphs'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import type {JobKind} from '@/api/queries/jobs'

/**
 * Looked up by level, then by colour scheme. soft fills the box, main colours the dot and strong
 * the text on it. A new level needs an entry for both schemes, as the lookup has no fallback.
 */
const levelColors = {
  low: {
    light: {soft: '#E7F6F0', main: '#15925F', strong: '#0E7A52'},
    dark: {soft: '#17342A', main: '#34C58B', strong: '#6FE0B4'},
  },
  medium: {
    light: {soft: '#FFF3E0', main: '#E8890C', strong: '#B26A00'},
    dark: {soft: '#3A2D12', main: '#F2A93B', strong: '#F5C568'},
  },
  high: {
    light: {soft: '#FFEAE8', main: '#E5484D', strong: '#C23530'},
    dark: {soft: '#44211F', main: '#F2555A', strong: '#FF908F'},
  },
}

/**
 * This table and toneColors are read with the same tone, so a new tone needs an entry in each. For
 * example, warn gives a TriangleAlert in colors.warning.
 */
const toneIcons = {good: CircleCheck, warn: TriangleAlert, bad: CircleX}
/**
 * The values are names of theme colours, not colours, so they follow the scheme. as const keeps
 * them narrow enough to index colors.
 */
const toneColors = {good: 'success', warn: 'warning', bad: 'destructive'} as const

type AiReviewFindingsProps = {kind: JobKind; review: AiReview; maxHeight: number}

export function AiReviewFindings({kind, review, maxHeight}: AiReviewFindingsProps) {
  const {colors, scheme} = useAppTheme()
  const level = levelColors[review.level][scheme]
  // Any other kind gets the wording for tasks.
  const isContract = kind === 'contract'
  // maxHeight is a limit and not a fixed height: a short review takes the room it needs, a long
  // one scrolls.
  return (
    <ScrollView style={{maxHeight}} contentContainerStyle={styles.content}>
      <View style={[styles.level, {backgroundColor: level.soft}]}>
        <View style={[styles.dot, {backgroundColor: level.main}]} />
        <Text style={[styles.levelText, {color: level.strong}]}>{review.levelText}</Text>
        <Text style={[styles.levelNote, {color: colors.secondaryText}]}>
          · {isContract ? '合约风险' : '接单风险'}
        </Text>
      </View>
      <Text selectable style={[styles.summary, {color: colors.text}]}>
        {review.summary}
      </Text>
      <Panel title="AI 看到几点">
        {review.points.map(({tone, text}, index) => {
          // The capital letter matters: JSX would read a lowercase name as a built-in element and
          // not as this variable.
          const Icon = toneIcons[tone]
          return (
            <PanelRow key={index} isFirst={index === 0} text={text}>
              <Icon size={17} color={colors[toneColors[tone]]} />
            </PanelRow>
          )
        })}
      </Panel>
      <Panel title={`建议先向${isContract ? '对方' : '发布者'}确认`}>
        {review.questions.map((text, index) => (
          <PanelRow key={index} isFirst={index === 0} text={text}>
            <Text style={[styles.number, {color: level.strong}]}>{index + 1}</Text>
          </PanelRow>
        ))}
      </Panel>
      <Text style={[styles.closing, {color: colors.tertiaryText}]}>
        以上由 AI 生成，仅供参考，不构成承诺。签约、付款请以平台规则与线下核实为准。
      </Text>
    </ScrollView>
  )
}

/**
 * Returns a fragment, so the heading and the box are direct children of the scroll content and
 * take part in its gap of 12. With the heading's own margin of 6, a panel starts 18 points below
 * what precedes it and its box 12 points below the heading.
 */
function Panel({title, children}: {title: string; children: ReactNode}) {
  const {colors, isDark} = useAppTheme()
  return (
    <>
      <Text role="heading" style={[styles.heading, {color: colors.text}]}>
        {title}
      </Text>
      <View
        style={[
          styles.panel,
          {
            backgroundColor: isDark ? 'rgba(255,255,255,0.05)' : 'rgba(0,0,0,0.03)',
            borderColor: colors.separator,
          },
        ]}
      >
        {children}
      </View>
    </>
  )
}

/**
 * children is the sign before the text: an icon for a point, a number for a question.
 */
type PanelRowProps = {isFirst: boolean; text: string; children: ReactNode}

function PanelRow({isFirst, text, children}: PanelRowProps) {
  const {colors} = useAppTheme()
  // Each row but the first draws the line above itself, so three rows have two lines and none
  // touches the panel's border.
  return (
    <View
      style={[
        styles.row,
        !isFirst && {borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.separator},
      ]}
    >
      <View style={styles.mark}>{children}</View>
      <Text selectable style={[styles.rowText, {color: colors.text}]}>
        {text}
      </Text>
    </View>
  )
}

/**
 * The sign sits in a column of fixed width, so icons and numbers of different widths leave the
 * texts aligned. The text takes the rest of the row and wraps within it.
 */
const styles = StyleSheet.create({
  content: {paddingHorizontal: 18, paddingVertical: 16, gap: 12},
  level: {
    flexDirection: 'row',
    alignItems: 'center',
    flexWrap: 'wrap',
    columnGap: 8,
    borderRadius: radii.control,
    paddingHorizontal: 14,
    paddingVertical: 12,
  },
  dot: {width: 10, height: 10, borderRadius: 5},
  levelText: type(17, '800'),
  levelNote: type(15),
  summary: typography.bodyLarge,
  heading: {...type(16, '800'), marginTop: 6},
  panel: {borderRadius: radii.card, borderWidth: StyleSheet.hairlineWidth, paddingHorizontal: 14},
  row: {flexDirection: 'row', gap: 10, paddingVertical: 12},
  mark: {width: 18, height: 23, alignItems: 'center', justifyContent: 'center'},
  number: type(15, '800'),
  rowText: {...type(16), flex: 1},
  closing: {...type(13), marginTop: 4},
})
