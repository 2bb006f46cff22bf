import {followHost, leadViewers} from './film-course'

const STEP = 0.25

/** A phone's player: it begins once it has three seconds of film, and fetches anew what it has not at hand. */
class Player {
  playing = false
  status: 'loading' | 'readyToPlay' = 'loading'
  duration = 600
  private wants = false
  private at = 0
  private buffered = 0

  /** `line` is how many seconds of film a second brings. */
  constructor(private readonly line: number) {}

  get currentTime() {
    return this.at
  }
  set currentTime(to: number) {
    // The way to the server and back takes half a second.
    if (to < this.at || to > this.at + this.buffered) this.buffered = -0.5 * this.line
    else this.buffered -= to - this.at
    this.at = to
  }
  play = () => void (this.wants = true)
  pause = () => void (this.wants = false)

  pass() {
    this.buffered = Math.min(12, this.buffered + this.line * STEP)
    if (this.buffered <= 0) this.status = 'loading'
    if (this.buffered >= 3) this.status = 'readyToPlay'
    this.playing = this.wants && this.status === 'readyToPlay'
    if (!this.playing) return
    this.at += STEP
    this.buffered -= STEP
  }
}

/** Lets time pass, and tells of each moment in which the picture moves how far it is from the host's. */
function watch(line: number, seconds: number, hostAt: (second: number) => number, call?: [number, number]) {
  const player = new Player(line)
  const follow = followHost(player)
  const apart: number[] = []
  for (let second = 0; second < seconds; second += STEP) {
    jest.advanceTimersByTime(STEP * 1000)
    player.pass()
    const isCalling = call && second >= call[0] && second < call[1]
    if (isCalling) player.pause()
    else follow({playing: true, position: hostAt(second)}, player.currentTime)
    if (player.playing) apart.push(Math.abs(hostAt(second) - player.currentTime))
  }
  return {player, apart, plays: (apart.length * STEP) / seconds}
}

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test.each([
  ['a good line', 8, 1, 0.97],
  ['a line that just carries the film', 1.05, 5, 0.85],
  ['a line that is too thin for it', 0.64, 5, 0.45],
])('who comes in the middle over %s sees what the host shows', (_name, line, most, least) => {
  const {apart, plays} = watch(line, 120, (second) => 100 + second)
  expect(Math.max(...apart)).toBeLessThanOrEqual(most)
  expect(plays).toBeGreaterThanOrEqual(least)
})

test('follows a jump of the host, and comes back after a call', () => {
  const jumping = (second: number) => (second < 20 ? 100 : 300) + second
  expect(Math.abs(watch(3, 25, jumping).player.currentTime - jumping(25))).toBeLessThan(2)
  const {player} = watch(3, 40, (second) => 100 + second, [10, 30])
  expect(player.playing).toBe(true)
  expect(Math.abs(player.currentTime - 140)).toBeLessThan(2)
})

test('stands still with the host, and does not begin again at the end', () => {
  const {player} = watch(3, 20, (second) => 100 + second)
  const follow = followHost(player)
  follow({playing: false, position: 118}, player.currentTime)
  player.pass()
  expect([player.playing, player.currentTime]).toEqual([false, 118])
  follow({playing: true, position: 600}, player.currentTime)
  player.pass()
  expect(player.playing).toBe(false)
})

test('tells the others where the host’s film really is', () => {
  const player = new Player(3)
  const lead = leadViewers(player)
  const told: unknown[] = []
  /** For so many seconds, with or without a call. */
  function go(seconds: number, isWanted: boolean, isAllowed = true) {
    for (let second = 0; second < seconds; second += STEP) {
      jest.advanceTimersByTime(STEP * 1000)
      player.pass()
      if (!isAllowed) player.pause()
      told.push(lead(isWanted, isAllowed, player.currentTime))
    }
    return told.at(-1)
  }
  // The others need not stop for a short wait.
  expect(go(1, true)).toBeUndefined()
  expect(go(4, true)).toMatchObject({playing: true})
  const {currentTime} = player
  expect(go(5, true, false)).toMatchObject({playing: false, position: expect.closeTo(currentTime, 0)})
  expect(go(5, true)).toMatchObject({playing: true, position: expect.closeTo(currentTime + 5, 0)})
  expect(go(1, false)).toMatchObject({playing: false})
  player.currentTime = 599.8
  player.pause()
  expect(go(1, true)).toBe('over')
})
