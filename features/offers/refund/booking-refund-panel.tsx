/*
 * Shows the refund of a booking and lets both parties act on it, as a card, as a button or as a
 * whole page. The query supplies the refund in force, the history and what may be asked for; a
 * stack of views decides what the sheet draws from them. Forms go out through `submission`, plain
 * confirmations through `reply`, and both put the server's answer into the query's cache. Failures
 * of either end in `tell`. What was written lives in `draft`, outside the stack, so changing views
 * doesn't lose it.
 */
import {useQuery} from '@tanstack/react-query'
import {useIsFocused} from 'expo-router'
import {type Ref, useImperativeHandle, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {changed, keep} from '@/api/queries/changed'
import {refundQuery} from '@/api/queries/refunds'
import {actOnAbilityRefund} from '@/api/refunds'
import type {AbilityBooking} from '@/api/schema/booking'
import type {RefundAsset, RefundRecord} from '@/api/schema/refund'
import {sendOnce} from '@/api/send-once'
import {useAuth} from '@/api/session'
import {ApiError} from '@/api/wire/error'
import {AbilitySheet} from '@/features/offers/ability-sheet'
import {Button} from '@/shell/controls/button'
import {useAction} from '@/shell/controls/use-action'
import {radii, useAppTheme} from '@/shell/theme'
import {askToGiveUp} from '@/shell/windows/ask-to-give-up'
import {askFirst} from '@/shell/windows/ask-first'
import {showDialog, tellFailure} from '@/shell/windows/dialog'
import {BookingCard} from './booking-card'
import {RefundAssetView} from './refund-asset-view'
import {
  PastRefund,
  RefundButton,
  RefundDetails,
  RefundHistory,
  RefundLoading,
  type RefundStep,
} from './refund-details'
import {RefundFormFields, RefundFormFooter} from './refund-form-fields'
import {type RefundDraft, type RefundForm, useRefundDraft} from './use-refund-draft'

/** While somebody looks, the other party or the platform may move the refund on. */
const REFETCH_MS = 15000

type BookingRefundPanelProps = {
  booking: AbilityBooking
  /** Belongs to the page, so that several panels share it. */
  draft: RefundDraft
  /** The signed-in person is the one who offers the service. */
  owner: boolean
  /** In a page, among its buttons, or as the page itself. */
  placement?: 'details' | 'action' | 'embedded'
  /**
   * Called on each close that goes through, also when embedded, where the sheet itself stays
   * visible.
   */
  onClose?: () => void
  /** For an owner whose window hears of the back key. */
  ref?: Ref<{goBack: () => void}>
}

/** What the sheet shows. With none of these it is the refund in force. */
type SheetView = {form?: RefundForm; pastId?: string; asset?: RefundAsset}

/** The panel as a page of its own. */
export function BookingRefundPage(props: Omit<BookingRefundPanelProps, 'draft' | 'placement'>) {
  const draft = useRefundDraft(props.booking.id, props.booking.amount)
  return <BookingRefundPanel {...props} draft={draft} placement="embedded" />
}

/** Asks for a booking's money back, and leads both parties through to the end. */
export function BookingRefundPanel(props: BookingRefundPanelProps) {
  const {booking, draft, owner, placement = 'details', onClose, ref} = props
  const {colors} = useAppTheme()
  const isEmbedded = placement === 'embedded'
  const userId = useAuth(({user}) => user?.id)

  // Becomes `false` on a page out of focus, which turns the polling off.
  const refetchInterval = useIsFocused() && REFETCH_MS
  const latest = useQuery({...refundQuery(booking.id), refetchInterval})
  const {history = [], evidence: handedIn = []} = latest.data ?? {}
  const refund = latest.data?.refund
  // While the customer can ask again, as after a partial refund, the server shows none. The last one is still worth
  // reading.
  const lastId = refund ? undefined : history[0]?.id
  // The refund in force and the last one are drawn in full, so the list leaves them out.
  const others = history.filter(({id}) => id !== refund?.id && id !== lastId)

  // Stays undefined for the owner and while a refund is in force. `mayStart` is then false, and
  // neither offers a new request.
  const eligibility = owner || refund ? undefined : latest.data?.eligibility
  const platformHelp = !!eligibility?.contactPlatform
  const mayStart = platformHelp || !!eligibility?.canRequest
  const startLabel = platformHelp ? '联系平台售后' : '申请退款'

  /** The newest last. One can go back to those before. */
  const [views, setViews] = useState<SheetView[]>(() => [
    isEmbedded && booking.refundStatus === 'none' ? {form: {kind: 'request'}} : {},
  ])
  const [isOpen, setOpen] = useState(isEmbedded)
  const {form, pastId, asset} = views.at(-1) ?? {}

  // An open sheet puts the view on top, so that back returns to the one before. A closed one
  // starts afresh: opening a past refund from the card gives a stack of one, and back closes it.
  function show(view: SheetView) {
    setViews((before) => (isOpen ? [...before, view] : [view]))
    setOpen(true)
  }
  // Drops the whole stack, so back can't lead to a form that has been sent or is out of date.
  function showLatest() {
    setViews([{}])
    setOpen(true)
  }
  const start = () => show({form: {kind: 'request'}})
  const viewAsset = (viewed: RefundAsset) => show({asset: viewed})

  function tell(error: unknown) {
    tellFailure('未能完成操作', error)
    // The form speaks of a state that is over. What was written is kept for the next one.
    if (isOpen && error instanceof ApiError && error.status === 409) showLatest()
    // Runs after each failure, not just a 409. In a closed sheet nothing opens; only the dialog
    // and this follow.
    void changed('booking')
  }
  const submission = useAction(tell, async (sent: RefundForm) => {
    // If this throws, the lines below are skipped: the draft isn't marked as sent and the form
    // stays, unless `tell` replaces it.
    const answer = await draft.send(sent, platformHelp)
    draft.sent()
    showLatest()
    void keep(refundQuery(booking.id), answer, 'booking')
  })
  const reply = useAction(
    tell,
    async (action: 'approve' | 'received', {id, version}: RefundRecord) => {
      // Id and version come from the record that was asked about, not from `latest`, which polling
      // may have changed since. Agreeing to version 1 thus can't pass for agreeing to version 2.
      const answer = await sendOnce(`refund-${action} ${id}`, {version}, ({version}, key) =>
        actOnAbilityRefund(booking.id, action, '', version, id, [], key),
      )
      void keep(refundQuery(booking.id), answer, 'booking')
    },
    showLatest,
  )
  // One flag for both actions, so that a confirmation can't be started while a form is on its way,
  // or the reverse.
  const isSending = submission.busy || reply.busy

  // Supplementing, rejecting and escalating need words and open a form. The other two only need a
  // yes. `asked` is held by the closure, so question and request speak of the same amount.
  function takeStep(step: RefundStep, asked: RefundRecord) {
    if (step !== 'approve' && step !== 'received') return show({form: {kind: step, refund: asked}})
    const question = questions[step](asked.amount, booking.paymentStatus === 'paid')
    askFirst(question, () => void reply.run(step, asked))
  }

  // The order of the checks matters. An open preview is closed first and uses up the step. While
  // something is being sent or picked, nothing happens. A running upload asks before it is
  // stopped, and only without one does written text count.
  function leave(go: () => void) {
    const {isPicking, isUploading, stopUploads, previewed, preview} = draft.evidence
    if (previewed) return preview(undefined)
    if (isSending || isPicking) return
    // Only an embedded page asks about written text, and only when it is really left: with two
    // views, back just removes the top one. Elsewhere the draft belongs to the page around the
    // panel and outlives the sheet.
    const isLast = isEmbedded && (go === close || views.length === 1)
    if (!isUploading) return isLast && draft.isWritten ? askToGiveUp(go) : go()
    const stop = () => {
      stopUploads()
      go()
    }
    showDialog('凭证正在上传', '现在离开会停止上传。', [
      {text: '继续上传', style: 'cancel'},
      {text: '停止并离开', style: 'destructive', onPress: stop},
    ])
  }
  function close() {
    // What it shows stays while the sheet fades.
    setOpen(isEmbedded)
    onClose?.()
  }
  const back = () => (views.length > 1 ? setViews(views.slice(0, -1)) : close())

  // Without a dependency list the handle is renewed on each render, so `goBack` sees the current
  // stack, draft and busy state.
  useImperativeHandle(ref, () => ({goBack: () => leave(back)}))

  const details = (inSheet: boolean) => (
    <View style={styles.details}>
      {/* A page has a button of its own for this. */}
      {inSheet && mayStart && (
        <RefundButton
          label={platformHelp ? startLabel : '再次申请退款'}
          disabled={isSending}
          onPress={start}
        />
      )}
      <RefundHistory refunds={others} disabled={isSending} onSelect={(id) => show({pastId: id})} />
      {latest.data && refund && (
        <RefundDetails
          booking={booking}
          owner={owner}
          refundCase={latest.data}
          refund={refund}
          disabled={isSending}
          onViewAsset={viewAsset}
          onStep={takeStep}
        />
      )}
      {lastId && <PastRefund booking={booking} owner={owner} refundId={lastId} onViewAsset={viewAsset} />}
      {!latest.data && !lastId && <RefundLoading query={latest} />}
    </View>
  )

  // A view carries one of asset, past refund or form; an empty one falls through to the details.
  function frameOfView() {
    if (asset) return {title: '查看凭证', content: <RefundAssetView bookingId={booking.id} asset={asset} />}
    if (pastId)
      return {
        title: '历史退款记录',
        content: <PastRefund booking={booking} owner={owner} refundId={pastId} onViewAsset={viewAsset} />,
      }
    if (!form) return {title: '退款与售后', content: details(true)}
    const title = form.kind === 'request' ? startLabel : formTitles[form.kind]
    // Offers only what the signed-in person handed in, and nothing for a new request, which has no
    // refund yet.
    const attached = form.refund ? handedIn.filter(({uploaderId}) => uploaderId === userId) : []
    return {
      title,
      subtitle:
        form.kind === 'request' ? '默认剩余可退金额，可按协商金额修改' : '请说明情况，处理过程将保留在订单中',
      content: (
        <RefundFormFields
          kind={form.kind}
          title={title}
          draft={draft}
          attached={attached}
          disabled={isSending}
        />
      ),
      footer: (
        <RefundFormFooter
          form={form}
          draft={draft}
          busy={isSending}
          onSubmit={() => void submission.run(form)}
        />
      ),
    }
  }

  const {content, ...frame} = frameOfView()
  const sheet = (
    <AbilitySheet
      {...frame}
      visible={isOpen}
      embedded={isEmbedded}
      close={() => leave(close)}
      back={isEmbedded || views.length > 1 ? () => leave(back) : undefined}
    >
      {content}
    </AbilitySheet>
  )

  if (isEmbedded) return sheet
  // Once the data is there and holds neither a refund nor a past one, the card disappears. The
  // sheet is rendered for either placement, as the button needs it too.
  return (
    <>
      {placement === 'details' && (refund || lastId || !latest.data) && (
        <BookingCard title="退款与售后">
          <View style={styles.inCard}>{details(false)}</View>
        </BookingCard>
      )}
      {placement === 'action' && mayStart && (
        <Button
          label={startLabel}
          disabled={isSending}
          onPress={start}
          fill="transparent"
          color={colors.text}
          style={[styles.button, {borderColor: colors.separator}]}
          labelStyle={styles.label}
        />
      )}
      {sheet}
    </>
  )
}

/**
 * A request has no entry, because its title depends on `platformHelp`.
 */
const formTitles = {supplement: '补充退款凭证', reject: '拒绝退款', escalate: '申请平台介入'}

const questions = {
  approve: (amount: string, wasTestPayment: boolean) => ({
    title: `同意退款 ¥${amount}`,
    message: wasTestPayment
      ? '将按本次申请金额完成测试退款，不发生真实资金划转。'
      : `请线下退还 ¥${amount}，等待预约者确认到账。`,
    yes: '同意退款',
  }),
  // Takes a second argument that it doesn't read, so that `takeStep` can call either question in
  // the same way.
  received: (amount: string, _wasTestPayment: boolean) => ({
    title: `确认已收到 ¥${amount}`,
    message: '请核实本次申请的金额已实际到账，确认后订单结束。',
    yes: '确认已收到本次退款',
  }),
}

const styles = StyleSheet.create({
  details: {gap: 14},
  inCard: {paddingTop: 8},
  button: {minHeight: 48, paddingHorizontal: 16, borderWidth: 1, borderRadius: radii.control},
  label: {fontSize: 16, fontWeight: '600'},
})
