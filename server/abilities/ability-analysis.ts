/*
 * Judges an offer by fixed rules, from its own fields and its ratings. Four points are made first,
 * on price, text, place and ratings; the level and the summary then follow from how many of them
 * aren't good.
 */
import type {AbilityAnalysis, AbilityService} from '@/api/schema/ability'
import {formatCardAmount} from '@/api/schema/publication'
import {summarizeReviews} from './ability-reviews'
import type {StoredAbility} from './ability-rules'

type Point = AbilityAnalysis['points'][number]

const levels = {low: '可以放心预约', medium: '先问清楚再预约', high: '建议谨慎预约'}
const SHORT_TEXT = 20

export function analyzeAbility(
  {amount, content, location, publication}: StoredAbility,
  services: AbilityService[],
  {hasReviews, score, summary}: ReturnType<typeof summarizeReviews>,
): AbilityAnalysis {
  const price = formatCardAmount(amount, publication.amountUnit)
  // Takes any value, so an empty text or a missing one counts as a warning.
  const when = (holds: unknown, good: string, warn: string): Point =>
    holds ? {tone: 'good', text: good} : {tone: 'warn', text: warn}
  // An amount that isn't a number fails the comparison with 0 and warns too. Only an average below
  // 3 makes a point 'bad'.
  const points: Point[] = [
    when(Number(amount) > 0, `价格写明了：${price}。`, '价格没有写明，先谈好再预约。'),
    when(
      content.length >= SHORT_TEXT,
      '服务内容介绍得比较具体。',
      '介绍很短，做什么、做到什么程度要先问清。',
    ),
    when(location, `服务地点是${location}。`, '没有写服务地点，先确认能不能上门。'),
    hasReviews && score < 3
      ? {tone: 'bad', text: `邻居评分偏低。${summary}`}
      : when(hasReviews, summary, '还没有邻居评分，可以先约一次小活试试。'),
  ]
  const open = points.filter(({tone}) => tone !== 'good').length
  // One bad point is enough for 'high', and so are three warnings. One or two warnings give
  // 'medium'.
  const level = points.some(({tone}) => tone === 'bad') || open > 2 ? 'high' : open ? 'medium' : 'low'
  return {
    level,
    levelText: levels[level],
    summary: open ? `有 ${open} 点需要先确认。` : '价格、内容和地点都写清楚了。',
    points,
    questions: [
      '我约的时间您方便吗？',
      '价格里包含材料费和路费吗？',
      services.length > 1 ? '这几项服务一起做能优惠吗？' : '大概需要多长时间做完？',
    ],
    source: 'rules',
  }
}
