/*
 * Builds the server's shared object in two steps: the foundation is laid from the settings, then
 * each rule set is created from that same foundation. The result holds the foundation's own
 * members at the top level and the rule sets under `rules`.
 */
import {createActivityRules} from '@/server/activities/activity-rules'
import {createBookingRules} from '@/server/bookings/booking-rules'
import {createConversationRules} from '@/server/conversations/conversation-rules'
import {createHometownRules} from '@/server/hometown/hometown-rules'
import {createContractRules} from '@/server/jobs/contract-rules'
import {createTaskRules} from '@/server/jobs/task-rules'
import {createLiveRules} from '@/server/live/live-rules'
import {createRefundRules} from '@/server/refunds/refund-rules'
import {type Settings, layFoundation} from './foundation'

/**
 * Derived from the return value, so a rule set added below appears in the type by itself.
 */
export type Server = ReturnType<typeof createServer>

/** What every family of the server stands on, with the rules that several of them follow. */
export function createServer(settings: Settings) {
  // Laid once per call and handed to all rule sets, so they work on the same object.
  const foundation = layFoundation(settings)
  return {
    ...foundation,
    rules: {
      activities: createActivityRules(foundation),
      bookings: createBookingRules(foundation),
      contracts: createContractRules(foundation),
      conversations: createConversationRules(foundation),
      hometown: createHometownRules(foundation),
      live: createLiveRules(foundation),
      refunds: createRefundRules(foundation),
      tasks: createTaskRules(foundation),
    },
  }
}
