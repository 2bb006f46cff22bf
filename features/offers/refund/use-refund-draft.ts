import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'
import {refundQuery} from '@/api/queries/refunds'
import {actOnAbilityRefund, requestAbilityRefund, supplementAbilityRefund} from '@/api/refunds'
import type {RefundRecord} from '@/api/schema/refund'
import {refundAmountError, refundFormError, type RefundReason} from '@/api/schema/refund-rules'
import {sendOnce} from '@/api/send-once'
import {useRefundEvidence} from './use-refund-evidence'

/** What is written down before it is sent; the other steps only want a yes. */
export type RefundForm =
  {kind: 'request'; refund?: undefined} | {kind: 'supplement' | 'reject' | 'escalate'; refund: RefundRecord}

type Draft = {
  /** As typed. Until then it is all that can still be returned. */
  amount?: string
  note: string
  reasonType: RefundReason | ''
}

const emptyDraft: Draft = {note: '', reasonType: ''}

export type RefundDraft = ReturnType<typeof useRefundDraft>

/** What somebody writes about a refund. It stays while the form is closed, until it has been sent. */
export function useRefundDraft(bookingId: string, bookingAmount = '') {
  const refundable = useQuery(refundQuery(bookingId)).data?.refundableAmount ?? bookingAmount
  const [draft, setDraft] = useState(emptyDraft)
  const evidence = useRefundEvidence(bookingId)
  const {amount = refundable, note, reasonType} = draft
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
      const request = {
        amount: amount.trim(),
        reason: text,
        reasonType,
        noEvidenceNote: wantsEvidence && !assetIds.length ? text : '',
        assetIds,
        messageIds: [],
        platformHelp,
      }
      return sendOnce(`refund ${bookingId}`, request, (request, requestKey) =>
        requestAbilityRefund(bookingId, {...request, requestKey}),
      )
    }
    // The version grows with what was sent, so it is no part of what tells one reply from another.
    const {kind} = form
    const {id, version} = form.refund
    const reply = {kind, note: text, assetIds: kind === 'escalate' ? [] : assetIds}
    return sendOnce(`refund-reply ${id}`, reply, ({note, assetIds}, key) =>
      kind === 'supplement'
        ? supplementAbilityRefund(bookingId, {refundId: id, note, version, assetIds, messageIds: []}, key)
        : actOnAbilityRefund(bookingId, kind, note, version, id, assetIds, key),
    )
  }

  return {
    amount,
    note,
    reasonType,
    evidence,
    /** It would be lost with the page. */
    isWritten: !!(text || reasonType || draft.amount !== undefined || evidence.items.length),
    change: (part: Partial<Draft>) => setDraft((last) => ({...last, ...part})),
    errorOf,
    send,
    sent() {
      evidence.handedIn()
      setDraft(emptyDraft)
    },
  }
}
