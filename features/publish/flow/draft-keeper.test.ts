/*
 * Checks which drafts a person finds again after leaving, saving, publishing or giving up. A new
 * keeper for the same user stands for a new start of the app, so what passes from one keeper to
 * the next has to go through the stored files. The helpers play the person: they write, save,
 * answer the last dialog and open what waits. Two folders are in play, publish-held for what is
 * being written and publish-drafts for the saved draft.
 */
import {filesIn, makeDraft, type PublishDraft} from '@/features/publish/draft/publish-draft'
import {
  deleteFile,
  documentFile,
  isOtherTabs,
  listFolder,
  readText,
  writeFile,
} from '@/platform/storage/files'
import {showDialog} from '@/shell/windows/dialog'
import {createDraftKeeper} from './draft-keeper'

// The other functions come from the test device. isOtherTabs is a mock, so that a test can act as
// if another tab held a draft. A test that sets it to true has to set it back, since beforeEach
// doesn't.
jest.mock('@/platform/storage/files', () => ({
  ...jest.requireActual('@/server/test-device/files'),
  isOtherTabs: jest.fn(() => false),
}))
jest.mock('@/shell/windows/dialog', () => ({showDialog: jest.fn()}))

/**
 * The key is the content itself, so the same words give the same key. That a key is there at all
 * matters in the test with two tabs.
 */
const draft = (content: string) => makeDraft('form', {content, submissionKey: content})
/** As after a start of the app. */
const open = () => createDraftKeeper('demo1')
const PICKED = 'file:///picked'
/**
 * Times of saving are counted in milliseconds, and they both sort the drafts and tell which saved
 * draft a newer version belongs to. Waiting two of them keeps two drafts from sharing one.
 */
const nextMoment = () => new Promise((resolve) => setTimeout(resolve, 2))

/** What the last dialog offers, and a press on one of its buttons. */
const offered = () => jest.mocked(showDialog).mock.lastCall?.[2]?.map(({text}) => text.split('\n')[0])
/**
 * Compares the beginning, because a draft's button has its age on a second line. Without a
 * matching button nothing happens.
 */
const press = (name: string) =>
  jest
    .mocked(showDialog)
    .mock.lastCall?.[2]?.find(({text}) => text.startsWith(name))
    ?.onPress?.()

/** Opens the only draft, or the named one among several. */
function resume(keeper = open(), name?: string) {
  // Stays undefined when nothing waits, or when several wait and no name is given, as then a
  // dialog opens instead of a draft.
  let found: PublishDraft | undefined
  keeper.resume((need) => (found = need.draft))
  if (name) press(name)
  return found
}
const contentOf = (name?: string) => resume(open(), name)?.content

async function save(keeper: ReturnType<typeof open>, content: string | PublishDraft, answer?: string) {
  let saving: Promise<void> | undefined
  // The callback runs at once if there is room, else when a button of the dialog is pressed. That
  // is why the promise is caught here and awaited after the answer.
  keeper.makeRoom((keep) => (saving = keep(typeof content === 'string' ? draft(content) : content, 'task')))
  if (answer) press(answer)
  await saving
  await nextMoment()
}
/**
 * Writes as a pause does and then leaves the keeper without ending it, as when the app is closed
 * in the middle.
 */
async function interrupt(content: string, keeper = open()) {
  await keeper.written(draft(content), 'task')
  await nextMoment()
}

beforeEach(() => {
  jest.mocked(showDialog).mockClear()
  for (const home of ['publish-held', 'publish-drafts']) deleteFile(documentFile(home))
})

test('of what was interrupted and what was saved the person chooses, and the others stay', async () => {
  await interrupt('收玉米')
  await save(open(), '修院门')
  await interrupt('收谷子')
  expect(resume()).toBeUndefined()
  expect(offered()).toEqual(['收谷子', '修院门', '收玉米', '取消'])

  const published = open()
  expect(resume(published, '修院门')?.content).toBe('修院门')
  // This keeper went on with the saved draft, so publishing deletes that one. The two interrupted
  // needs lie in folders of their own and stay.
  published.published()
  const givenUp = open()
  expect(resume(givenUp, '收谷子')?.content).toBe('收谷子')
  givenUp.givenUp()
  // A pause that ends late brings nothing back.
  await interrupt('收谷子', givenUp)
  expect(contentOf()).toBe('收玉米')
})

// The interrupted version remembers the time of the saved draft it came from and hides that one,
// so a single draft is found and no choice is asked for. Once the newer version is given up, the
// saved one shows again. Publishing removes both.
test('who was interrupted while going on with the saved draft finds its newer version', async () => {
  await save(open(), '修院门')
  const first = open()
  resume(first)
  await interrupt('修院门和锁', first)
  const later = open()
  expect(resume(later)?.content).toBe('修院门和锁')
  later.givenUp()
  expect(contentOf()).toBe('修院门')

  const published = open()
  resume(published)
  await interrupt('修院门和灯', published)
  published.published()
  expect(resume()).toBeUndefined()
  expect(showDialog).toHaveBeenLastCalledWith('还没有草稿', expect.anything())
})

