/*
 * Draws the panel where one side of a job reads its state and acts on it, and a plain card for a
 * group. WorkHeader turns the conversation into progress through jobProgress, and from that picks
 * the words, the buttons and what is disabled; StepTrack derives the same progress again for its
 * dots and lines. No job is changed here: taps leave through onAdvance and onOpenAction, and a new
 * state has to come back in as a new conversation prop. The one state kept here is whether the
 * details window is open.
 */
import {useState} from 'react'
import {Pressable, StyleSheet, Text, View} from 'react-native'
import type {Conversation} from '@/api/schema/conversation'
import {SymbolView} from '@/shell/icons/symbol-view'
import {StatusPill} from '@/shell/looks/status-pill'
import {useLargeType} from '@/shell/looks/use-large-type'
import {numeralFont, pressed as underFinger, radii, type, useAppTheme} from '@/shell/theme'
import {JobDetails} from './job-details'
import type {FormTool} from './use-job-work'
import {hasBegun, type JobConversation, jobProgress, nextAction} from './work-steps'

/**
 * The value 'records' opens a list to read, while the other values come from FormTool and open a
 * form to fill in.
 */
export type WorkTool = 'records' | FormTool

/**
 * A step on its way and a missing onAdvance both disable the button, yet they are separate props
 * because they read differently: the first keeps the button's colors and says 正在提交…, the second
 * dims it and says 等待对方操作.
 */
type WorkHeaderProps = {
  conversation: JobConversation
  /** A step is on its way to the server. */
  advancing: boolean
  /** Only while the next step is this person's. */
  onAdvance?: () => void
  onOpenAction: (tool: WorkTool) => void
}

/** Where a job stands and what comes next, above the messages of its two sides. */
export function WorkHeader({conversation, advancing, onAdvance, onOpenAction}: WorkHeaderProps) {
  // JobDetails is rendered all the time and gets isOpen as a prop, so closing it flips a flag and
  // does not take it out of the tree.
  const {colors} = useAppTheme()
  const [isOpen, setOpen] = useState(false)
  const {role, kind, amount, status} = conversation
  const {isDone, isCanceled, stopped, next} = jobProgress(conversation)
  // The value of stopped is the text to show, so the test is against undefined and not for truth.
  // The ?? further down draws the same line, which keeps the caption 现在 and the text beside it in
  // agreement.
  const isStopped = stopped !== undefined
  // The track has no step for the acceptance, which comes before the settlement.
  const upcoming = status === '待验收' ? nextAction(conversation) : next
  // Large letters turn the rows into columns. The fill style goes at the same time, because flex 1
  // works along the main axis and would then stretch the height and not the width.
  const isLarge = useLargeType()
  // The button's label is chosen in a fixed order: done, then stopped or no onAdvance, then
  // sending, then the next action. A job that stops while a step is being sent therefore reads
  // 等待对方操作 and not 正在提交…. A canceled job gets no button at all. The check-in tool is open to the
  // role 我接的 alone, and leads to 'checkin' until hasBegun is true and to 'progress' from then on.
  return (
    <View style={[styles.box, styles.work, {backgroundColor: colors.surface, borderColor: colors.separator}]}>
      <View style={isLarge ? styles.column : styles.row}>
        <View style={!isLarge && styles.fill}>
          <Text style={[type(13), {color: colors.secondaryText}]}>
            {[role, kind === 'contract' ? '保障合约' : '即时任务'].filter(Boolean).join(' · ')}
          </Text>
          <Text style={[styles.amount, {color: colors.text}]}>{amount}</Text>
        </View>
        {!!status && <StatusPill large label={status} />}
      </View>
      <StepTrack conversation={conversation} />
      <View style={[isLarge ? styles.column : styles.row, styles.next, {backgroundColor: colors.elevated}]}>
        <View style={!isLarge && styles.fill}>
          <Text style={[type(12), {color: colors.secondaryText}]}>{isStopped ? '现在' : '下一步'}</Text>
          <Text numberOfLines={isLarge ? undefined : 2} style={[type(16, '600'), {color: colors.text}]}>
            {stopped ?? upcoming}
          </Text>
        </View>
        {!isCanceled && (
          <AdvanceButton
            label={
              isDone
                ? '已完成'
                : isStopped || !onAdvance
                  ? '等待对方操作'
                  : advancing
                    ? '正在提交…'
                    : nextAction(conversation)
            }
            isDone={isDone}
            busy={advancing}
            onPress={isStopped ? undefined : onAdvance}
          />
        )}
      </View>
      <View style={styles.tools}>
        <Tool label="阶段记录" icon="clock.arrow.circlepath" onPress={() => onOpenAction('records')} />
        <Tool
          label="现场打卡"
          icon="location.fill"
          disabled={role !== '我接的' || isStopped}
          onPress={() => onOpenAction(hasBegun(conversation) ? 'progress' : 'checkin')}
        />
        <Tool
          label="提出异议"
          icon="exclamationmark.triangle"
          color={colors.destructiveText}
          disabled={isStopped}
          onPress={() => onOpenAction('issue')}
        />
      </View>
      <Pressable
        accessibilityRole="button"
        onPress={() => setOpen(true)}
        style={({pressed}) => [styles.details, {borderTopColor: colors.separator}, pressed && underFinger]}
      >
        <Text style={[type(15, '500'), {color: colors.text}]}>查看任务信息</Text>
        <SymbolView name="chevron.down" size={16} tintColor={colors.secondaryText} />
      </Pressable>
      <JobDetails conversation={conversation} open={isOpen} onClose={() => setOpen(false)} />
    </View>
  )
}

/**
 * Shows the steps as equal columns, each with a dot and a name. Every column but the last also
 * draws the line to its right-hand neighbor, so a single step has a dot and no line.
 */
