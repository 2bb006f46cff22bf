/*
 * Checks the crop field as text is typed, completed at the cursor and tidied for saving.
 */
import {completeCrop, cropCompletion, cropSuggestions, cropValueForSave} from './land-crops'

test.each([
  ['YM ', '玉米 甜玉米 糯玉米 燕麦'],
  ['麦', '小麦 大麦 燕麦 荞麦'],
  ['红豆', '红豆 大豆 绿豆 豌豆'],
  ['土豆', '马铃薯'],
  ['hs', '红薯 花生 番茄'],
  ['桃', '桃 苹果 梨 葡萄'],
  ['菠菜', ''],
  [' ', '玉米 小麦 水稻 大豆 谷子 马铃薯 花生 白菜 番茄 苹果 休耕'],
])('"%s" finds %s', (typed, names) => expect(cropSuggestions(typed).join(' ')).toBe(names))

test('the crop under the cursor is the one that is completed', () => {
  // The cursor defaults to the end, so only 大 is looked up; 水稻 fits by its other name 大米.
  expect(cropCompletion('玉米，大')).toEqual({start: 3, end: 4, options: ['大麦', '水稻', '大豆']})
  expect(completeCrop('玉米，大', '大豆')).toBe('玉米，大豆，')
  // A separator already follows the cursor's crop, so none is added.
  expect(completeCrop('玉米，小麦', '糯玉米', 1)).toBe('糯玉米，小麦')
})

test.each([
  ['玉米、小麦， \u3000、', '玉米、小麦'],
  ['，玉米', '，玉米'],
  ['，、', ''],
])('"%s" is kept as "%s"', (typed, kept) => expect(cropValueForSave(typed)).toBe(kept))
