/*
 * Checks that steps stay between 1 and 999999, and that half-typed numbers pass while signs,
 * spaces and exponents don't.
 */
import {isQuantityText, stepped} from './quantity-text'

// 1.5 less 1 is 0.5, which is raised to 1; 999999.5 plus 1 is 1000000.5, which is lowered to
// 999999.
test.each([
  ['2.5', -1, '1.5'],
  ['1.5', -1, '1'],
  ['', 1, '1'],
  ['.', 1, '1'],
  ['0.07', 1, '1.07'],
  ['999999.5', 1, '999999'],
] as const)('from "%s" by %d comes %s', (text, step, next) => expect(stepped(text, step)).toBe(next))

test('a number can be typed character by character, and nothing else', () => {
  expect(['', '1', '12.', '.5', '123456.78'].filter(isQuantityText)).toHaveLength(5)
  expect(['1234567', '1.234', '-1', '1 ', '1e3', '1.2.3'].filter(isQuantityText)).toEqual([])
})
