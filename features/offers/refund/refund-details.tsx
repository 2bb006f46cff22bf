/*
 * Draws one refund in full, along with the read-only view of a past refund, the loading line and
 * the list of other refunds. RefundDetails looks up the possible steps by role and status and
 * reports taps through its callbacks; it sends nothing itself. PastRefund fetches a refund by id
 * and hands it to RefundDetails without onStep, which is what takes the step buttons away. The
 * wording helpers choose which server notes and which explanation appear.
 */
import {useQuery, type UseQueryResult} from '@tanstack/react-query'
import type {ReactNode} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {refundQuery} from '@/api/queries/refunds'
import type {AbilityBooking} from '@/api/schema/booking'
import type {RefundAsset, RefundCase, RefundEvent, RefundRecord} from '@/api/schema/refund'
import {dateAndTime} from '@/api/schema/values/times'
import {Button} from '@/shell/controls/button'
import {RefreshFailed} from '@/shell/lists/list-state'
import {radii, type, typography, useAppTheme} from '@/shell/theme'
import {refundStatusLabels} from './booking-words'
import {RefundProgress} from './refund-progress'

export type RefundStep = 'supplement' | 'approve' | 'reject' | 'received' | 'escalate'
/**
 * Partial, because a status that is left out means that nothing more can be done in it.
 */
type Steps = Partial<Record<RefundRecord['status'], RefundStep[]>>

/**
 * Array order is button order. The customer alone can confirm that the money has arrived, and only
 * once the refund is approved.
 */
const customerSteps: Steps = {
  pending: ['supplement', 'escalate'],
  approved: ['supplement', 'received', 'escalate'],
  rejected: ['supplement', 'escalate'],
  platform_review: ['supplement'],
}
/**
 * The provider decides only while the refund is pending: approve and reject appear under no other
 * status.
 */
const providerSteps: Steps = {
  pending: ['approve', 'reject', 'escalate'],
  approved: ['escalate'],
  rejected: ['supplement', 'escalate'],
  platform_review: ['supplement'],
}

const stepLabels: Record<RefundStep, string> = {
  supplement: '补充凭证',
  approve: '同意退款',
  reject: '拒绝退款',
  received: '确认退款到账',
  escalate: '申请平台介入',
}

type RefundDetailsProps = {
  booking: AbilityBooking
  owner: boolean
  /**
   * These lists belong to the case and come apart from the refund, so a caller must first make
   * sure that there is a refund to pass.
   */
  refundCase: Pick<RefundCase, 'evidence' | 'chatEvidence' | 'events'>
  refund: RefundRecord
  disabled?: boolean
  onViewAsset: (asset: RefundAsset) => void
  /** Without it the refund can only be read. */
  onStep?: (step: RefundStep, refund: RefundRecord) => void
}

/** One refund: how far it is, what speaks for it, what was said, and what the person who looks can do. */
export function RefundDetails({
  booking,
  owner,
  refundCase,
  refund,
  disabled,
  onViewAsset,
  onStep,
}: RefundDetailsProps) {
  const {colors} = useAppTheme()
  const {evidence, chatEvidence, events} = refundCase
  // The note on missing evidence is shown only if it differs from the reason, because the request
  // form sends the same text as both when evidence is wanted but none was added.
  const {status, reason, noEvidenceNote} = refund
  // For refunded and denied the lookup gives undefined, which becomes an empty list and so no step
  // buttons.
  const steps = (owner ? providerSteps : customerSteps)[status] ?? []
  // Where the platform has ended it instead, its own words say so.
  const isConfirmed = events.at(-1)?.actorRole !== 'platform'
  // With no events at all, at(-1) is undefined and isConfirmed is true; only a last event by the
  // platform makes it false.
  const note = statusNote(refund, booking, owner, isConfirmed)
  return (
    <View style={styles.details}>
      <RefundProgress {...refund} reason={reason === '待确认订单取消' ? '取消预约' : reason} />
      {!!noEvidenceNote && noEvidenceNote !== reason && (
        <Text selectable style={[typography.body, {color: colors.text}]}>
          无法举证说明：{noEvidenceNote}
        </Text>
      )}
      {evidence.length > 0 && (
        <View style={styles.buttons}>
          {evidence.map((asset, index) => (
            <RefundButton
              key={asset.id}
              label={`${asset.mediaType === 'video' ? '视频' : '图片'}凭证 ${index + 1}`}
              disabled={disabled}
              onPress={() => onViewAsset(asset)}
            />
          ))}
        </View>
      )}
      {chatEvidence.map(({id, createdAt, text}) => (
        <Entry key={id} head={`关联聊天 · ${dateAndTime(createdAt)}`}>
          {text}
        </Entry>
      ))}
      {!!note && <Text style={[typography.body, {color: colors.text}]}>{note}</Text>}
      {events.filter(saysSomething).map(({actorRole, createdAt, note: said}, index) => (
        <Entry key={index} head={`${actors[actorRole] ?? actorRole} · ${dateAndTime(createdAt)}`}>
          {said}
        </Entry>
      ))}
      {onStep && steps.length > 0 && (
        <View style={styles.buttons}>
          {steps.map((step) => (
            <RefundButton
              key={step}
              label={stepLabels[step]}
              primary={step === 'approve' || step === 'received'}
              disabled={disabled}
              onPress={() => onStep(step, refund)}
            />
          ))}
        </View>
      )}
    </View>
  )
}

