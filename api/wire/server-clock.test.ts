/**
 * Feeds made-up answers to a newly loaded clock and checks that its difference from the phone's
 * time comes close enough to the expected one. Each row gives the answers, that difference and the
 * tolerance, in milliseconds.
 */
type Answer = {written: number; asked: number; answered: number}

/** An answer of a server whose clock is `ahead` of the phone's, written half way. */
const answer = (at: number, ahead: number, way = 40): Answer => ({
  written: at + way + ahead,
  asked: at,
  answered: at + 2 * way,
})
/** One a second and a bit, as the polls of a live room come. */
const answers = (count: number, ahead: number, way?: number, from = 0) =>
  Array.from({length: count}, (_, index) => answer(from + index * 1070, ahead, way))

/**
 * Written a day before the others but answered within 5 ms, so its step is far too large to
 * believe unless it comes first.
 */
const cached = {written: -86_400_000, asked: 30_000, answered: 30_005}

test.each<[string, Answer[], number, number]>([
  ['is the phone’s own time until an answer has come', [], 0, 5],
  ['keeps a clock that is right', answers(1, 0), 0, 5],
  ['sets right a clock that is 20 seconds ahead', answers(1, -20_000), -20_000, 1100],
  ['narrows it down to the time on the way', answers(30, -20_000), -20_000, 150],
  ['the same for one that is slow', answers(30, 7_400), 7_400, 150],
  [
    'learns nothing wrong from answers that take long',
    [...answers(30, 7_400), ...answers(9, 7_400, 6000)],
    7_400,
    80,
  ],
  ['does not believe one from a cache', [...answers(30, 0), cached], 0, 150],
  ['forgets one from a cache', [cached, ...answers(30, 0)], 0, 150],
  [
    'follows when the phone’s clock is set',
    [...answers(30, 0), ...answers(30, 60_000, 40, 40_000)],
    60_000,
    80,
  ],
])('%s', (_name, heard, expected, tolerance) => {
  // The clock keeps what it learned in its module, so each row loads a new one.
  jest.resetModules()
  const {learnServerTime, serverNow} = jest.requireActual<typeof import('./server-clock')>('./server-clock')
  // The text drops the milliseconds: 1110 is read back as 1000.
  for (const {written, asked, answered} of heard)
    learnServerTime(new Date(written).toUTCString(), asked, answered)
  expect(Math.abs(serverNow() - Date.now() - expected)).toBeLessThanOrEqual(tolerance)
})
