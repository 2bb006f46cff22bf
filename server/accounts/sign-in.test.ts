/*
 * Runs the app's session code against a local server, through a line that can lose, delay or
 * replace answers. The tests follow sign-in by code and password, changes to the profile, renewal
 * of expired tokens, sign-out and app start. They share one line, one session store and one
 * server, so each test begins signed in as demo1 on a line without troubles. Accounts changed by
 * one test stay changed for the next.
 */
import {inspect} from 'node:util'
import {fetchMe, requestSmsCode, updateMyProfile} from '@/api/account'
import {beforeSignOut, onAccountChange, useAuth} from '@/api/session'
import {createTeam, fetchMyTeams, inviteTeamMember} from '@/api/teams'
import {queryClient} from '@/api/wire/query-client'
import {currentServer, useLocalServer} from '@/server/test-device/app'
import {openBadLine, troubles} from '@/server/test-device/bad-line'
import {setPageOrigin} from '@/server/test-device/page-origin'
import {deleteSecure, readSecure, writeSecure} from '@/server/test-device/secure-store'
import {until} from '@/server/test-device/until'
import {wakeDevice} from '@/server/test-device/wake'

useLocalServer()

let line: Awaited<ReturnType<typeof openBadLine>>
beforeAll(async () => {
  // The app is pointed at the line only once it is open, because its origin is not known before.
  line = await openBadLine(currentServer().origin)
  setPageOrigin(line.origin)
})
afterAll(() => line.close())

const REFRESH = '/api/auth/refresh'
/**
 * The actions are taken from the store once, but the user has to be read through `getState()` each
 * time, as that is a snapshot.
 */
const {login, logout, bootstrap, loginWithSms, register} = useAuth.getState()
const enter = (account: string) => login(account, 'ruvelo123')
/**
 * Spoils only the access token. The refresh token stays good, so the next call is refused and has
 * to renew.
 */
const expireAccess = () => writeSecure('tolvane.accessToken', 'expired')
const userId = () => useAuth.getState().user?.id

// Troubles go first so that the sign-in gets through, and the request list is emptied last so that
// it does not count the sign-in's own calls.
beforeEach(async () => {
  for (const path of Object.keys(line.trouble)) delete line.trouble[path]
  await enter('demo1')
  line.requests.length = 0
})

/**
 * The server prints the code in this same process, so a spy on `console.log` can read it. The code
 * stands before the phone number in that message, so the first six digits found are the code.
 */
async function receiveCode(phone: string) {
  const print = jest.spyOn(console, 'log').mockImplementation(() => {})
  await requestSmsCode(phone)
  const [, code = ''] = /(\d{6})/.exec(String(print.mock.calls[0]?.[0])) ?? []
  print.mockRestore()
  return code
}

test('a phone that nobody has yet signs up with the code that the server printed', async () => {
  const code = await receiveCode('13911112222')
  // A second code within a minute of an unused one is refused.
  await expect(requestSmsCode('13911112222')).rejects.toMatchObject({status: 409})
  // Makes sure that the wrong code is not by chance the right one.
  const wrong = code === '000000' ? '111111' : '000000'
  await expect(loginWithSms('13911112222', wrong)).rejects.toMatchObject({status: 401})
  expect(useAuth.getState().error).toBe('验证码不正确，请重新输入。')
  // One answer gets lost on the line. The login must still succeed, because the repeated request
  // carries the same key, and the empty list afterwards shows that the loss was used up.
  line.losses.push(() => {})
  await loginWithSms('13911112222', code, 'a press')
  expect(line.losses).toEqual([])
  expect(useAuth.getState().user).toMatchObject({
    phone: '13911112222',
    nickname: '邻居2222',
    account: expect.stringMatching(/^linju\d{6}$/),
  })
  // The code is already used under the key "a press", so a request without that key is refused.
  await expect(loginWithSms('13911112222', code)).rejects.toMatchObject({status: 401})
  // Who has missed the second answer as well presses again.
  await loginWithSms('13911112222', code, 'a press')
})

test('a new account name is what one signs in with, unless a neighbour has it', async () => {
  await enter('demo3')
  await expect(updateMyProfile({account: 'demo1'})).rejects.toMatchObject({status: 409})
  // The account is stored in lower case, and the phone is ignored: demo3 keeps the number ending
  // in 3.
  await updateMyProfile({account: 'Chen.Lei', phone: '13800000001'})
  await enter('chen.lei')
  expect(useAuth.getState().user).toMatchObject({id: 'demo3', account: 'chen.lei', phone: '13800000003'})
})

