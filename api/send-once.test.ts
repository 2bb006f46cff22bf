/*
 * Runs `sendOnce` against a small server in memory whose failures are scripted, and checks what
 * stays held afterwards and whether a repeated press makes a second thing. All tests share one
 * name and the module's store, so whatever is held is discarded before each.
 */
import {renderHook} from '@testing-library/react-native'
import {AxiosError} from 'axios'
import {ApiError, noConnection} from '@/api/wire/error'
import {discardHeld, sendOnce, useHeld} from './send-once'
import {useAuth} from './session'

jest.mock('@/platform/storage/files', () => jest.requireActual('@/server/test-device/files'))

const NAME = 'booking 7'
/**
 * Mounting the hook runs its recall, so this also sees what was kept on file for the signed-in
 * user.
 */
function held() {
  const {result, unmount} = renderHook(() => useHeld(NAME))
  unmount()
  return result.current
}

/** A server that counts each key once, behind a line on which the next calls go as `fates` say. */
function village(...fates: ('lost answer' | 'no signal' | number)[]) {
  const made = new Map<string, string>()
  const send = async (content: {text: string}, key: string) => {
    // Each call uses up one fate; once none are left, calls succeed.
    const fate = fates.shift()
    if (fate === 'no signal') throw noConnection()
    if (typeof fate === 'number')
      throw new ApiError('不行。', fate >= 500 ? 'server' : 'unknown', fate, new AxiosError())
    // A known key changes nothing and gets the text of its first call.
    if (!made.has(key)) made.set(key, content.text)
    // Thrown after storing, whereas "no signal" is thrown before. The sender gets the same error
    // and cannot tell which it was.
    if (fate === 'lost answer') throw noConnection()
    return made.get(key)
  }
  // Errors become their message, so success and failure can both be compared as text.
  const press = (text: string) => sendOnce(NAME, {text}, send).catch(({message}: Error) => message)
  return {press, send, all: () => [...made.values()]}
}
const OFFLINE = noConnection().message

beforeEach(() => discardHeld(NAME))

test('what may have arrived is held, and made once when it goes out again', async () => {
  const {press, all} = village('lost answer')
  expect(await press('两亩地')).toBe(OFFLINE)
  expect(held()).toEqual({text: '两亩地'})
  expect(await press('两亩地')).toBe('两亩地')
  expect([all(), held()]).toEqual([['两亩地'], undefined])
  // After a clear answer the same words are meant anew.
  await press('两亩地')
  expect(all()).toEqual(['两亩地', '两亩地'])
})

test('changed content is another thing', async () => {
  const {press, all} = village('no signal')
  await press('两亩地')
  expect(await press('三亩地')).toBe('三亩地')
  expect(all()).toEqual(['三亩地'])
})

// The first three are clear refusals and end the waiting. The others leave open whether the
// request took effect, so the content and its key are kept.
test.each([
  [403, false],
  [404, false],
  [409, false],
  [408, true],
  [429, true],
  [503, true],
])('after %d it is held: %s', async (status, isHeld) => {
  const {press} = village(status)
  expect(await press('两亩地')).toBe('不行。')
  expect(held() !== undefined).toBe(isHeld)
})

test('what one person has sent is not held for the next', async () => {
  const {send} = village()
  const late = sendOnce(NAME, {text: '两亩地'}, async (content, key) => {
    await send(content, key)
    // Logging out empties the store while the call is under way. `sendOnce` then finds its key
    // gone and passes the error on without holding anything again.
    await useAuth.getState().logout()
    throw noConnection()
  })
  await expect(late).rejects.toThrow(OFFLINE)
  expect(held()).toBeUndefined()
})

test('it is held for its sender although the app was closed meanwhile', async () => {
  const signIn = () => useAuth.setState({user: {id: 'demo1', nickname: '赵建国', status: 'active'}})
  signIn()
  const {press, all} = village('lost answer')
  await press('两亩地')
  await useAuth.getState().logout()
  expect(held()).toBeUndefined()
  signIn()
  // The store was emptied at logout, so this comes from the user's file. The key is kept with it,
  // which is why the next press makes nothing new.
  expect(held()).toEqual({text: '两亩地'})
  expect(await press('两亩地')).toBe('两亩地')
  expect([all(), held()]).toEqual([['两亩地'], undefined])
})

test.each([
  ['the same again', '两亩地', '两亩地'],
  ['changed', '三亩地', '上次提交的已经成功，这次的修改没有提交。'],
])(
  'where the server knows no keys, it is asked what was made before it hears %s',
  async (_, text, answer) => {
    const {send, all} = village('lost answer')
    const find = jest.fn(async (content: {text: string}) => all().find((made) => made === content.text))
    // The first search runs right after the lost answer and must fail too; otherwise the first
    // press would already return what was made.
    find.mockRejectedValueOnce(noConnection())
    // A new random key for each call makes the server unable to recognise a repeat, so only `find`
    // can prevent a second entry.
    const press = (text: string) =>
      sendOnce(NAME, {text}, (content) => send(content, String(Math.random())), find).catch(
        ({message}: Error) => message,
      )
    expect(await press('两亩地')).toBe(OFFLINE)
    // This press searches before sending. Finding the earlier entry, it returns that for equal
    // content and throws for changed content; neither is sent.
    expect(await press(text)).toBe(answer)
    expect([all(), held()]).toEqual([['两亩地'], undefined])
  },
)
