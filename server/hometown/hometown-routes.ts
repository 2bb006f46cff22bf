/*
 * Turns requests about sponsored task packages into calls of the hometown rules and shapes what
 * comes back for screens. On setup it also ties those rules to payment, so that a paid campaign
 * starts, and to the schedule, so that claims run out and proofs get approved without a request.
 * Campaign costs are divided from hundredths to yuan here, and progress is worked out for the user
 * who asks.
 */
import {z} from 'zod'
import {
  campaignCost,
  type HometownTask,
  type hometownCampaignSchema,
  hometownDraftSchema,
  hometownTaskStatusLabels,
} from '@/api/schema/hometown'
import {yuanText} from '@/api/schema/settlement'
import {shanghaiTime} from '@/api/schema/values/times'
import type {Account} from '@/server/accounts/accounts'
import {inFairShares} from '@/server/fair-shares'
import type {Server} from '@/server/server'
import {type StoredCampaign, type StoredHometownTask} from './hometown-rules'

/**
 * The pattern asks for one character that is not white space, so an answer of blanks and line
 * breaks fails.
 */
const proofSchema = z.object({
  answer: z.string().max(5000, '说明太长了，请缩短后再提交。').regex(/\S/, '请写一下完成的过程。'),
})

export function hometownRoutes(server: Server) {
  const {on, payments, schedule, accounts} = server
  const rules = server.rules.hometown
  // The amount is asked for by user and id, so amountDue also refuses strangers, unknown ids and
  // campaigns already paid.
  payments.accept('hometown_campaign', {
    amountDue: (user, id) => yuanText(rules.amountDue(user, id)),
    paid: (_, id) => rules.start(id),
  })
  schedule.handle('hometown-claim', rules.release)
  schedule.handle('hometown-proof', rules.approve)

  /** The statuses of campaigns and of one's own tasks are words: screens print them as they come. */
  function campaignsFor(user: Account) {
    // Worked out once, outside the returned function: a list of campaigns then shares one pass
    // over all tasks.
    const progressOf = rules.progressFor(user)
    return (campaign: StoredCampaign): z.input<typeof hometownCampaignSchema> => {
      const {taskCount, reward} = campaign
      const {available, completed} = progressOf(campaign)
      const {rewards, serviceFee, total} = campaignCost(taskCount, reward)
      // Depends on settled tasks, not on free ones: with 10 tasks, 0 available and 9 completed, it
      // is still running.
      const running = completed < taskCount ? '进行中' : '已完成'
      return {
        id: campaign.id,
        title: campaign.title,
        targetSummary: campaign.places.join('、'),
        taskCount,
        rewardPerTask: reward,
        rewardMin: reward,
        rewardMax: reward,
        rewardBudget: rewards / 100,
        serviceFee: serviceFee / 100,
        totalAmount: total / 100,
        available,
        completed,
        status: campaign.startsAt ? running : '待支付',
        template: 'promotion',
        theme: campaign.theme,
        startsAt: campaign.startsAt,
        sponsorName: campaign.anonymous ? undefined : accounts.faceOf(campaign.sponsorId).name,
      }
    }
  }

  // claimedUntil stays on a task once its proof is in, so the status decides whether a deadline is
  // shown.
  const ownTask = (task: StoredHometownTask): HometownTask => {
    const campaign = rules.campaignOf(task.campaignId)
    return {
      id: task.id,
      campaignId: campaign.id,
      title: task.title,
      instruction: task.instruction,
      rewardAmount: campaign.reward,
      targetSummary: campaign.places.join('、'),
      status: hometownTaskStatusLabels[task.status],
      expiresAt: task.status === 'reserved' ? shanghaiTime(task.claimedUntil) : undefined,
    }
  }

  on.get('/hometown/campaigns', ({user}) =>
    inFairShares(rules.paidCampaigns(), ({sponsorId}) => sponsorId, user).map(campaignsFor(user)),
  )
  on.get('/me/hometown/campaigns', ({user}) =>
    rules
      .paidCampaigns()
      .filter(({sponsorId}) => sponsorId === user.id)
      .map(campaignsFor(user)),
  )
  on.get('/me/hometown/tasks', ({user}) => rules.claimedBy(user).map(ownTask))

  // Tasks keep their raw status here, unlike in ownTask, which puts the label in its place.
  on.get('/hometown/campaigns/:id', ({user, params}) => {
    const campaign = rules.visible(user, params.id)
    return {
      ...campaignsFor(user)(campaign),
      tasks: rules.tasksOf(campaign.id).map(({id, taskNo, title, instruction, status}) => ({
        id,
        campaignId: campaign.id,
        taskNo,
        title,
        instruction,
        rewardAmount: campaign.reward,
        status,
      })),
    }
  })

  // A preview is already stored as a draft, so its id can be paid later; each call makes a new
  // one.
  on.post('/hometown/campaigns/preview', ({user, body}) =>
    campaignsFor(user)(rules.draft(user, hometownDraftSchema.parse(body))),
  )
  on.post('/hometown/campaigns/:id/claim', ({user, params}) => ownTask(rules.claim(user, params.id)))
  on.post('/hometown/tasks/:id/submit', ({user, params, body}) =>
    ownTask(rules.submit(user, params.id, proofSchema.parse(body).answer)),
  )
}
