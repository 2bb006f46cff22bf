/*
 * Reads, posts and deletes the comments of an offer and fetches the summary of its reviews,
 * checking answers by schema except after a deletion.
 */
import {api} from '@/api/wire/client'
import {path} from '@/api/wire/path'
import {
  abilityCommentPageSchema,
  abilityCommentSchema,
  abilityReviewSummarySchema,
  type NewAbilityComment,
} from './schema/ability-comment'

/**
 * The answer is a page object, not a bare array, and offset says where it begins.
 */
export const fetchAbilityComments = async (abilityId: string, offset = 0) =>
  abilityCommentPageSchema.parse(await api.get(path`/abilities/${abilityId}/comments`, {params: {offset}}))

export const postAbilityComment = async (abilityId: string, comment: NewAbilityComment) =>
  abilityCommentSchema.parse(
    await api.post(path`/abilities/${abilityId}/comments`, comment, {countsOnce: true}),
  )

export const deleteAbilityComment = async (abilityId: string, commentId: string) =>
  api.delete<void>(path`/abilities/${abilityId}/comments/${commentId}`)

/**
 * Waits up to 45 seconds, longer than the calls above ask for.
 */
export const fetchAbilityReviewSummary = async (abilityId: string) =>
  abilityReviewSummarySchema.parse(
    await api.get(path`/abilities/${abilityId}/review-summary`, {timeout: 45000}),
  )
