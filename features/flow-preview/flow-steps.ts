/**
 * Fixes the order of the steps, from which the step type, the positions and the next step are all
 * derived, so moving an entry here reorders the whole flow.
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
  const next = flowSteps[positionOf(step) + 1]?.key
  // After 'owner' the index runs past the end and finds nothing, so the flow starts over.
  if (!next) return {next: 'publish', label: '重新查看流程', icon: 'arrow.counterclockwise'}
  const label = next === 'detail' ? '查看任务详情' : next === 'accepted' ? '确认接单' : '继续'
  return {next, label, icon: 'arrow.right'}
}
