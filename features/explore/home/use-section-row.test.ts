/*
 * Drives the section row by offsets alone, with a threshold of 100, and reads whether it is open.
 */
import {act, renderHook} from '@testing-library/react-native'
import {useSectionRow} from './use-section-row'

test('the row of sections comes with the return to the top, and stays over a short list', () => {
  const {result, rerender} = renderHook(
    ({list, isShort}: {list: string; isShort: boolean}) => useSectionRow(list, isShort, 100),
    {
      initialProps: {list: 'tasks', isShort: false},
    },
  )
  const scroll = (...offsets: number[]) =>
    act(() => offsets.forEach((offset) => result.current.onScroll(offset)))

  // 100 does not exceed the threshold, so nothing was collapsed and the return to 0 opens nothing.
  scroll(100, 0)
  expect(result.current.open).toBe(false)
  // 101 collapses the row, but 3 is still beyond the tolerance of 2 at the top.
  scroll(101, 3)
  expect(result.current.open).toBe(false)
  scroll(2)
  expect(result.current.open).toBe(true)
  scroll(101)
  expect(result.current.open).toBe(false)

  rerender({list: 'contracts', isShort: false})
  expect(result.current.open).toBe(true)
  scroll(101)

  // A list that turns short opens the row without a scroll.
  rerender({list: 'contracts', isShort: true})
  expect(result.current.open).toBe(true)
  scroll(500)
  expect(result.current.open).toBe(true)
})
