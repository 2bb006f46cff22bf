import {hashKey} from '@tanstack/react-query'
import {fetchLiveTaskSummary, payLiveTaskSponsorship, sponsorLiveTasks} from '@/api/live-tasks'
import {changed} from '@/api/queries/changed'
import type {LiveTaskPackage, LiveTaskSponsorship, TargetScope} from '@/api/schema/live-task'
import {isHeld, sendOnce, useHeld} from '@/api/send-once'
import {successBuzz} from '@/platform/screen/haptics'
import {useAction} from '@/shell/controls/use-action'
import {showDialog} from '@/shell/windows/dialog'

type SponsorshipChoice = {
  /** None while nothing is selected. */
  offer?: LiveTaskPackage
  anonymous: boolean
  targetScope: TargetScope
  regionCodes: string[]
}
type Purchase = {choice: SponsorshipChoice; sponsorship: LiveTaskSponsorship}

type SponsorshipOptions = {
  sessionId: string
  /** The title over what went wrong. */
  failure: string
  /** Tells of it, wherever the person is by then. */
  onBought: (sponsorship: LiveTaskSponsorship) => void
  /** Leads on who is still there. */
  done?: (sponsorship: LiveTaskSponsorship) => void
}

/** Buys a package of tasks for a room. One whose payment got no answer is not paid a second time. */
export function useSponsorship({sessionId, failure, onBought, done}: SponsorshipOptions) {
  const name = `sponsorship ${sessionId}`
  const unclear = useHeld<Purchase>(name)

  /** The room names everybody who has paid. */
  async function findPaid({sponsorship}: Purchase) {
    const {sponsors} = await fetchLiveTaskSummary(sessionId)
    return sponsors.some(({id}) => id === sponsorship.id) ? sponsorship : undefined
  }

  async function pay({sponsorship}: Purchase) {
    await payLiveTaskSponsorship(sponsorship.id, sponsorship.amount)
    return sponsorship
  }

  async function order(choice: SponsorshipChoice): Promise<Purchase> {
    if (unclear && hashKey([unclear.choice]) === hashKey([choice])) return unclear
    const {offer, anonymous, targetScope, regionCodes} = choice
    if (!offer) throw new Error('请先选择任务套餐')
    return {
      choice,
      sponsorship: await sponsorLiveTasks(sessionId, offer, anonymous, targetScope, regionCodes),
    }
  }

  return useAction(
    failure,
    async (choice: SponsorshipChoice) => {
      const purchase = await order(choice)
      let sponsorship: LiveTaskSponsorship
      try {
        sponsorship = await sendOnce(name, purchase, pay, findPaid)
      } catch (error) {
        if (!isHeld(name)) throw error
        showDialog('还不能确认支付结果', '请稍后再按一次。如果钱已经付过，不会重复扣款。')
        return undefined
      }
      void changed('liveTask')
      successBuzz()
      onBought(sponsorship)
      return sponsorship
    },
    (sponsorship) => sponsorship && done?.(sponsorship),
  )
}