function StepTrack({conversation}: {conversation: JobConversation}) {
  const {colors} = useAppTheme()
  // The index is renamed to current because the map below has an index of its own. It has to lie
  // within steps, as the spoken label reads steps[current] directly.
  const {steps, index: current} = jobProgress(conversation)
  const isLarge = useLargeType()
  const inkOf = (isReached: boolean) => ({backgroundColor: isReached ? colors.text : colors.separator})
  // The track is a single element for a screen reader, which hears the number of steps and the
  // current one in place of each name in turn.
  return (
    <View accessible accessibilityLabel={`共${steps.length}步，现在是${steps[current]}`} style={styles.track}>
      {steps.map((name, index) => (
        <View key={index} style={styles.step}>
          {index < steps.length - 1 && <View style={[styles.line, inkOf(index < current)]} />}
          <View style={[styles.dot, inkOf(index <= current)]} />
          <Text
            numberOfLines={isLarge ? 3 : 2}
            style={[type(12), styles.stepName, {color: index <= current ? colors.text : colors.tertiaryText}]}
          >
            {name}
          </Text>
        </View>
      ))}
    </View>
  )
}

/**
 * A missing onPress means that there is nothing to press now. The isDone flag picks the icon and
 * has no say in whether the button works.
 */
type AdvanceButtonProps = {label: string; isDone: boolean; busy: boolean; onPress?: () => void}

/**
 * Colors follow onPress alone, while disabled also looks at busy. A button whose step is being
 * sent thus ignores further taps, so the step is not sent twice from here, and still looks like
 * the person's own turn.
 */
function AdvanceButton({label, isDone, busy, onPress}: AdvanceButtonProps) {
  const {colors} = useAppTheme()
  const isLarge = useLargeType()
  // The active button is filled with the text color, so its label takes the background color to
  // stand out in both the light and the dark scheme.
  const ink = onPress ? colors.background : colors.secondaryText
  return (
    <Pressable
      accessibilityRole="button"
      aria-busy={busy}
      disabled={busy || !onPress}
      onPress={onPress}
      style={({pressed}) => [
        styles.advance,
        !isLarge && styles.besideNext,
        {backgroundColor: onPress ? colors.text : colors.separator},
        pressed && styles.pressed,
      ]}
    >
      <Text style={[type(15, '600'), styles.advanceLabel, {color: ink}]}>{label}</Text>
      <SymbolView name={isDone ? 'checkmark' : 'arrow.right'} size={16} tintColor={ink} />
    </Pressable>
  )
}

type ToolProps = {label: string; icon: string; color?: string; disabled?: boolean; onPress: () => void}

/**
 * Disabled tools stay in place at lower opacity and keep their own color, so the row does not
 * shift when a job stops.
 */
function Tool({label, icon, color, disabled = false, onPress}: ToolProps) {
  const {colors} = useAppTheme()
  const ink = color ?? colors.text
  return (
    <Pressable
      accessibilityRole="button"
      disabled={disabled}
      onPress={onPress}
      style={({pressed}) => [styles.tool, disabled && styles.disabled, pressed && underFinger]}
    >
      <SymbolView name={icon} size={18} tintColor={ink} />
      <Text style={[type(14, '500'), {color: ink}]}>{label}</Text>
    </Pressable>
  )
}

/** Who belongs to a group. */
export function GroupHeader({title, members = []}: Pick<Conversation, 'title' | 'members'>) {
  // Absent members count as an empty array, which gives an empty line of names and a pill with 0
  // 人. Three members are joined by 、 and counted as 3 人.
  const {colors} = useAppTheme()
  return (
    <View
      style={[
        styles.box,
        styles.row,
        styles.group,
        {backgroundColor: colors.surface, borderColor: colors.separator},
      ]}
    >
      <View style={[styles.badge, {backgroundColor: colors.primaryButtonSoft}]}>
        <SymbolView name="person.3.fill" size={22} tintColor={colors.text} />
      </View>
      <View style={styles.fill}>
        <Text style={[type(16, '600'), {color: colors.text}]}>{title}</Text>
        <Text numberOfLines={2} style={[type(13), {color: colors.secondaryText}]}>
          {members.join('、')}
        </Text>
      </View>
      <StatusPill large label={`${members.length} 人`} />
    </View>
  )
}

const styles = StyleSheet.create({
  box: {borderWidth: StyleSheet.hairlineWidth, borderRadius: radii.card, borderCurve: 'continuous'},
  work: {paddingTop: 16, paddingHorizontal: 14, gap: 14},
  row: {flexDirection: 'row', alignItems: 'center', gap: 12},
  column: {alignItems: 'flex-start', gap: 8},
  fill: {flex: 1},
  amount: {...numeralFont.bold, fontSize: 22, lineHeight: 30, fontVariant: ['tabular-nums']},
  track: {flexDirection: 'row'},
  step: {flex: 1, alignItems: 'center', gap: 6},
  dot: {width: 10, height: 10, borderRadius: 5},
  line: {position: 'absolute', top: 4, left: '50%', width: '100%', height: 2},
  stepName: {textAlign: 'center', paddingHorizontal: 2},
  next: {padding: 12, borderRadius: radii.control},
  advance: {
    minHeight: 46,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: radii.round,
  },
  besideNext: {maxWidth: '60%'},
  advanceLabel: {flexShrink: 1},
  pressed: {opacity: 0.72},
  tools: {flexDirection: 'row', flexWrap: 'wrap', columnGap: 12, justifyContent: 'space-between'},
  tool: {minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 5},
  disabled: {opacity: 0.35},
  details: {
    minHeight: 46,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  group: {padding: 14},
  badge: {width: 44, height: 44, borderRadius: radii.round, alignItems: 'center', justifyContent: 'center'},
})
