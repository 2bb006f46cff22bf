import {useState} from 'react'
import {actOnAbilityRefund, requestAbilityRefund, supplementAbilityRefund} from '@/api/refunds'
import {newId} from '@/api/schema/new-id'
import type {RefundAction, RefundRecord} from '@/api/schema/refund'
import {refundAmountError, refundFormError, type RefundReason} from '@/api/schema/refund-rules'
import {useRefundEvidence} from './use-refund-evidence'

/** What is written down before it is sent; the other steps only want a yes. */
export type RefundForm =
  {kind: 'request'; refund?: undefined} | {kind: 'supplement' | 'reject' | 'escalate'; refund: RefundRecord}

type Draft = {
  /** As typed. Until then it is all that can still be returned. */
  amount?: string
  note: string
  reasonType: RefundReason | ''
  /** The same for every try of one request, so that it is made only once. */
  requestKey: string
}

const emptyDraft = (): Draft => ({
  note: '',
  reasonType: '',
  requestKey: newId('refund'),
})

export type RefundDraft = ReturnType<typeof useRefundDraft>

/** What somebody writes about a refund. It stays while the form is closed, until it has been sent. */
export function useRefundDraft(bookingId: string, refundable: string) {
  const [draft, setDraft] = useState(emptyDraft)
  const evidence = useRefundEvidence(bookingId)
  const {amount = refundable, note, reasonType, requestKey} = draft
  const text = note.trim()

  function errorOf({kind}: RefundForm) {
    if (kind === 'escalate') return text ? undefined : '请填写具体说明'
    const request = kind === 'request'
    return (
      (request ? refundAmountError(amount, refundable) : undefined) ??
      refundFormError({pending: evidence.isPending, note, request, reasonType})
    )
  }

  function send(form: RefundForm, platformHelp: boolean) {
    const {assetIds} = evidence
    if (form.kind === 'request') {
      if (!reasonType) throw new Error('请选择退款原因')
      const wantsEvidence = reasonType === 'incomplete' || reasonType === 'quality'
      return requestAbilityRefund(bookingId, {
        amount: amount.trim(),
        reason: text,
        requestKey,
        reasonType,
        noEvidenceNote: wantsEvidence && !assetIds.length ? text : '',
        assetIds,
        messageIds: [],
        platformHelp,
      })
    }
    const {id, version} = form.refund
    if (form.kind === 'supplement')
      return supplementAbilityRefund(bookingId, {refundId: id, note: text, version, assetIds, messageIds: []})
    const action: RefundAction = form.kind
    return actOnAbilityRefund(bookingId, action, text, version, id, action === 'reject' ? assetIds : [])
  }

  return {
    amount,
    note,
    reasonType,
    evidence,
    change: (part: Partial<Draft>) => setDraft((last) => ({...last, ...part})),
    errorOf,
    send,
    sent() {
      evidence.handedIn()
      setDraft(emptyDraft())
    },
  }
}
