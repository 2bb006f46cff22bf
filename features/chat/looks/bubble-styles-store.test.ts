/*
 * Checks the two rules that keep the store right when answers come late: a style gives way only to
 * a higher revision, and answers asked for under an earlier account change nothing.
 */
import {fetchUserBubbleStyles, updateMyBubbleStyle} from '@/api/bubble-styles'
import type {UserBubbleStyle} from '@/api/schema/bubble-style'
import {useAuth} from '@/api/session'
import {useBubbleStyles} from './bubble-styles-store'

jest.mock('@/api/bubble-styles')

const style = (userId: string, revision: number): UserBubbleStyle => ({
  userId,
  revision,
  bubbleColor: 'rose',
  bubbleTextColor: 'auto',
})
const store = () => useBubbleStyles.getState()
const signIn = (id: string) => useAuth.setState({user: {id, nickname: id, status: 'active'}})

test('only a newer choice takes the place of a known one', () => {
  signIn('me')
  store().apply([style('a', 2)], store().generation)
  const known = store().byUser.a
  store().apply([style('a', 2), style('a', 1)], store().generation)
  // Comparing by identity shows that neither the equal revision 2 nor the older 1 replaced the
  // object.
  expect(store().byUser.a).toBe(known)
  store().apply([style('a', 3)], store().generation)
  expect(store().byUser.a?.revision).toBe(3)
})

test('what was asked for the last user is dropped, and asked no further', async () => {
  signIn('me')
  const ids = Array.from({length: 250}, (_, index) => `user-${index}`)
  let reply = (_: UserBubbleStyle[]) => {}
  jest.mocked(fetchUserBubbleStyles).mockResolvedValue([style('b', 1)])
  await store().refresh([...ids, ...ids])
  // The 500 ids hold 250 different ones, asked for in groups of 100, 100 and 50.
  expect(jest.mocked(fetchUserBubbleStyles).mock.calls.map(([asked]) => asked.length)).toEqual([100, 100, 50])

  let answer = () => {}
  jest
    .mocked(updateMyBubbleStyle)
    .mockReturnValue(new Promise((resolve) => (answer = () => resolve(style('me', 1)))))
  const saving = store().save(style('me', 0))
  await expect(store().save(style('me', 0))).rejects.toThrow('正在保存，请稍候')
  // Holds back the first group of the second refresh, so that the logout falls between question
  // and answer.
  jest.mocked(fetchUserBubbleStyles).mockReturnValueOnce(new Promise((resolve) => (reply = resolve)))
  const refreshing = store().refresh(ids)
  await useAuth.getState().logout()
  reply([style('b', 1)])
  answer()
  await expect(saving).rejects.toThrow('账号已切换，请重新设置')
  await refreshing
  expect(store()).toMatchObject({byUser: {}, saving: false})
  // Three calls came from the first refresh and one from the second, which stopped before its next
  // group.
  expect(fetchUserBubbleStyles).toHaveBeenCalledTimes(4)
  await expect(store().save(style('me', 0))).rejects.toThrow('请先登录')
})
