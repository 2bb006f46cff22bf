/*
 * Shapes of a refund on both ways: the case that is read, with its record, evidence, eligibility
 * and history, and the three bodies for requesting, adding to and acting on one. Amounts are text
 * here, and these schemas don't check their form or limit; `refund-rules` has functions for that.
 * `refundCaseSchema` is put together from the record, asset and event schemas above it.
 */
import {z} from 'zod'
import {refundReasonIds} from './refund-rules'

/**
 * `status` is a closed list, so one value outside it fails the record and any case that contains
 * it.
 */
export const refundRecordSchema = z.object({
  id: z.string(),
  bookingId: z.string(),
  amount: z.string(),
  reason: z.string(),
  status: z.enum(['pending', 'approved', 'rejected', 'platform_review', 'refunded', 'denied']),
  /** Grows with every step. An action names the one that its user saw. */
  version: z.number(),
  createdAt: z.string(),
  reasonType: z.string().optional(),
  noEvidenceNote: z.string().optional(),
  responseDeadline: z.string().nullish(),
})
export type RefundRecord = z.infer<typeof refundRecordSchema>

export const refundAssetSchema = z.object({
  id: z.string(),
  mediaType: z.enum(['image', 'video']),
  size: z.number(),
  duration: z.number().nullish(),
  uploaderId: z.string(),
})
export type RefundAsset = z.infer<typeof refundAssetSchema>

/**
 * Role, action and status are open text, so an event with an unfamiliar step still parses.
 */
export const refundEventSchema = z.object({
  actorRole: z.string(),
  action: z.string(),
  note: z.string(),
  status: z.string(),
  createdAt: z.string(),
})
export type RefundEvent = z.infer<typeof refundEventSchema>

/**
 * `refund` has to be present but may be null. The two evidence lists become empty when they are
 * missing, so readers can loop over them directly; `history` and `events` have no such default.
 */
export const refundCaseSchema = z.object({
  refund: refundRecordSchema.nullable(),
  evidence: z.array(refundAssetSchema).default([]),
  chatEvidence: z
    .array(
      z.object({
        id: z.string(),
        senderId: z.string().nullish(),
        text: z.string(),
        createdAt: z.string(),
      }),
    )
    .default([]),
  eligibility: z
    .object({
      canRequest: z.boolean(),
      /** The request can only go to the platform's after-sales. */
      contactPlatform: z.boolean(),
      reason: z.string(),
      deadline: z.string().nullish(),
    })
    .nullish(),
  refundedAmount: z.string(),
  refundableAmount: z.string(),
  history: z.array(refundRecordSchema),
  events: z.array(refundEventSchema),
})
export type RefundCase = z.infer<typeof refundCaseSchema>
/**
 * Takes off null and undefined, for code that has already checked that there is an eligibility.
 */
export type RefundEligibility = NonNullable<RefundCase['eligibility']>

/**
 * The reason must be one of `refundReasonIds`; anything else fails with the message given here.
 * `noEvidenceNote` has to be sent even when it is empty.
 */
export const refundRequestSchema = z.object({
  amount: z.string(),
  reason: z.string(),
  requestKey: z.string(),
  reasonType: z.enum(refundReasonIds, '请选择退款原因'),
  noEvidenceNote: z.string(),
  assetIds: z.array(z.string()),
  messageIds: z.array(z.string()),
  platformHelp: z.boolean(),
})
export type RefundRequest = z.infer<typeof refundRequestSchema>

/**
 * Names the refund and a version of it, as an action does, and can bring chat messages as well as
 * files.
 */
export const refundSupplementSchema = z.object({
  refundId: z.string(),
  note: z.string(),
  version: z.number(),
  assetIds: z.array(z.string()),
  messageIds: z.array(z.string()),
})
export type RefundSupplement = z.infer<typeof refundSupplementSchema>

/**
 * The note is trimmed before its length is checked, and an empty one passes.
 */
export const refundActionSchema = z.object({
  action: z.enum(['approve', 'reject', 'received', 'escalate']),
  note: z.string().trim().max(500, '说明最多 500 个字。'),
  version: z.number(),
  refundId: z.string(),
  assetIds: z.array(z.string()),
})
export type RefundActionRequest = z.infer<typeof refundActionSchema>
/**
 * Taken from the schema, so an action added there reaches this type by itself.
 */
export type RefundAction = RefundActionRequest['action']
