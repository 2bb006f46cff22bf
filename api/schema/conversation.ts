/*
 * Describes a chat together with its messages and details of the work that it is about. Optional
 * texts, flags and counts share three schemas built on nullAsAbsent, while id, title, person and
 * kind are required. Missing or null messages become an empty list, so code that reads a
 * Conversation needs no check for them.
 */
import {z} from 'zod'
import {nullAsAbsent} from '@/api/schema/values/null-as-absent'
import {chatMessageSchema} from './message'

const optionalText = nullAsAbsent(z.string())
const optionalFlag = nullAsAbsent(z.boolean())
/**
 * Whole numbers from 0; a negative or fractional one fails.
 */
const optionalCount = nullAsAbsent(z.int().min(0))

export const conversationSchema = z.object({
  id: z.string().min(1),
  title: z.string(),
  /** The other party's name. */
  person: z.string(),
  personId: optionalText,
  avatarUrl: optionalText,
  selfAvatarUrl: optionalText,
  kind: z.enum(['task', 'contract', 'direct', 'group', 'booking']),
  /** Names. */
  members: nullAsAbsent(z.array(z.string())),
  status: optionalText,
  amount: optionalText,
  location: optionalText,
  workType: optionalText,
  workDescription: optionalText,
  acceptanceRule: optionalText,
  disputeRule: optionalText,
  scheduleText: optionalText,
  scaleText: optionalText,
  /** The signed-in user's side of the work. */
  role: nullAsAbsent(z.enum(['我接的', '我发布的', '服务方', '预约方'])),
  steps: nullAsAbsent(z.array(z.string())),
  currentStep: optionalCount,
  completed: optionalFlag,
  archived: optionalFlag,
  hidden: optionalFlag,
  pinned: optionalFlag,
  unread: optionalCount,
  messages: z
    .array(chatMessageSchema)
    .nullish()
    .transform((messages) => messages ?? []),
})
export type Conversation = z.infer<typeof conversationSchema>

/** Leads from a conversation's id to the job or booking that it is about. */
export const BOOKING_CONVERSATION = 'booking-'
/**
 * Compare the whole prefix, as "work-" alone does not tell a task from a contract.
 */
export const TASK_CONVERSATION = 'work-task-'
export const CONTRACT_CONVERSATION = 'work-contract-'
