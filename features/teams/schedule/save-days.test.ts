/*
 * Checks the limit, the stop after a failure and a second try with the missing days.
 */
import {saveDays} from './save-days'

test('four days travel at a time, and after a failure those that did not arrive are named', async () => {
  const days = Array.from({length: 12}, (_, index) => String(index))
  let travelling = 0
  let most = 0
  const {missing, error} = await saveDays(days, async (day) => {
    most = Math.max(most, ++travelling)
    await new Promise((resolve) => setTimeout(resolve, 5))
    travelling--
    if (day === '5') throw new Error('网络连接失败')
  })
  expect(most).toBe(4)
  // Day 8 had already begun when 5 failed, so it still arrives; 9 to 11 never start.
  expect(missing).toEqual(['5', '9', '10', '11'])
  expect(error).toEqual(new Error('网络连接失败'))
  expect((await saveDays(missing, async () => {})).missing).toEqual([])
})
