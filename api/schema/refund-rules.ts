/*
 * Checks a refund before it is sent: the amount, the form and each file of evidence. The error
 * functions return the message to show, or undefined when all is well. Amounts are compared as
 * whole hundredths from `hundredthsOf`, so no rounding of decimals gets in between.
 */
import {hundredthsOf} from './settlement'

export const refundReasonIds = [
  'not_provided',
  'incomplete',
  'quality',
  'agreed',
  'personal',
  'other',
] as const
export type RefundReason = (typeof refundReasonIds)[number]

export const refundReasonLabels: Record<RefundReason, string> = {
  not_provided: '未提供服务',
  incomplete: '未按约完成',
  quality: '服务质量问题',
  agreed: '双方协商一致',
  personal: '个人原因',
  other: '其他',
}

export const MAX_REFUND_IMAGES = 6
export const MAX_REFUND_VIDEOS = 1
const MEGABYTE = 1024 * 1024
const MAX_BYTES = {image: 10 * MEGABYTE, video: 50 * MEGABYTE}
/**
 * The larger of the two limits, so a file above it is too big whichever kind it is.
 */
export const MAX_REFUND_FILE_BYTES = MAX_BYTES.video
export const REFUND_VIDEO_TOO_LARGE = '视频不能超过50MB'
const MAX_VIDEO_MS = 60000

/** An amount as typed, in whole hundredths. Nothing when it is no amount; zero is one. */
export function refundAmountCents(text: string): number | undefined {
  const amount = text.trim()
  // `hundredthsOf` gives nothing for zero, so '0.00' becomes 0 here, while text that fails the
  // pattern stays undefined. Ten digits keep the result far inside the exact integers.
  return /^\d{1,10}(\.\d{1,2})?$/.test(amount) ? (hundredthsOf(amount) ?? 0) : undefined
}

export function refundAmountError(amount: string, refundable: string): string | undefined {
  const asked = refundAmountCents(amount)
  // Catches both undefined and 0.
  if (!asked) return '请输入大于0的金额，最多两位小数'
  const most = refundAmountCents(refundable)
  // A refundable amount that can't be read refuses every request instead of letting it through.
  if (most === undefined || asked > most) return `不能超过剩余可退金额 ¥${refundable}`
}

type RefundForm = {
  /** Evidence is being picked or isn't uploaded yet. */
  pending: boolean
  note: string
  /** A new request, which needs a reason. */
  request: boolean
  reasonType: string
}

/**
 * Reports one problem at a time, in this order: running uploads, note, reason.
 */
export function refundFormError({pending, note, request, reasonType}: RefundForm): string | undefined {
  if (pending) return '请等待凭证上传完成，失败的文件请重试或删除'
  // Spaces around the note don't count towards its 10 to 500 characters.
  const {length} = note.trim()
  if (length < 10 || length > 500) return '请填写10～500字的具体说明'
  if (request && !refundReasonIds.some((id) => id === reasonType)) return '请选择退款原因'
}

export function refundFileSizeError(mediaType: 'image' | 'video', size: number): string | undefined {
  // Unknown sizes stop here; NaN would slip past the comparison below.
  if (!Number.isFinite(size) || size <= 0) return '无法读取文件大小，请重新选择'
  if (size > MAX_BYTES[mediaType])
    return mediaType === 'image' ? '单张图片不能超过10MB' : REFUND_VIDEO_TOO_LARGE
}

export function refundMediaError(
  mediaType: 'image' | 'video',
  size: number,
  durationMs?: number | null,
): string | undefined {
  const length = durationMs ?? NaN
  // Written as a negation so that a missing duration, NaN by now, fails the comparison and counts
  // as too long.
  const isTooLong = mediaType === 'video' && !(length > 0 && length <= MAX_VIDEO_MS)
  // The size message comes first when both are wrong. Images are never judged by duration.
  return refundFileSizeError(mediaType, size) ?? (isTooLong ? '视频须在60秒以内' : undefined)
}
