/*
 * Turns status codes into the Chinese labels that users read. statusTextSchema runs the lookup
 * during parsing, so a parsed value is already a label.
 */
import {z} from 'zod'

const labels: Record<string, string> = {
  active: '正常',
  pending_intake: '待处理语音',
  pending_payment: '待支付',
  pending_review: '待审核',
  waiting: '待接单',
  accepted: '已接单',
  checked_in: '已打卡',
  picked: '进行中',
  delivered: '待发布方确认',
  draft: '草稿',
  review_rejected: '审核驳回',
  working: '开工中',
  submitted: '待验收',
  accepted_result: '验收通过',
  final_pending: '尾款等待',
  completed: '已完成',
  settled: '已结算',
  final_settled: '已结清',
  canceled: '已取消',
  exception: '异常中',
  dispute: '异议中',
  final_dispute: '尾款异议中',
  platform_review: '平台处理中',
  platform_resolved: '平台已处理',
}

/** A status code as users read it. Texts that are Chinese already stay as they are. */
export function businessStatusLabel(status: string): string {
  const code = status.trim()
  // Checks own keys alone, since a code such as "toString" would otherwise find an inherited
  // function.
  if (Object.hasOwn(labels, code)) return labels[code] as string
  return /\p{Script=Han}/u.test(code) ? code : '状态待确认'
}

/**
 * Parsing a label again leaves it alone, as every label contains Han characters.
 */
export const statusTextSchema = z.string().transform(businessStatusLabel)
