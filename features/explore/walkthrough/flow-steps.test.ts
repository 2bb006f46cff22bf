/*
 * Follows nextStep from 'publish' until a step repeats, and compares the path with the order of
 * flowSteps.
 */
import {type FlowStep, flowSteps, nextStep} from './flow-steps'

test('the main button leads through every step once, and back to the first', () => {
  const seen: FlowStep[] = []
  let step: FlowStep = 'publish'
  // Stopping at any repeat keeps a wrong loop from running forever.
  while (!seen.includes(step)) {
    seen.push(step)
    step = nextStep(step).next
  }
  expect([...seen, step]).toEqual([...flowSteps.map(({key}) => key), 'publish'])
})
