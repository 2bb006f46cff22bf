import {renderHook} from '@testing-library/react-native'
import {useAuth} from '@/api/session'
import {makeDraft} from '@/features/publish/draft/publish-draft'
import {useSavedDraft} from './use-saved-draft'

jest.mock('@/platform/storage/files', () => jest.requireActual('@/server/test-device/files'))
jest.mock('@/shell/windows/dialog', () => ({showDialog: jest.fn()}))

const draft = (content: string) => makeDraft('form', {content, submissionKey: content})
/** A flow of its own, as after a start of the app. */
const open = () => renderHook(useSavedDraft).result.current
const kept = () => open().resume()?.draft.content

beforeEach(() => useAuth.setState({user: {id: 'demo1', nickname: '赵建国', status: 'active'}}))

test('what is being published outlives the app, and leaves a draft from before alone', async () => {
  const first = open()
  first.hold(draft('收玉米'), 'task')
  expect(kept()).toBe('收玉米')
  first.forget()
  expect(kept()).toBeUndefined()

  await open().save(draft('修院门'), 'task')
  open().hold(draft('收谷子'), 'task')
  expect(kept()).toBe('修院门')
  const later = open()
  later.resume()
  later.hold(draft('修院门和锁'), 'task')
  expect(kept()).toBe('修院门和锁')
  later.release()
  expect(kept()).toBe('修院门')
})
