/*
 * Draws five still pictures from the life of one sample task, from writing it to hearing that
 * somebody took it. The steps take no props and keep no state: their words come from `sampleTask`
 * or are written in place, and their colours come from the theme as they render. Steps that report
 * an event hand their details to `Outcome`, which puts them in a `Card`. The other two lay out a
 * page of their own around a `Card` and `FieldRow`s. Nothing here handles a press, so moving
 * between steps is up to whatever shows them.
 */
import type {ReactNode} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import type {Glyph} from '@/shell/icons/glyph'
import {ChevronRight, Clock, MapPin, User, Yen} from '@/shell/icons/glyphs'
import {SymbolView} from '@/shell/icons/symbol-view'
import {numeralFont, radii, semanticColors, type, typography, useAppTheme} from '@/shell/theme'
import {sampleTask} from './flow-steps'

/**
 * Taken apart once, when the module loads, so that the steps tell the same story: the reward in
 * the form is also the one on the success card and the detail page.
 */
const {request, reward, pickup, destination, deadline, publisher, taker, takerLine, description} = sampleTask

/**
 * The form is a picture of one. Its values are plain text, and `opens` gives the rows a rule and a
 * chevron but no handler.
 */
export function PublishStep() {
  const {colors, scheme} = useAppTheme()
  const quiet = {color: colors.secondaryText}
  return (
    <View>
      <View style={styles.row}>
        <View style={[styles.dot, {backgroundColor: semanticColors.contract[scheme]}]} />
        <Text style={[typography.body, quiet]}>把需要说清楚，就有人来帮你</Text>
      </View>
      <Text role="heading" style={[styles.title, {color: colors.text}]}>
        发布一个任务
      </Text>
      <Text style={[typography.bodyLarge, quiet]}>附近的人会看到它，愿意帮忙的人可以联系你。</Text>
      <Card>
        <Text style={[typography.body, quiet]}>我需要帮忙</Text>
        <Text style={[typography.sectionTitle, {color: colors.text}]}>{request}</Text>
        <Text style={[typography.body, quiet]}>一句话说明你想完成的事</Text>
      </Card>
      <FieldRow opens icon={MapPin} label="地点" value={pickup} />
      <FieldRow opens icon={Clock} label="时间" value={deadline} />
      <FieldRow opens icon={Yen} label="报酬" value={reward} />
    </View>
  )
}

/**
 * The line between the two dots runs from the contract colour to the completed one. It has `flex:
 * 1`, so it takes whatever width the dots and the text leave over.
 */
export function SuccessStep() {
  const {colors, scheme} = useAppTheme()
  return (
    <Outcome
      icon="checkmark"
      tone="contract"
      title="任务已发布"
      line="它已经进入附近的任务簿，愿意帮忙的人会看到。"
    >
      <Text style={[typography.cardTitle, {color: colors.text}]}>{pickup}</Text>
      <View style={styles.row}>
        <View style={[styles.dot, {backgroundColor: semanticColors.contract[scheme]}]} />
        <View style={[styles.way, {backgroundColor: colors.separator}]} />
        <View style={[styles.dot, {backgroundColor: semanticColors.completed[scheme]}]} />
        <Text style={[typography.body, {color: colors.secondaryText}]}>{`${deadline} · ${reward}`}</Text>
      </View>
    </Outcome>
  )
}

/**
 * Uses the form's fields but words them for a reader: the place joins `pickup` and `destination`
 * with an arrow, and the time gets 完成 after `deadline`.
 */
export function DetailStep() {
  const {colors} = useAppTheme()
  const quiet = {color: colors.secondaryText}
  return (
    <View>
      <Text style={[typography.body, quiet]}>顺路搭把手</Text>
      <Text role="heading" style={[styles.title, {color: colors.text}]}>
        {request}
      </Text>
      <View style={styles.pay}>
        <Text style={[styles.reward, {color: colors.text}]}>{reward}</Text>
        <Text style={[typography.body, quiet]}>任务报酬</Text>
      </View>
      <Card>
        <FieldRow icon={MapPin} label="地点" value={`${pickup} → ${destination}`} />
        <FieldRow icon={Clock} label="时间" value={`${deadline}完成`} />
        <FieldRow icon={User} label="发布者" value={publisher} />
      </Card>
      <Text role="heading" style={[styles.heading, {color: colors.text}]}>
        任务说明
      </Text>
      <Text style={[typography.bodyLarge, quiet]}>{description}</Text>
    </View>
  )
}

/**
 * The text in the row has `fill`, which pushes the chevron to the far edge of the card.
 */
