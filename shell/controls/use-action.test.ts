/*
 * Runs the hook with work that ends only when the test says so, changes the page in between, and
 * checks whether `done` was called and with what. `written` tells which drawing's `done` ran,
 * `sent` what the run began with.
 */
import {act, renderHook} from '@testing-library/react-native'
import {useAction} from './use-action'

/**
 * Jest lets a hoisted mock factory use outside variables like this one only if their names start
 * with `mock`.
 */
let mockIsFocused = true
jest.mock('expo-router', () => ({useNavigation: () => ({isFocused: () => mockIsFocused})}))

type Meanwhile = {goesOn?: boolean; closes?: boolean; types?: boolean}
test.each<[string, Meanwhile, string[]]>([
  ['stays and waits', {}, ['sent 1, written 1']],
  ['writes on', {types: true}, ['sent 1, written 2']],
  ['opens another page over it', {goesOn: true}, []],
  ['closes the page', {closes: true}, []],
])('whoever %s is led on only from where they are', async (_, meanwhile, led) => {
  mockIsFocused = true
  const told: string[] = []
  let answer = () => {}
  const work = () => new Promise<void>((resolve) => (answer = resolve))
  const {result, rerender, unmount} = renderHook(
    ({written}: {written: number}) =>
      useAction(
        '保存失败',
        (_sent: number) => work(),
        (_, sent) => told.push(`sent ${sent}, written ${written}`),
      ),
    {initialProps: {written: 1}},
  )
  // `void` keeps `act` from waiting for the run, which can't end before `answer` is called.
  await act(async () => void result.current.run(1))
  if (meanwhile.types) rerender({written: 2})
  if (meanwhile.goesOn) mockIsFocused = false
  if (meanwhile.closes) unmount()
  await act(async () => answer())
  expect(told).toEqual(led)
})