test('a phone number is theirs who receive its SMS, whoever has it as a name', async () => {
  const number = '13955556666'
  await register(number, 'ruvelo123', '先来的人')
  // Registering stored the number only as a name, so signing in by SMS finds no account with this
  // phone and creates a second one.
  await loginWithSms(number, await receiveCode(number))
  const owner = userId()
  await enter('demo1')
  const {id} = await createTeam({name: '修渠队', description: '', serviceArea: '', isPublic: false})
  await inviteTeamMember(id, number)
  // The first two numbers are refused because neither is demo1's own phone, the second even though
  // no account here has it. The third is demo1's own and is accepted.
  await expect(updateMyProfile({account: '13800000002'})).rejects.toMatchObject({status: 409})
  await expect(updateMyProfile({account: '13777778888'})).rejects.toMatchObject({status: 409})
  expect(await updateMyProfile({account: '13800000001'})).toMatchObject({account: '13800000001'})
  await updateMyProfile({account: 'demo1'})

  // Who once took it as a name goes on with it.
  await enter(number)
  expect(userId()).not.toBe(owner)
  // The unchanged name is sent along. It skips the check for other people's numbers, which would
  // otherwise refuse it.
  expect(await updateMyProfile({account: number, nickname: '老张'})).toMatchObject({nickname: '老张'})
  // The invitation by number went to the owner of the phone, not to the account that has it as a
  // name.
  expect((await fetchMyTeams()).invitations).toEqual([])
  await loginWithSms(number, await receiveCode(number))
  expect((await fetchMyTeams()).invitations).toMatchObject([{teamId: id}])
})

test('an identity is checked, and its number is never told again', async () => {
  await enter('demo2')
  const realName = '李秀兰'
  // Too short, 16 digits, and the masked form that the server itself gives out: none may be saved
  // as a number.
  for (const wrong of ['x', '1403241965041200', '1403**********002X'])
    await expect(updateMyProfile({realName, idCardNo: wrong})).rejects.toMatchObject({status: 400})
  // The small x comes back as a capital, and the ten characters in the middle are masked.
  const saved = await updateMyProfile({realName, idCardNo: '14032419650412002x'})
  expect(saved).toMatchObject({realName, idCardNo: '1403**********002X'})
  expect(await updateMyProfile({profileNote: '掌勺'})).toMatchObject({idCardNo: '1403**********002X'})
})

test('calls that meet an expired token together wait for one renewal', async () => {
  await expireAccess()
  // All three calls go out with the expired token before any renewal could finish.
  const answers = await Promise.all([fetchMe(), fetchMe(), fetchMe()])
  expect(answers.map(({id}) => id)).toEqual(['demo1', 'demo1', 'demo1'])
  expect(line.requests.filter((path) => path === REFRESH)).toHaveLength(1)
})

// The last column is the kind of error that the caller sees. A bare 403 counts as a network
// problem, since it may come from something between the phone and the server.
test.each([
  ['no connection', troubles.cut, 'network'],
  ['too many requests', troubles.status(429), 'server'],
  ['a failing server', troubles.status(502), 'server'],
  ['the login page of a public network', troubles.loginPage, 'network'],
  ['a public network that refuses', troubles.status(403), 'network'],
])('%s while renewing signs nobody out', async (_, trouble, kind) => {
  await expireAccess()
  line.trouble[REFRESH] = trouble
  await expect(fetchMe()).rejects.toMatchObject({kind})
  expect(userId()).toBe('demo1')
  // The refresh token must have survived the failure, so the same session works again without a
  // new login.
  delete line.trouble[REFRESH]
  expect(await fetchMe()).toMatchObject({id: 'demo1'})
})

test('a refused renewal ends the sign-in once, whoever waits for it', async () => {
  await expireAccess()
  // The server keeps no renewal for this token and answers 401, which is a real refusal.
  await writeSecure('tolvane.refreshToken', 'unknown')
  const reset = jest.fn()
  const forget = onAccountChange(reset)
  queryClient.setQueryData(['wallet'], {availableAmount: '12.00'})
  const answers = await Promise.allSettled([fetchMe(), fetchMe()])
  forget()
  expect(answers).toMatchObject([{reason: {kind: 'authentication'}}, {reason: {kind: 'authentication'}}])
  expect(userId()).toBeUndefined()
  // Two calls were waiting, but listeners hear of the sign-out once, and cached data of the last
  // person is gone.
  expect(reset).toHaveBeenCalledTimes(1)
  expect(queryClient.getQueryData(['wallet'])).toBeUndefined()
  expect(await readSecure('tolvane.refreshToken')).toBeNull()
})

test('a renewal that another server refuses in plain words ends the sign-in, too', async () => {
  await expireAccess()
  // Unlike the bare 403 above, this refusal carries a message, and it ends the sign-in although
  // the status is not 401.
  line.trouble[REFRESH] = troubles.status(400, {message: '登录已过期'})
  await expect(fetchMe()).rejects.toMatchObject({kind: 'authentication'})
  expect(userId()).toBeUndefined()
})

