/*
 * Plays through what `useSavedDraft` finds after interruptions, saves and publications. Each call
 * of `open` is a separate flow with its own refs, so flows share only the stored files and the
 * signed-in user, as they would across starts of the app. Stored drafts also outlive a test, which
 * is why each of the first two ends with none left.
 */
import {renderHook} from '@testing-library/react-native'
import {useAuth} from '@/api/session'
import {filesIn, makeDraft} from '@/features/publish/draft/publish-draft'
import {deleteFile, readText, writeFile} from '@/platform/storage/files'
import {showDialog} from '@/shell/windows/dialog'
import {useSavedDraft} from './use-saved-draft'

// The real hook and draft code run on the test device's files, and only the dialog is a mock whose
// calls can be counted.
jest.mock('@/platform/storage/files', () => jest.requireActual('@/server/test-device/files'))
jest.mock('@/shell/windows/dialog', () => ({showDialog: jest.fn()}))

/**
 * The content doubles as the submission key, so drafts with different words have different keys.
 */
const draft = (content: string) => makeDraft('form', {content, submissionKey: content})
/** A flow of its own, as after a start of the app. */
const open = () => renderHook(useSavedDraft).result.current
/**
 * Looks without using up: it resumes in a new flow and neither releases nor forgets, so the same
 * draft can be found again.
 */
const found = () => open().resume()?.draft
const PICKED = 'file:///picked'

beforeEach(() => {
  jest.mocked(showDialog).mockClear()
  // Without a user id every function of the hook returns at once, and nothing would be stored.
  useAuth.setState({user: {id: 'demo1', nickname: '赵建国', status: 'active'}})
})

test('what was interrupted is found first, the newest before the others, and the saved draft after them', async () => {
  await open().save(draft('修院门'), 'task')
  await open().hold(draft('收玉米'), 'task')
  // Drafts are ordered by `savedAt`, which counts in milliseconds, so two of them must not fall
  // into the same one.
  await new Promise((resolve) => setTimeout(resolve, 2))
  const last = open()
  await last.hold(draft('收谷子'), 'task')
  expect(found()?.content).toBe('收谷子')
  // This flow did not go on with the saved draft, so only its held one ends and 修院门 stays for
  // later.
  last.forget()
  // A pause that ends late brings nothing back.
  const again = open()
  expect(again.resume()?.draft.content).toBe('收玉米')
  again.release()
  await again.hold(draft('收玉米'), 'task')

  const saved = open()
  expect(saved.resume()?.draft.content).toBe('修院门')
  await saved.hold(draft('修院门和锁'), 'task')
  const later = open()
  expect(later.resume()?.draft.content).toBe('修院门和锁')
  // Releasing drops the interrupted changes, and the saved draft under them is found again in its
  // old wording.
  later.release()
  expect(found()?.content).toBe('修院门')
  const published = open()
  published.resume()
  await published.hold(draft('修院门和灯'), 'task')
  // This flow resumed the saved draft, so forgetting removes that one as well as what was held,
  // and nothing is left.
  published.forget()
  expect(found()).toBeUndefined()
})

test('a draft that was saved since is found before what was interrupted', async () => {
  const pause = () => new Promise((resolve) => setTimeout(resolve, 2))
  await open().hold(draft('看两天羊'), 'task')
  await pause()
  await open().save(draft('修水泵'), 'task')
  const saved = open()
  expect(saved.resume()?.draft.content).toBe('修水泵')
  // Deletes the saved draft but not the older interrupted one, which belongs to another flow.
  saved.forget()
  const interrupted = open()
  expect(interrupted.resume()?.draft.content).toBe('看两天羊')
  interrupted.release()
})

test('pictures and recordings outlast the page that they were picked on, and what has gone is told', async () => {
  const uris = ['voice.m4a', '1.jpg', '2.jpg'].map((name) => `${PICKED}/${name}`)
  // Each file contains its own uri, so reading it later tells which original it came from.
  for (const uri of uris) writeFile(uri, uri)
  const [audioUri, ...pictures] = uris
  const media = pictures.map((uri) => ({type: 'image' as const, uri}))
  await open().hold({...draft('修院门'), audioUri, media}, 'task')
  // With the originals gone, the files can be read below only if the held draft has copies of its
  // own.
  deleteFile(PICKED)

  const first = open()
  const kept = first.resume()!.draft
  expect(filesIn(kept).map(readText)).toEqual(uris)
  expect(showDialog).not.toHaveBeenCalled()

  // It was published, and somebody goes on writing on the same page.
  await first.save(kept, 'task')
  const second = open()
  const shown = second.resume()!.draft
  // Takes the saved draft off the list but leaves its files, which the page still shows and the
  // next `hold` needs.
  second.forget({goesOn: true})
  expect(filesIn(shown).map(readText)).toEqual(uris)
  await second.hold({...shown, content: '修屋顶'}, 'task')

  const held = found()!
  expect(held.content).toBe('修屋顶')
  expect(showDialog).not.toHaveBeenCalled()
  // Removes the first picture. The recording and the second picture remain, and the single
  // `found()` after it tells the loss once.
  deleteFile(held.media![0]!.uri)
  expect(filesIn(found()!).map(readText)).toEqual([uris[0], uris[2]])
  expect(showDialog).toHaveBeenCalledTimes(1)
})