test('an app that closes right after it has saved keeps one draft', async () => {
  const page = open()
  await interrupt('修院门', page)
  const [folder] = listFolder(documentFile('publish-held/demo1'))
  const file = documentFile(`publish-held/demo1/${folder}/draft.json`)
  const written = readText(file)
  await save(page, '修院门')
  // Saving has removed the interrupted copy. Writing it back gives the state of an app that closed
  // between the two steps. The saved draft knows the folder it was written in, so the next look
  // clears the copy away.
  writeFile(file, written)

  const later = open()
  expect(resume(later)?.content).toBe('修院门')
  later.published()
  expect(contentOf()).toBeUndefined()
})

test('the saved draft is offered while another tab writes on it, and not while that sends it', async () => {
  await save(open(), '修院门')
  const other = open()
  const saved = resume(other)!
  const rewritten = {...saved, content: '修院门和锁'}
  jest.mocked(isOtherTabs).mockReturnValue(true)
  // Without a submission key the other tab is merely writing, so the saved draft is still offered.
  // With the key, two lines on, it counts as being sent: neither version is offered, or the need
  // could be published twice.
  await other.written({...rewritten, submissionKey: undefined}, 'task')
  expect(contentOf()).toBe('修院门')
  await other.written(rewritten, 'task')
  expect(contentOf()).toBeUndefined()
  jest.mocked(isOtherTabs).mockReturnValue(false)
  expect(contentOf()).toBe('修院门和锁')
})

test('a second draft can be left beside the saved one, and outlives a change that is given up', async () => {
  await save(open(), '修院门')
  await save(open(), '收玉米', '两份都留着')
  const again = open()
  resume(again, '收玉米')
  await interrupt('收谷子', again)
  // 收谷子 was written over 收玉米 in the same folder. Giving up writes back the version that was left
  // on purpose, instead of removing the folder.
  again.givenUp()
  expect(contentOf('收玉米')).toBe('收玉米')
  await save(open(), '修水泵', '替换')
  expect(contentOf()).toBeUndefined()
  expect(offered()).toEqual(['修水泵', '收玉米', '取消'])
})

test('drafts that an older app left on a phone are found', () => {
  const left = {version: 1, savedAt: '2026-01-02T03:04:05.000Z', type: 'task'}
  // These files lack the fields goesOnWith and isLeftOnPurpose. Both drafts have the same time, so
  // the second one is chosen by name and not by its place.
  const leave = (file: string, content: string) =>
    writeFile(documentFile(file), JSON.stringify({...left, draft: draft(content)}))
  leave('publish-held/demo1/open-1/draft.json', '收玉米')
  expect(contentOf()).toBe('收玉米')
  leave('publish-drafts/demo1/draft.json', '修院门')
  expect(contentOf('修院门')).toBe('修院门')
})

test('pictures and recordings outlast the page that they were picked on, and what has gone is told', async () => {
  const uris = ['voice.m4a', '1.jpg', '2.jpg'].map((name) => `${PICKED}/${name}`)
  // Each file contains its own first address. Reading it later tells which picture it is, even
  // when it has been copied to another place.
  for (const uri of uris) writeFile(uri, uri)
  const [audioUri, ...pictures] = uris
  const media = pictures.map((uri) => ({type: 'image' as const, uri}))
  await open().written({...draft('修院门'), audioUri, media}, 'task')
  deleteFile(PICKED)

  const first = open()
  const kept = resume(first)!
  expect(filesIn(kept).map(readText)).toEqual(uris)
  expect(showDialog).not.toHaveBeenCalled()

  // It was published, and somebody goes on writing on the same page.
  await save(first, kept)
  const second = open()
  const shown = resume(second)!
  // Takes the saved draft off the list but leaves its files, because the page still shows them.
  // The keeper isn't ended either, so the next pause is written.
  second.publishedEarlier()
  expect(filesIn(shown).map(readText)).toEqual(uris)
  await second.written({...shown, content: '修屋顶'}, 'task')

  const found = resume()!
  expect(found.content).toBe('修屋顶')
  expect(showDialog).not.toHaveBeenCalled()
  deleteFile(found.media![0]!.uri)
  // The first picture is gone, so the recording and the second picture are left, and the loss is
  // told once.
  expect(filesIn(resume()!).map(readText)).toEqual([uris[0], uris[2]])
  expect(showDialog).toHaveBeenCalledTimes(1)
})