export function AcceptedStep() {
  const {colors} = useAppTheme()
  return (
    <Outcome icon="person.2.fill" tone="task" title="已接单" line="接下来可以和发布者确认取货地点。">
      <Text style={[typography.body, {color: colors.secondaryText}]}>下一步</Text>
      <View style={styles.row}>
        <Text style={[typography.cardTitle, styles.fill, {color: colors.text}]}>进入聊天，确认交付细节</Text>
        <ChevronRight size={18} color={colors.tertiaryText} />
      </View>
    </Outcome>
  )
}

/**
 * The name and the destination come from the sample, but 苹果 is written into the sentence, so a
 * sample about other goods needs new words here too.
 */
export function OwnerStep() {
  const {colors, scheme} = useAppTheme()
  const quiet = {color: colors.secondaryText}
  return (
    <Outcome icon="bell.fill" tone="content" title="有人接单了" line={`${taker}会把苹果送到${destination}。`}>
      <View style={styles.row}>
        <Text style={[typography.body, styles.fill, quiet]}>接单人</Text>
        <Text style={[styles.mark, {color: semanticColors.contract[scheme]}]}>已确认</Text>
      </View>
      <Text style={[typography.cardTitle, {color: colors.text}]}>{takerLine}</Text>
      <Text style={[typography.body, quiet]}>进入聊天，确认取货和交付细节</Text>
    </Outcome>
  )
}

type OutcomeProps = {
  /**
   * A symbol's name for `SymbolView`, not a `Glyph` component such as `FieldRow` takes.
   */
  icon: string
  /**
   * A key of `semanticColors`. `Outcome` reads two colours from its entry: the one under the
   * scheme's name tints the symbol, and the one under that name with `Soft` added fills the badge.
   */
  tone: 'task' | 'contract' | 'content'
  title: string
  line: string
  /**
   * `Outcome` wraps these in a `Card` itself, so a caller passes bare rows and texts.
   */
  children: ReactNode
}

/** Something has happened: a badge, what it is, and a card with what comes of it. */
function Outcome({icon, tone, title, line, children}: OutcomeProps) {
  const {colors, scheme} = useAppTheme()
  const accents = semanticColors[tone]
  return (
    <View style={styles.outcome}>
      <View style={[styles.badge, {backgroundColor: accents[`${scheme}Soft`]}]}>
        <SymbolView name={icon} size={40} tintColor={accents[scheme]} />
      </View>
      <Text role="heading" style={[styles.title, {color: colors.text}]}>
        {title}
      </Text>
      <Text style={[typography.bodyLarge, styles.line, {color: colors.secondaryText}]}>{line}</Text>
      <Card>{children}</Card>
    </View>
  )
}

/**
 * Children are spaced by the card's `gap` and need no margins for that. The card stretches itself
 * because `Outcome` centres what it holds, which would otherwise shrink the card to the width of
 * its content.
 */
function Card({children}: {children: ReactNode}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.card, {backgroundColor: colors.elevated, borderColor: colors.separator}]}>
      {children}
    </View>
  )
}

type FieldRowProps = {icon: Glyph; label: string; value: string; opens?: boolean}

/**
 * `icon` is renamed to `Icon` because JSX takes a lower-case tag for a built-in element. Without
 * `opens` the second style is `false`, which React Native skips.
 */
function FieldRow({icon: Icon, label, value, opens = false}: FieldRowProps) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.field, opens && [styles.ruled, {borderBottomColor: colors.separator}]]}>
      <Icon size={22} color={colors.secondaryText} />
      <View style={styles.fill}>
        <Text style={[styles.label, {color: colors.secondaryText}]}>{label}</Text>
        <Text style={[styles.value, {color: colors.text}]}>{value}</Text>
      </View>
      {opens && <ChevronRight size={18} color={colors.tertiaryText} />}
    </View>
  )
}

const styles = StyleSheet.create({
  fill: {flex: 1},
  row: {flexDirection: 'row', alignItems: 'center', gap: 8},
  dot: {width: 10, height: 10, borderRadius: 5},
  way: {flex: 1, height: 2},
  title: {...type(24, '700'), marginVertical: 6},
  heading: {...type(20, '700'), marginTop: 26, marginBottom: 6},
  pay: {flexDirection: 'row', alignItems: 'baseline', gap: 10},
  reward: {...type(32), ...numeralFont.bold},
  mark: type(15, '600'),
  outcome: {alignItems: 'center', paddingTop: 20},
  badge: {
    width: 96,
    height: 96,
    marginBottom: 16,
    borderRadius: radii.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  line: {textAlign: 'center', maxWidth: 300},
  card: {
    alignSelf: 'stretch',
    marginTop: 20,
    padding: 18,
    borderRadius: radii.card,
    borderWidth: StyleSheet.hairlineWidth,
    gap: 8,
  },
  field: {flexDirection: 'row', alignItems: 'center', gap: 14, paddingVertical: 12},
  ruled: {borderBottomWidth: StyleSheet.hairlineWidth},
  label: type(14),
  value: type(17, '500'),
})
