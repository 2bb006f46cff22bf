/**
 * Defines the walkthrough's steps, the way from one to the next, and the sample task they show.
 * The array's order is the order of the walk, and FlowStep is derived from its keys.
 */
export const flowSteps = [
  {key: 'publish', label: '发布'},
  {key: 'success', label: '已发布'},
  {key: 'explore', label: '探索'},
  {key: 'detail', label: '详情'},
  {key: 'accepted', label: '已接单'},
  {key: 'owner', label: '收到接单'},
] as const
export type FlowStep = (typeof flowSteps)[number]['key']

export const positionOf = (step: FlowStep) => flowSteps.findIndex(({key}) => key === step)

/** What the main button says at a step, and where it leads. */
export function nextStep(step: FlowStep): {next: FlowStep; label: string; icon: string} {
  // One past the last step there is no entry, so 'owner' gives undefined and the walk returns to
  // 'publish'.
  const next = flowSteps[positionOf(step) + 1]?.key
  if (!next) return {next: 'publish', label: '重新查看流程', icon: 'arrow.counterclockwise'}
  // The label depends on the step ahead: at 'explore' the next one is 'detail', so the button says
  // 查看任务详情.
  const label = next === 'detail' ? '查看任务详情' : next === 'accepted' ? '确认接单' : '继续'
  return {next, label, icon: 'arrow.right'}
}

/** The small task whose life the steps show. */
export const sampleTask = {
  request: '送一箱苹果到河边李奶奶家',
  pickup: '河湾小区',
  destination: '李奶奶家',
  deadline: '今天 16:30 前',
  reward: '¥30',
  distance: '2 km',
  county: '昔阳',
  publisher: '王秀梅 · 已实名',
  taker: '赵大勇',
  takerLine: '赵大勇 · 4.9 分 · 已实名',
  description:
    '苹果大约 12 斤，在河湾小区门口取，送到河边的李奶奶家就行。路不远，走着也能到。苹果怕碰，请轻拿轻放。',
}
