/*
 * Runs the real route files through the router's test renderer, with account, phone lock and
 * secure storage mocked. One test compares the files with the route table; the others walk through
 * a sign-in and through locking and unlocking. The last two share the module-level session store,
 * so the state one leaves behind is there for the next.
 */
import {act, fireEvent, screen} from '@testing-library/react-native'
import {renderRouter} from 'expo-router/testing-library'
import {readdirSync} from 'node:fs'
import path from 'node:path'
import {AppState} from 'react-native'
import {fetchMe, loginWithPassword} from '@/api/account'
import {useAuth} from '@/api/session'
import {confirmOwner, hasPhoneLock} from '@/platform/phone-lock'
import {beginErrand} from '@/platform/screen/away'
import {readSecure} from '@/platform/storage/secure-store'
import {openRoutes, signedInRoutes, signedOutRoutes, tabRoutes} from '@/shell/start/route-table'
import {showDialog} from '@/shell/windows/dialog'

// The router's own stand-in for reanimated lacks what the app uses; the real one works in tests.
jest.mock('expo-router/build/testing-library/mocks', () => ({}))
jest.mock('@/api/account')
jest.mock('@/platform/phone-lock')
jest.mock('@/platform/storage/secure-store')
// The start gets an empty icon configuration without a request.
jest.mock('@/api/icon-config', () => ({fetchAppIconConfig: async () => ({})}))

const routesFolder = path.join(__dirname, '../routes')
/**
 * Drops the platform ending as well: `x.tsx` and `x.web.tsx` both become `x`, which the Set in the
 * test below folds into one.
 */
const filesIn = (folder: string) =>
  readdirSync(folder, {recursive: true, encoding: 'utf8'})
    .filter((file) => file.endsWith('.tsx'))
    .map((file) => file.replace(/(\.web)?\.tsx$/, ''))

test('every route file stands behind a guard', () => {
  const declared = [...signedOutRoutes, ...signedInRoutes, ...openRoutes].map(({name}) => name)
  const tabs = tabRoutes.map(({name}) => `(tabs)/${name}`)
  const layouts = ['_layout', '(tabs)/_layout']
  const files = new Set(filesIn(routesFolder))
  // Fails in both directions, for a file without an entry and for an entry without a file.
  // `(tabs)` is left out because it is a folder, whose own file is listed among the layouts.
  expect([...files].sort()).toEqual(
    [...declared.filter((name) => name !== '(tabs)'), ...tabs, ...layouts].sort(),
  )
})

test('a person starts signed out, signs in and sees five tabs', async () => {
  // A call to this would fail, so the person who ends up signed in comes from `loginWithPassword`.
  jest.mocked(fetchMe).mockRejectedValue(new Error('not asked'))
  jest.mocked(loginWithPassword).mockResolvedValue({id: 'demo1', nickname: '赵建国', status: 'active'})
  renderRouter(routesFolder, {initialUrl: '/settings'})

  fireEvent.press(await screen.findByText('账号密码登录'))
  // The spaces around the name are deliberate: the call expected below has them trimmed.
  fireEvent.changeText(screen.getByPlaceholderText('请输入账号'), ' demo1 ')
  fireEvent.changeText(screen.getByPlaceholderText('请输入密码'), 'ruvelo123')
  fireEvent.press(screen.getByRole('checkbox'))
  await act(async () => fireEvent.press(screen.getByText('登录 / 注册')))

  expect(loginWithPassword).toHaveBeenCalledWith('demo1', 'ruvelo123')
  expect(await screen.findByRole('tab', {name: '探索'})).toBeSelected()
  for (const name of ['动态', '发布', '我的']) expect(screen.getByRole('tab', {name})).not.toBeSelected()
  fireEvent.press(screen.getByRole('tab', {name: '消息'}))
  expect(screen.getByRole('tab', {name: '消息'})).toBeSelected()
})

