/*
 * Checks how a town and its villages replace each other in a list of chosen codes, and that the
 * town's label follows from the same list.
 */
import {townLabel, withPlace, withSeat} from './target-regions'

const villages = ['东沟', '西沟', '大寨'].map((name) => ({code: name, name}))
const town = {code: '镇', name: '大寨镇', villages}
const others = (count: number) => Array.from({length: count}, (_, index) => `别处${index}`)

// Each row gives the codes before, the village pressed (undefined for the whole town), the codes
// after and the label. At the limit, 17 others and 3 villages make 20; the town replaces the
// three, which leaves 18.
test.each([
  ['adds a village at the end', ['外'], '东沟', ['外', '东沟'], '大寨镇 · 已选'],
  ['takes a village back', ['东沟', '外'], '东沟', ['外'], '大寨镇'],
  [
    'puts the town in place of its villages',
    ['东沟', '外', '大寨'],
    undefined,
    ['外', '镇'],
    '大寨镇 · 全部',
  ],
  ['takes the town back', ['镇', '外'], undefined, ['外'], '大寨镇'],
  ['narrows the town to one village', ['镇', '外'], '西沟', ['外', '西沟'], '大寨镇 · 已选'],
  [
    'makes room at the limit',
    [...others(17), '东沟', '西沟', '大寨'],
    undefined,
    [...others(17), '镇'],
    '大寨镇 · 全部',
  ],
])('%s', (_, chosen, village, expected, label) => {
  const next = withPlace(chosen, town, village)
  expect(next).toEqual(expected)
  expect(townLabel(next ?? [], town)).toBe(label)
})

test('never holds more than the server takes', () => {
  expect(withPlace(others(20), town, '东沟')).toBeUndefined()
  expect(withSeat(others(20), '城')).toEqual(others(20))
  expect(withSeat([...others(19), '城'], '城')).toEqual(others(19))
})
