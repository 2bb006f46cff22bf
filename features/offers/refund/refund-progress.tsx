/*
 * Draws a refund as three numbered marks joined by lines, above a card with the amount, a short
 * phrase, the reason and the deadline. The status decides nearly everything: it selects a stage,
 * whose current step is then compared with each mark to choose its sign, colour and weight. The
 * component keeps no state and only reads its props.
 */
import {StyleSheet, Text, View} from 'react-native'
import type {RefundRecord} from '@/api/schema/refund'
import {dateAndTime} from '@/api/schema/values/times'
import {CappedText} from '@/shell/looks/capped-text'
import {numeralFont, radii, type, useAppTheme} from '@/shell/theme'

/**
 * Current is never 1, because a refund that exists has been submitted already. Handler and end
 * rename the second and third step where the usual words don't fit.
 */
type Stage = {phrase: string; current: 2 | 3; handler?: string; end?: string}

/**
 * A full record, so a new refund status fails type checking until it has a stage.
 */
const stages: Record<RefundRecord['status'], Stage> = {
  pending: {phrase: '等待服务方处理', current: 2},
  approved: {phrase: '等待确认到账', current: 2},
  rejected: {phrase: '服务方未同意退款', current: 2},
  platform_review: {phrase: '平台审核中', current: 2, handler: '平台审核'},
  refunded: {phrase: '退款已完成', current: 3},
  denied: {phrase: '平台未支持退款', current: 3, handler: '平台审核', end: '审核结束'},
}

type RefundProgressProps = Pick<RefundRecord, 'status' | 'amount' | 'reason' | 'responseDeadline'>

/** How far a refund has come, how much it is about, and why. */
export function RefundProgress({status, amount, reason, responseDeadline}: RefundProgressProps) {
  const {colors} = useAppTheme()
  // The defaults fill in what a stage leaves out: pending reads 申请已提交, 服务方处理, 退款完成, while denied
  // reads 申请已提交, 平台审核, 审核结束. The labels also serve as keys, so the three must differ within a
  // stage.
  const {phrase, current, handler = '服务方处理', end = '退款完成'} = stages[status]
  // The time limit matters only while the provider's answer is awaited; in every other status this
  // is false and the row is left out.
  const deadline = status === 'pending' && responseDeadline
  return (
    <View style={styles.progress}>
      <View accessible accessibilityLabel={`退款进度：${phrase}`} style={styles.steps}>
        {['申请已提交', handler, end].map((label, index) => {
          // Counted from 1 to match current. For pending, with current 2, the marks read ✓, 2, 3,
          // with the first two filled; for refunded they read ✓ three times, and for denied ✓, ✓,
          // —.
          const step = index + 1
          // Fills the mark and also colours the line that leads to it, so the dark line ends at
          // the current step.
          const isReached = step <= current
          // The current step normally counts as still open. Refunded needs the exception, or its
          // last mark would show 3 instead of a tick.
          const isDone = step < current || status === 'refunded'
          // The dash can only fall on the third mark, since the first two are done by the time a
          // refund is denied.
          const sign = isDone ? '✓' : status === 'denied' ? '—' : step
          return (
            <View key={label} style={styles.step}>
              {index > 0 && (
                <View style={[styles.line, {backgroundColor: isReached ? colors.text : colors.separator}]} />
              )}
              <View
                style={[
                  styles.mark,
                  isReached
                    ? {backgroundColor: colors.text, borderColor: colors.text}
                    : {backgroundColor: colors.background, borderColor: colors.separator},
                ]}
              >
                <CappedText
                  largest={1.3}
                  style={[styles.sign, {color: isReached ? colors.background : colors.tertiaryText}]}
                >
                  {sign}
                </CappedText>
              </View>
              <Text
                style={[
                  type(14, step === current ? '600' : '400'),
                  styles.label,
                  {color: isReached ? colors.text : colors.tertiaryText},
                ]}
              >
                {label}
              </Text>
            </View>
          )
        })}
      </View>
      <View style={[styles.card, {backgroundColor: colors.elevated}]}>
        <View style={styles.amountLine}>
          <Text style={[numeralFont.bold, styles.amount, {color: colors.text}]}>
            <Text style={styles.yuan}>¥ </Text>
            {amount}
          </Text>
          <View style={styles.phrase}>
            <View style={[styles.dot, {backgroundColor: colors.secondaryText}]} />
            <Text style={[type(15), {color: colors.secondaryText}]}>{phrase}</Text>
          </View>
        </View>
        {(!!reason || !!deadline) && (
          <View style={[styles.facts, {borderTopColor: colors.separator}]}>
            {!!reason && <Fact label="申请原因" value={reason} />}
            {!!deadline && <Fact label="处理截止" value={dateAndTime(deadline)} note="逾期自动转平台审核" />}
          </View>
        )}
      </View>
    </View>
  )
}

/**
 * The value column takes the remaining width, so a long reason wraps beside its label instead of
 * pushing it away.
 */
function Fact({label, value, note}: {label: string; value: string; note?: string}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.fact}>
      <Text style={[type(15), {color: colors.secondaryText}]}>{label}</Text>
      <View style={styles.value}>
        <Text selectable style={[type(15), {color: colors.text}]}>
          {value}
        </Text>
        {!!note && <Text style={[type(13), {color: colors.secondaryText}]}>{note}</Text>}
      </View>
    </View>
  )
}

/**
 * The connecting lines are worked out from this diameter. At 22 a line lies at 10.5 from the top,
 * which centres its height of 1 on the circle. In columns 120 wide it spans from one centre to the
 * next, 120, and loses 11 at either end, leaving 98 between the rims. That relies on columns of
 * equal width without a gap between them.
 */
const MARK = 22

const styles = StyleSheet.create({
  progress: {gap: 16},
  steps: {flexDirection: 'row'},
  step: {flex: 1, alignItems: 'center', gap: 6},
  // From the mark before to this one.
  line: {
    position: 'absolute',
    top: MARK / 2 - 0.5,
    left: '-50%',
    right: '50%',
    marginHorizontal: MARK / 2,
    height: 1,
  },
  mark: {
    width: MARK,
    height: MARK,
    borderRadius: MARK / 2,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
  sign: {fontSize: 12, lineHeight: 16, fontWeight: '600'},
  label: {textAlign: 'center'},
  card: {borderRadius: radii.control, padding: 16, gap: 14},
  amountLine: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 12,
    rowGap: 4,
  },
  amount: {fontSize: 32, lineHeight: 38, fontVariant: ['tabular-nums']},
  yuan: {fontSize: 20},
  phrase: {flexDirection: 'row', alignItems: 'center', gap: 6},
  dot: {width: 6, height: 6, borderRadius: 3},
  facts: {borderTopWidth: StyleSheet.hairlineWidth, paddingTop: 14, gap: 12},
  fact: {flexDirection: 'row', gap: 16},
  value: {flex: 1, gap: 2},
})
