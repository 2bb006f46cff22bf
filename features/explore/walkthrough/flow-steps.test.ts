import {flowSteps, nextStep} from './flow-steps'

test('the main button leads through all steps and back to the first', () => {
  expect(flowSteps.map(({key}) => `${nextStep(key).label} → ${nextStep(key).next}`)).toEqual([
    '继续 → success',
    '继续 → explore',
    '查看任务详情 → detail',
    '确认接单 → accepted',
    '继续 → owner',
    '重新查看流程 → publish',
  ])
})