/**
 * A role without an entry here is shown by its raw name, through the fallback where the events are
 * drawn.
 */
const actors: Record<string, string> = {customer: '预约者', provider: '服务方', platform: '平台'}

/** The request stands above already, and so does the returned amount. */
const saysSomething = ({action, note}: RefundEvent) =>
  action !== 'request' &&
  note !== '待确认订单已取消，测试支付已退回，未发生真实资金划转' &&
  !/^本次测试退款¥[\d.]+已完成，未发生真实资金划转$/.test(note)

/**
 * Gives undefined where there is nothing to add, as for rejected and denied, and the caller then
 * leaves the line out. A refunded case with offline_paid gets its line only if the platform did
 * not have the last word.
 */
function statusNote(
  {status}: RefundRecord,
  {paymentStatus}: AbilityBooking,
  owner: boolean,
  isConfirmed: boolean,
) {
  // Pending is the one status whose text depends on who looks; the later ones address both parties
  // alike.
  if (status === 'pending')
    return owner ? '对方申请退款，请先沟通后处理。' : '申请已发送给服务方，等待对方处理。'
  if (status === 'approved') return '已同意本次退款，请双方线下退还约定金额；预约者实际到账后再确认。'
  if (status === 'platform_review') return '已提交平台处理，结果会通过服务通知告知双方。'
  // All three conditions count: a refund paid back in another way, or ended by the platform, must
  // not claim that the customer confirmed the money.
  if (status === 'refunded' && paymentStatus === 'offline_paid' && isConfirmed)
    return '预约者已确认收到线下退款。'
}

function Entry({head, children}: {head: string; children: ReactNode}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.entry}>
      <Text style={[type(14), {color: colors.secondaryText}]}>{head}</Text>
      <Text selectable style={[typography.body, {color: colors.text}]}>
        {children}
      </Text>
    </View>
  )
}

/**
 * Leaving onStep out of the picked props keeps callers from turning a past refund into one that
 * can be acted on.
 */
type PastRefundProps = Pick<RefundDetailsProps, 'booking' | 'owner' | 'onViewAsset'> & {refundId: string}

/** A refund that is over: it can only be read. */
export function PastRefund({refundId, ...props}: PastRefundProps) {
  const query = useQuery(refundQuery(props.booking.id, refundId))
  // Data is checked before errors, so a refund that has already loaded stays visible when a later
  // refetch fails.
  if (!query.data?.refund) return <RefundLoading query={query} />
  return <RefundDetails {...props} refundCase={query.data} refund={query.data.refund} />
}

/**
 * Takes just the three query fields it needs, so that queries with any kind of data fit.
 */
export function RefundLoading({query}: {query: Pick<UseQueryResult, 'isError' | 'isFetching' | 'refetch'>}) {
  const {colors} = useAppTheme()
  if (query.isError) return <RefreshFailed query={query} title="加载失败，点击重试" />
  return <Text style={[type(15), {color: colors.secondaryText}]}>正在加载…</Text>
}

/** The other refunds of the booking. */
export function RefundHistory(props: {
  refunds: RefundRecord[]
  disabled?: boolean
  onSelect: (id: string) => void
}) {
  // An empty list draws nothing. The label joins time, amount and status, and only the id goes
  // back to the caller, which decides how to open it.
  return props.refunds.map(({id, createdAt, amount, status}) => (
    <RefundButton
      key={id}
      label={`${dateAndTime(createdAt)} · ¥${amount} · ${refundStatusLabels[status]}`}
      disabled={props.disabled}
      onPress={() => props.onSelect(id)}
    />
  ))
}

type RefundButtonProps = {label: string; onPress: () => void; disabled?: boolean; primary?: boolean}

/**
 * Primary is turned round into the soft flag of Button: without it a button is soft, and
 * RefundDetails sets it for approve and received only.
 */
export const RefundButton = ({primary = false, ...button}: RefundButtonProps) => (
  <Button soft={!primary} {...button} style={styles.button} labelStyle={styles.buttonText} />
)

const styles = StyleSheet.create({
  details: {gap: 20},
  buttons: {flexDirection: 'row', flexWrap: 'wrap', gap: 10},
  entry: {gap: 2},
  button: {
    minHeight: 48,
    paddingHorizontal: 16,
    paddingVertical: 6,
    flexGrow: 1,
    borderRadius: radii.control,
  },
  buttonText: {fontSize: 16, lineHeight: 23, fontWeight: '600'},
})