test('a locked app shows nothing of the account until the phone knows its owner', async () => {
  const user = {id: 'demo1', nickname: '赵建国', status: 'active'}
  // What secure storage holds at this start: a choice to lock, and a session. Any other key reads
  // as null.
  const kept: Record<string, string> = {
    'settings.privacy': JSON.stringify({visible: true, biometric: true}),
    'tolvane.accessToken': 'token',
    'tolvane.user': JSON.stringify(user),
  }
  jest.mocked(readSecure).mockImplementation(async (key) => kept[key] ?? null)
  jest.mocked(fetchMe).mockResolvedValue(user)
  jest.mocked(hasPhoneLock).mockResolvedValue(true)
  let confirm = (_: boolean) => {}
  // The owner's answer stays open until the test calls `confirm`. Each new question replaces that
  // function, so it answers the latest one.
  jest.mocked(confirmOwner).mockImplementation(() => new Promise((resolve) => (confirm = resolve)))
  // The sign-in of the test before would otherwise still count, and the app would skip its startup
  // screen.
  useAuth.setState({user: null, initialized: false})
  renderRouter(routesFolder)

  await screen.findByText('Ruvelo 已锁定')
  // With the lock at 'start' the root layout does not mount the stack at all, so there are no tabs
  // to find.
  expect(screen.queryByRole('tab')).toBeNull()
  act(() => showDialog('发布失败'))
  expect(screen.queryByText('发布失败')).toBeNull()
  await act(async () => confirm(true))
  // The dialog asked for under the lock was held back, not lost: its button is there once the
  // owner is confirmed.
  fireEvent.press(screen.getByText('好'))
  expect(screen.getByRole('tab', {name: '探索'})).toBeSelected()

  // Somebody else may hold the phone by now. What was open stays as it was.
  fireEvent.press(screen.getByRole('tab', {name: '消息'}))
  fireEvent.changeText(await screen.findByLabelText(/^搜索联系人/), '收玉米')
  // Takes the handlers registered up to here; `comeBackAfter` does not reach one that is added
  // later.
  const listeners = jest.mocked(AppState.addEventListener).mock.calls.map(([, listener]) => listener)
  const comeBackAfter = (minutes: number) =>
    act(async () => {
      for (const listener of listeners) listener('background')
      // Only the return sees the later clock. The real time is back right after, so the absences
      // do not add up.
      const later = Date.now() + minutes * 60 * 1000
      const clock = jest.spyOn(Date, 'now').mockReturnValue(later)
      for (const listener of listeners) listener('active')
      clock.mockRestore()
    })
  // One minute is under the three of `LONG_AWAY_MS`; the ten used further down are over it.
  await comeBackAfter(1)
  expect(screen.queryByText('Ruvelo 已锁定')).toBeNull()
  // While an errand such as a call runs, even ten minutes away do not lock.
  const endCall = beginErrand()
  await comeBackAfter(10)
  expect(screen.queryByText('Ruvelo 已锁定')).toBeNull()
  endCall()
  act(() => showDialog('删除这条消息？'))
  await comeBackAfter(10)
  expect(screen.getByText('Ruvelo 已锁定')).toBeOnTheScreen()

  // The lock asks at once, whatever the owner had open, and what comes in late waits for them.
  act(() => showDialog('收款成功'))
  // Backing out of signing out leaves the lock closed and the person signed in.
  fireEvent.press(screen.getByText('退出登录'))
  fireEvent.press(screen.getByText('返回'))
  expect(screen.queryByText('收款成功')).toBeNull()
  await act(async () => confirm(true))
  // `getByText` throws when it finds nothing, so this line is a check too. The dialog that was
  // open before the lock comes first, the late one after it.
  screen.getByText('删除这条消息？')
  fireEvent.press(screen.getByText('好'))
  screen.getByText('收款成功')
  fireEvent.press(screen.getByText('好'))
  expect(screen.queryByText('Ruvelo 已锁定')).toBeNull()
  // A lock at 'return' lies over a stack that stays mounted, which is why the tab and the typed
  // search survive.
  expect(screen.getByRole('tab', {name: '消息'})).toBeSelected()
  expect(screen.getByDisplayValue('收玉米')).toBeOnTheScreen()

  // Nobody else gets to read it.
  await comeBackAfter(10)
  // This dialog is still waiting under the lock when the account signs out, and must go with it.
  act(() => showDialog('收款成功'))
  await act(() => useAuth.getState().logout())
  await screen.findByText('账号密码登录')
  expect(screen.queryByText('收款成功')).toBeNull()
})