test.each([
  ['a renewal', REFRESH],
  ['an answer', '/api/me'],
])('%s that was asked for by the last user leaves the next one alone', async (_, path) => {
  if (path === REFRESH) await expireAccess()
  let release = () => {}
  // Holds the answer back until `release` is called, which happens only after demo2 has signed in.
  line.trouble[path] = () => new Promise<void>((resolve) => (release = resolve))
  const late = fetchMe()
  // The call may fail while the test is still busy with the logout; without a handler that would
  // be an unhandled rejection.
  late.catch(() => {})
  // Signing out before the request is on its way would not test a late answer.
  while (!line.requests.includes(path)) await new Promise((resolve) => setTimeout(resolve, 5))
  await logout()
  await enter('demo2')
  const token = await readSecure('tolvane.accessToken')
  release()
  await expect(late).rejects.toMatchObject({kind: 'authentication'})
  expect(await readSecure('tolvane.accessToken')).toBe(token)
  expect(userId()).toBe('demo2')
})

test('what somebody changed is never sent again in the name of the next one', async () => {
  await expireAccess()
  // While demo1's renewal is pending, demo2 signs in and then the connection breaks. The trouble
  // removes itself first, so that later renewals pass. The waiting change must fail instead of
  // going out with demo2's token.
  line.trouble[REFRESH] = async (response) => {
    delete line.trouble[REFRESH]
    await enter('demo2')
    response.destroy()
  }
  await expect(updateMyProfile({profileNote: '会接生羊羔'})).rejects.toMatchObject({status: 401})
  expect((await fetchMe()).id).toBe('demo2')
  expect((await fetchMe()).profileNote).not.toBe('会接生羊羔')
})

test('a failed call holds nothing secret, however it is logged', async () => {
  line.trouble['/api/auth/password-login'] = troubles.cut
  line.trouble['/api/me'] = troubles.status(404)
  const failures = await Promise.allSettled([enter('demo1'), fetchMe()])
  // Hidden properties and deep nesting are printed too, so a password or token inside an attached
  // request or cause would show.
  const printed = inspect(failures, {depth: 20, showHidden: true})
  // Proves that the failures were really printed; otherwise the next check could pass on nothing.
  expect(printed).toContain('404')
  expect(printed).not.toMatch(/ruvelo123|Bearer/)
})

test('a sign-out lets registered work reach the server first', async () => {
  const seen: string[] = []
  // Registered work runs while the token is still valid, so `fetchMe` answers demo1. The listener
  // comes later, when the user is already gone.
  const cancel = beforeSignOut(async () => seen.push((await fetchMe()).id))
  const forget = onAccountChange(() => seen.push(String(userId())))
  await logout()
  cancel()
  forget()
  expect(seen).toEqual(['demo1', 'undefined'])
})

/**
 * Imitates a fresh start of the app: the store forgets the user, while what is kept in secure
 * storage stays.
 */
const startAnew = () => {
  useAuth.setState({user: null, initialized: false})
  return bootstrap()
}

test.each([
  ['without a connection', troubles.cut, '网络连接失败，请检查网络后重试。'],
  ['behind a public login page', troubles.loginPage, '网络连接失败，请检查网络后重试。'],
  ['with a failing server', troubles.status(503), '服务暂时不可用，请稍后重试。'],
])('a start %s opens the app for the last person', async (_, trouble, message) => {
  line.trouble['/api/me'] = trouble
  await startAnew()
  expect(useAuth.getState()).toMatchObject({initialized: true, user: {id: 'demo1', nickname: '赵建国'}})
  // The user shown first is the copy kept on the device. A different object in the store shows
  // that the server's answer has replaced it, even if the contents are equal.
  const asLastSeen = useAuth.getState().user
  delete line.trouble['/api/me']
  await until(() => (wakeDevice(), useAuth.getState().user !== asLastSeen))
  expect(userId()).toBe('demo1')

  // Nothing is known about the person of a sign-in that was never finished.
  await deleteSecure('tolvane.user')
  line.trouble['/api/me'] = trouble
  await startAnew()
  expect(useAuth.getState()).toMatchObject({initialized: true, user: null, error: message})
  delete line.trouble['/api/me']
  await startAnew()
  expect(userId()).toBe('demo1')
})

test('who closes the app while it signs them out has left it', async () => {
  // Keeps the sign-out hanging in its registered work until `finish` is called, so the app starts
  // anew in the middle of it.
  let finish = () => {}
  const cancel = beforeSignOut(() => new Promise<void>((resolve) => (finish = resolve)))
  const leaving = logout()
  await startAnew()
  expect(useAuth.getState()).toMatchObject({initialized: true, user: null, error: null})
  finish()
  await leaving
  cancel()
  await enter('demo1')
  await startAnew()
  expect(userId()).toBe('demo1')
})

test('a start shows what was changed elsewhere, and ends a sign-in that the server refuses', async () => {
  await updateMyProfile({profileNote: '会修水泵'})
  await startAnew()
  await until(() => useAuth.getState().user?.profileNote === '会修水泵')
  await expireAccess()
  await writeSecure('tolvane.refreshToken', 'unknown')
  await startAnew()
  // The last person is shown at once, and only the check in the background finds the refusal and
  // signs them out.
  expect(userId()).toBe('demo1')
  await until(() => !userId())
  await startAnew()
  expect(useAuth.getState()).toMatchObject({initialized: true, user: null, error: null})
})
