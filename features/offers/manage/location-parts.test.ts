/*
 * Tables location texts with the village, detail and surroundings they split into, and checks that
 * a detail changed only by blanks keeps the text, while a new one rebuilds it.
 */
import {locationParts, withDetail} from './location-parts'

test.each([
  ['丙县·戊村·3号', '戊村', '3号', '3号, 丙县', '丙县·戊村·桥头'],
  ['丙县·丁镇·戊村, 3号', '戊村', '3号', '丁镇, 3号, 丙县', '丙县·丁镇·戊村·桥头'],
  ['丁镇·戊村', '戊村', '', '', '丁镇·戊村·桥头'],
  ['戊村', '戊村', '', '', '戊村·桥头'],
  ['丙县·丁镇', '丁镇', '', '丙县', '丙县·丁镇·桥头'],
  [' ', '', '', '', '桥头'],
])('%p is %p with the detail %p', (location, village, detail, surroundings, moved) => {
  expect(locationParts(location)).toMatchObject({village, detail, surroundings})
  expect(withDetail(location, ` ${detail} `)).toBe(location)
  expect(withDetail(location, '桥头')).toBe(moved)
})
