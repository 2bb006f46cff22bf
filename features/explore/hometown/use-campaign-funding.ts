import {useRef, useState} from 'react'
import {fetchMyHometownCampaigns, generateHometownPreview, payHometownCampaign} from '@/api/hometown'
import {TEST_PAYMENT} from '@/api/payment-orders'
import {changed} from '@/api/queries/changed'
import type {HometownCampaign, HometownDraft} from '@/api/schema/hometown'
import {yuanText} from '@/api/schema/settlement'
import {discardHeld, sendOnce, useHeld} from '@/api/send-once'
import {mayHaveArrived} from '@/api/wire/error'
import {useAction} from '@/shell/controls/use-action'
import {askFirst} from '@/shell/windows/ask-first'
import {showDialog, tellFailure} from '@/shell/windows/dialog'

const NAME = 'hometown-campaign'
const isFunded = async (id: string) => (await fetchMyHometownCampaigns()).some((funded) => funded.id === id)

/** Has the server prepare a campaign, then pays for it. `done` leads on who still waits. */
export function useCampaignFunding(done: (campaignId: string) => void) {
  const [preview, setPreview] = useState<HometownCampaign>()
  const changes = useRef(0)
  /** The campaign of a payment that may have arrived, though no answer came back or the app was closed before. */
  const uncertain = useHeld<string>(NAME)

  /** Other choices make another campaign, also while the one before is still being prepared. */
  function dropPreview() {
    changes.current += 1
    setPreview(undefined)
  }

  async function prepare(draft: HometownDraft) {
    const change = changes.current
    try {
      const prepared = await generateHometownPreview(draft)
      if (change === changes.current) setPreview(prepared)
    } catch (error) {
      if (change === changes.current) tellFailure('预览失败', error, '请稍后重试')
    }
  }

  function askToPay({id, totalAmount = 0, targetSummary}: HometownCampaign) {
    if (totalAmount <= 0) return showDialog('支付失败', '请先生成预览')
    const sum = `¥${yuanText(totalAmount * 100)}`
    askFirst(
      {
        title: `支付 ${sum}？`,
        message: `投放到：${targetSummary}。付款后马上发起，不能撤回。\n${TEST_PAYMENT}`,
        yes: '确认支付',
      },
      () => void payment.run(id, totalAmount),
    )
  }

  /** What follows a press, for whoever has chosen nothing else since. */
  type Next = {change: number; take: () => void} | undefined
  const goOn = (next: Next) => next?.change === changes.current && next.take()

  function finish(id: string, change: number): Next {
    void changed('hometownCampaign', 'wallet')
    // Whoever comes back to this page pays for another one.
    setPreview((now) => (now?.id === id ? undefined : now))
    showDialog('任务包已发起', '进度和成果会持续回传给你。')
    return {change, take: () => done(id)}
  }

  const payment = useAction(
    '支付失败',
    async (id: string, totalAmount: number): Promise<Next> => {
      const change = changes.current
      try {
        await sendOnce(NAME, id, (id) => payHometownCampaign(id, totalAmount))
      } catch (error) {
        // A refusal is one, whatever lists of other servers hold.
        const funded = mayHaveArrived(error) && (await isFunded(id).catch(() => undefined))
        if (funded !== undefined) discardHeld(NAME)
        else showDialog('还不能确认支付结果', '请稍后再按一次。如果钱已经付过，不会重复扣款。')
        if (funded === false) tellFailure('支付失败', error)
        if (!funded) return undefined
      }
      return finish(id, change)
    },
    goOn,
  )

  const {busy, run: proceed} = useAction(
    '操作未完成',
    async (draft: HometownDraft): Promise<Next> => {
      const change = changes.current
      const isPaid = uncertain !== undefined && (await isFunded(uncertain))
      discardHeld(NAME)
      if (isPaid) return finish(uncertain, change)
      if (preview) return {change, take: () => askToPay(preview)}
      await prepare(draft)
      return undefined
    },
    goOn,
  )

  return {isPreviewed: preview !== undefined, busy: busy || payment.busy, dropPreview, proceed}
}
