/*
 * Shows how a booking's refund stands and carries out its steps, as a card, a button or a sheet
 * according to the placement. One polled query supplies the current refund, the history and what
 * the customer may still ask for. Local state decides what lies on top in the sheet: a piece of
 * evidence, a form, an older refund or the details. Steps that need words go through a form and
 * the draft, approval and receipt through a confirmation; both then show the latest details and
 * hand the server's answer to refundChanged.
 */
import {useQuery, type UseQueryResult} from '@tanstack/react-query'
import {useIsFocused} from 'expo-router'
import {type ReactNode, type Ref, useImperativeHandle, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'
import {changed} from '@/api/changed'
import {ApiError} from '@/api/error'
import {refundChanged, refundQuery} from '@/api/queries/refunds'
import {actOnAbilityRefund} from '@/api/refunds'
import type {AbilityBooking} from '@/api/schema/booking'
import type {RefundAsset, RefundRecord} from '@/api/schema/refund'
import {useAuth} from '@/api/session'
import {AbilitySheet} from '@/features/abilities/ability-sheet'
import {BookingCard} from '@/features/bookings/booking-card'
import {Button} from '@/shell/button'
import {showDialog, tellFailure} from '@/shell/dialog'
import {PublishPrimary} from '@/shell/publish-buttons'
import {radii, type, useAppTheme} from '@/shell/theme'
import {useAction} from '@/shell/use-action'
import {RefundAssetView} from './refund-asset-view'
import {RefundButton, RefundDetails, RefundHistory, type RefundStep} from './refund-details'
import {RefundFormFields} from './refund-form-fields'
import {type RefundForm, useRefundDraft} from './use-refund-draft'

/** While somebody looks, the other party or the platform may move the refund on. */
const REFETCH_MS = 15000

type BookingRefundPanelProps = {
  booking: AbilityBooking
  /** The signed-in person is the one who offers the service. */
  owner: boolean
  /** In a page, among its buttons, as a small button of a card, or as the page itself. */
  placement?: 'details' | 'action' | 'compact' | 'embedded'
  /** An earlier refund, which can only be read. */
  historyId?: string
  /**
   * Runs after the panel has cleared its own state. Going back from one layer of the sheet to the
   * one below doesn't reach it.
   */
  onClose?: () => void
  /** For an owner whose window hears of the back key. */
  ref?: Ref<{goBack: () => void}>
}

/** Asks for a booking's money back, and leads both parties through to the end. */
export function BookingRefundPanel({
  booking,
  owner,
  placement = 'details',
  historyId,
  onClose,
  ref,
}: BookingRefundPanelProps) {
  const isEmbedded = placement === 'embedded'
  const userId = useAuth(({user}) => user?.id)
  // An embedded panel for a booking without a refund begins with the request form; otherwise the
  // details come first. This is read on the first render, so later changes of the booking don't
  // open or close the form.
  const [form, setForm] = useState<RefundForm | undefined>(
    isEmbedded && !historyId && booking.refundStatus === 'none' ? {kind: 'request'} : undefined,
  )
  const [isOpen, setOpen] = useState(false)
  const [selectedId, setSelectedId] = useState<string>()
  const [viewed, setViewed] = useState<RefundAsset>()

  // False stops the polling while another screen has the focus.
  const refetchInterval = useIsFocused() && REFETCH_MS
  const latest = useQuery({...refundQuery(booking.id), refetchInterval})
  const refund = historyId ? undefined : latest.data?.refund
  // After a partial refund the server shows none, so that the customer can ask again. The last one is still worth
  // reading.
  const pastId = historyId ?? (refund ? undefined : latest.data?.history[0]?.id)

  // Stays undefined for the owner, for a history view and while a refund is current, which also
  // hides the buttons that start a request.
  const eligibility = !historyId && !owner && !refund ? latest.data?.eligibility : undefined
  const platformHelp = !!eligibility?.contactPlatform
  const mayStart = platformHelp || !!eligibility?.canRequest
  const startLabel = platformHelp ? '联系平台售后' : '申请退款'

  // Until the query answers, the booking's full amount stands in for what can still be refunded.
  const draft = useRefundDraft(booking.id, latest.data?.refundableAmount ?? booking.amount)
  const {evidence} = draft
  const titles = {
    request: startLabel,
    supplement: '补充退款凭证',
    reject: '拒绝退款',
    escalate: '申请平台介入',
  }

  // Both are needed: without the form the sheet falls back to the details, and a sheet that was
  // visible only because of the form would vanish unless it is opened here.
  const showLatest = () => {
    setForm(undefined)
    setOpen(true)
  }
  function tell(error: unknown) {
    tellFailure('未能完成操作', error)
    // The form speaks of a state that is over: what it says is kept for the next one.
    if (form && error instanceof ApiError && error.status === 409) showLatest()
    void changed('booking')
  }
  // The order matters: if sending throws, the draft is not marked as sent and what was written is
  // still there for another try. The details come up before refundChanged is awaited.
  const submission = useAction(tell, async (sent: RefundForm) => {
    const answer = await draft.send(sent, platformHelp)
    draft.sent()
    showLatest()
    await refundChanged(booking.id, answer)
  })
  // The id and version are those of the record the question was asked about, even if polling has
  // brought a newer one since.
  const answer = useAction(tell, async (action: 'approve' | 'received', {id, version}: RefundRecord) => {
    const result = await actOnAbilityRefund(booking.id, action, '', version, id)
    showLatest()
    await refundChanged(booking.id, result)
  })
  const isSending = submission.busy || answer.busy

  // Approval and receipt need no words and are confirmed in a dialog. Any other step, such as
  // 'reject', opens its form with the refund attached.
  function takeStep(step: RefundStep, asked: RefundRecord) {
    if (step !== 'approve' && step !== 'received') return setForm({kind: step, refund: asked})
    const question = (step === 'approve' ? approval : receipt)(asked.amount, booking)
    showDialog(question.title, question.message, [
      {text: '返回', style: 'cancel'},
      {text: question.yes, onPress: () => void answer.run(step, asked)},
    ])
  }

  // The sheet's close and back and the ref's goBack all pass through here. While something is
  // being sent or picked the tap is ignored; while evidence is uploading the person is asked
  // first.
  function leave(go: () => void) {
    if (isSending || evidence.isPicking) return
    if (!evidence.isUploading) return go()
    showDialog('凭证正在上传', '现在离开会停止上传。', [
      {text: '继续上传', style: 'cancel'},
      {
        text: '停止并离开',
        style: 'destructive',
        onPress: () => {
          evidence.stopUploads()
          go()
        },
      },
    ])
  }

  // Clears all the layers, so that the next opening doesn't begin with an old form or picture.
  function close() {
    setForm(undefined)
    setOpen(false)
    setSelectedId(undefined)
    setViewed(undefined)
    onClose?.()
  }

  // Peels off one layer at a time, in the order in which the sheet draws them. Evidence opened
  // from an older refund takes three steps: the picture goes, then the older refund, then the
  // sheet. A form without details behind it closes the whole sheet.
  function back() {
    if (viewed) return setViewed(undefined)
    if (form && hasDetails) return setForm(undefined)
    if (selectedId) return setSelectedId(undefined)
    close()
  }

  // Without a dependency list the handle is renewed on each render, so goBack works with the
  // current layers and upload state.
  useImperativeHandle(ref, () => ({goBack: () => leave(back)}))

  const start = () => setForm({kind: 'request'})
  const hasDetails = !!refund || !!pastId
  // Leaves out what is already shown in full. With no current refund and a history of A and B, A
  // is drawn as the past refund and only B is listed.
  const others = historyId
    ? []
    : (latest.data?.history ?? []).filter(({id}) => id !== refund?.id && id !== pastId)

  // Used twice: in the sheet and, for the 'details' placement, in a card on the page. That is why
  // the button inside depends on the sheet being open.
  const details = (
    <View style={styles.details}>
      {/* The page has a button of its own among the others. */}
      {mayStart && (isEmbedded || isOpen) && (
        <RefundButton
          label={platformHelp ? startLabel : '再次申请退款'}
          disabled={isSending}
          onPress={start}
        />
      )}
      <RefundHistory refunds={others} disabled={isSending} onSelect={setSelectedId} />
      {latest.data && refund && (
        <RefundDetails
          booking={booking}
          owner={owner}
          refundCase={latest.data}
          refund={refund}
          disabled={isSending}
          onViewAsset={setViewed}
          onStep={takeStep}
        />
      )}
      {pastId && <PastRefund booking={booking} owner={owner} refundId={pastId} onViewAsset={setViewed} />}
      {!latest.data && !pastId && <Loading query={latest} />}
    </View>
  )

  const formError = form && draft.errorOf(form)
  // The signed-in person's own evidence, listed in forms that belong to an existing refund. A new
  // request starts with none.
  const ownEvidence = latest.data?.evidence.filter(({uploaderId}) => uploaderId === userId) ?? []
  // Any single layer is enough to show the sheet, so setting a form or a viewed asset from the
  // page's card opens it without isOpen.
  const sheet = (
    <AbilitySheet
      visible={isEmbedded || isOpen || !!form || !!selectedId || !!viewed}
      embedded={isEmbedded}
      close={() => leave(close)}
      back={isEmbedded || viewed || selectedId || (form && hasDetails) ? () => leave(back) : undefined}
      title={
        viewed
          ? '查看凭证'
          : form
            ? titles[form.kind]
            : selectedId || historyId
              ? '历史退款记录'
              : '退款与售后'
      }
      subtitle={viewed ? undefined : form && subtitleOf(form)}
      footer={
        form &&
        !viewed && (
          <Footer error={isSending ? undefined : formError}>
            <PublishPrimary
              label={isSending ? '提交中…' : form.kind === 'reject' ? '提交处理结果' : '提交申请'}
              disabled={isSending || !!formError}
              press={() => void submission.run(form)}
            />
          </Footer>
        )
      }
    >
      {viewed ? (
        <RefundAssetView bookingId={booking.id} asset={viewed} />
      ) : form ? (
        <RefundFormFields
          kind={form.kind}
          title={titles[form.kind]}
          draft={draft}
          attached={form.refund ? ownEvidence : []}
          disabled={isSending}
        />
      ) : selectedId ? (
        <PastRefund booking={booking} owner={owner} refundId={selectedId} onViewAsset={setViewed} />
      ) : (
        details
      )}
    </AbilitySheet>
  )

  // Embedded, the sheet is the whole panel. The other placements put a card or button on the page
  // and keep the sheet beside it, where it stays hidden until a layer is set.
  if (isEmbedded) return sheet
  return (
    <>
      {placement === 'details' && (hasDetails || !latest.data) && (
        <BookingCard title="退款与售后">{details}</BookingCard>
      )}
      {placement === 'action' && mayStart && (
        <StartButton label={startLabel} disabled={isSending} onPress={start} />
      )}
      {placement === 'compact' && (mayStart || refund) && (
        <StartButton
          small
          label={mayStart ? startLabel : '查看退款'}
          disabled={isSending}
          onPress={mayStart ? start : () => setOpen(true)}
        />
      )}
      {sheet}
    </>
  )
}

/**
 * For a paid booking the message says that no real money moves; for any other payment status it
 * asks for the amount to be returned offline, to be confirmed by the customer.
 */
const approval = (amount: string, {paymentStatus}: AbilityBooking) => ({
  title: `同意退款 ¥${amount}`,
  message:
    paymentStatus === 'paid'
      ? '将按本次申请金额完成测试退款，不发生真实资金划转。'
      : `请线下退还 ¥${amount}，等待预约者确认到账。`,
  yes: '同意退款',
})
const receipt = (amount: string) => ({
  title: `确认已收到 ¥${amount}`,
  message: '请核实本次申请的金额已实际到账，确认后订单结束。',
  yes: '确认已收到本次退款',
})

const subtitleOf = ({kind}: RefundForm) =>
  kind === 'request' ? '默认剩余可退金额，可按协商金额修改' : '请说明情况，处理过程将保留在订单中'

type PastRefundProps = {
  booking: AbilityBooking
  owner: boolean
  refundId: string
  onViewAsset: (asset: RefundAsset) => void
}

/** Nothing can be done about it any more. */
function PastRefund({refundId, ...props}: PastRefundProps) {
  // Asks for one refund by its id and without an interval, as a finished refund needs no polling.
  const query = useQuery(refundQuery(props.booking.id, refundId))
  if (!query.data?.refund) return <Loading query={query} />
  return <RefundDetails {...props} refundCase={query.data} refund={query.data.refund} />
}

/**
 * The retry button gives way to the loading text during a new attempt, so it can't be pressed
 * twice.
 */
function Loading({query}: {query: Pick<UseQueryResult, 'isError' | 'isFetching' | 'refetch'>}) {
  const {colors} = useAppTheme()
  if (query.isError && !query.isFetching)
    return <RefundButton label="加载失败，点击重试" onPress={() => void query.refetch()} />
  return <Text style={[type(15), {color: colors.secondaryText}]}>正在加载…</Text>
}

/** Says beside the button why it can't be pressed yet. */
function Footer({error, children}: {error?: string; children: ReactNode}) {
  const {colors} = useAppTheme()
  return (
    <View style={styles.footer}>
      {!!error && (
        <Text
          accessibilityLiveRegion="polite"
          style={[type(14), styles.error, {color: colors.secondaryText}]}
        >
          {error}
        </Text>
      )}
      {children}
    </View>
  )
}

type StartButtonProps = {label: string; small?: boolean; disabled: boolean; onPress: () => void}

/**
 * The small button is 36 high, and 6 of hitSlop above and below bring its touch area to 48, the
 * height of the ordinary one.
 */
function StartButton({small = false, ...button}: StartButtonProps) {
  const {colors} = useAppTheme()
  return (
    <Button
      {...button}
      fill="transparent"
      color={colors.text}
      hitSlop={small ? 6 : undefined}
      style={[styles.start, small && styles.small, {borderColor: colors.separator}]}
      labelStyle={small ? styles.smallLabel : styles.startLabel}
    />
  )
}

const styles = StyleSheet.create({
  details: {gap: 14},
  footer: {gap: 10},
  error: {textAlign: 'center'},
  start: {minHeight: 48, paddingHorizontal: 16, borderWidth: 1, borderRadius: radii.control},
  startLabel: {fontSize: 16, fontWeight: '600'},
  small: {minHeight: 36, paddingHorizontal: 12, borderRadius: 18},
  smallLabel: {fontSize: 14, lineHeight: 20, fontWeight: '600'},
})
