/*
 * Runs the whole messages store against a mocked server: sending, deleting, reading, the user's
 * marks, forwarding, and what outlives a restart. Each test starts logged out with one
 * conversation, "c", that holds one message. It then acts through the store, lets pending promises
 * finish, and compares the texts and statuses that a screen would show. Logging out and signing in
 * again plays the part of a new start of the app. The mocks are shared, so an answer that is set
 * without "Once" also holds for later tests.
 */
import * as server from '@/api/messages'
import type {Conversation} from '@/api/schema/conversation'
import type {ChatMessage} from '@/api/schema/message'
import type {UserProfile} from '@/api/schema/user'
import {useAuth} from '@/api/session'
import {ApiError} from '@/api/wire/error'
import {tellLineBack} from '@/api/wire/line-back'
import {noteCamera} from '@/features/media/take/left-photo'
import {cacheFile, deleteFile, documentFile, listFolder, readText, writeFile} from '@/platform/storage/files'
import {showDialog} from '@/shell/windows/dialog'
import {useMessages} from './messages-store'

// Jest moves these calls above the imports, so the store already gets the mocks when it is loaded.
jest.mock('@/api/messages')
jest.mock('@/shell/windows/dialog')
// The file comes back as it is, with its size, so the limit for large files can be tested without
// making a film smaller.
jest.mock('@/platform/pictures/for-sending', () => ({forSending: async (file: object) => file}))
// Some tests write, read back and delete files, so this one has to keep real content.
jest.mock('@/platform/storage/files', () => jest.requireActual('@/server/test-device/files'))
// Clearing the mocks before each test forgets their calls but not this answer, so once is enough.
jest.mocked(server.hasRemoteMessaging).mockReturnValue(true)

/**
 * Asks anew each time, because a state that was read earlier doesn't change with the store.
 */
const store = () => useMessages.getState()
/**
 * The id is also the text and the minute, so "4" was written at 09:04. Ids given here have to be
 * numbers below 60.
 */
const heard = (id: string): ChatMessage => ({
  id,
  sender: 'other',
  text: id,
  time: `2026-05-03T09:${id.padStart(2, '0')}:00+08:00`,
})
const chat = (messages: string[], changes: Partial<Conversation> = {}): Conversation => ({
  id: 'c',
  title: '王德厚',
  person: '王德厚',
  kind: 'direct',
  messages: messages.map(heard),
  ...changes,
})
/**
 * The conversation at the top. A test with several has to know which one that is.
 */
const shown = () => store().conversations[0]
/**
 * A message with a file and no words shows as " sending", with the space in front.
 */
const texts = () => shown()?.messages.map(({text, status}) => (status ? `${text} ${status}` : text))
/**
 * A timer fires only after the promise callbacks that are already waiting, and those that they
 * start. Under fake timers it would never end by itself.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve))

beforeEach(async () => {
  jest.clearAllMocks()
  jest.spyOn(console, 'warn').mockImplementation()
  jest.mocked(server.deleteMessage).mockResolvedValue()
  // Comes before the list, since a change of account empties the store and would take the
  // conversation away again.
  await useAuth.getState().logout()
  store().replaceConversations([chat(['1'])])
})

// Also after a test that failed halfway. With fake timers left on, `settled` would hang in the
// next one.
afterEach(() => jest.useRealTimers())

/** Holds the next sent message back until the test lets the server answer. */
function delayedReply() {
  // The promise runs its function at once, so `reply` is the real one before anybody can call it.
  let reply = () => {}
  const answered = new Promise<void>((resolve) => (reply = resolve))
  // The answer has another id than the message had here. The client's id travels along in the
  // copy, and by it the store finds the message that it belongs to.
  jest.mocked(server.postMessage).mockImplementationOnce(async (_, message) => {
    await answered
    return {...message, id: `server-${message.text}`, status: 'sent'}
  })
  return async () => {
    reply()
    await settled()
  }
}

test('what is sent shows at once, and stays when it fails', async () => {
  const reply = delayedReply()
  store().sendMessage('c', 'a')
  // Queued behind the delayed answer, so it meets "b", which is posted second. A plain error ends
  // in "failed", while the "network" one further down leaves a message "sending".
  jest.mocked(server.postMessage).mockRejectedValueOnce(new Error('no signal'))
  store().sendMessage('c', 'b')
  expect(texts()).toEqual(['1', 'a sending', 'b sending'])
  await settled()
  // The second one waits, or it could overtake the first.
  expect(server.postMessage).toHaveBeenCalledTimes(1)
  await reply()
  expect(texts()).toEqual(['1', 'a sent', 'b failed'])
  // The server's list knows nothing of "b". It has to survive that list, or nobody could send it
  // again.
  store().replaceConversations([chat(['1', '2'])])
  expect(texts()).toContain('b failed')

  const failed = shown()?.messages.find(({status}) => status === 'failed')
  store().resend('c', String(failed?.id))
  expect(texts()).toContain('b sending')
  expect(jest.mocked(server.postMessage).mock.lastCall?.[1].clientMessageId).toBe(failed?.id)
})

// The film takes over the end of "a" as the words to wait for, and adds itself as the file. So "b"
// waits for the film at most 30 seconds, but for "a" without a limit.
test('words go ahead of a film that takes minutes, but never of the words before it', async () => {
  jest.useFakeTimers()
  let answer = () => {}
  const film = {id: 'f', uri: 'https://ruvelo/film.mp4', type: 'video' as const, name: 'film.mp4'}
  // This upload never ends, so the film is still "sending" when the test is over.
  jest.mocked(server.uploadAttachment).mockReturnValueOnce(new Promise(() => {}))
  jest.mocked(server.postMessage).mockImplementation(async (_, message) => {
    if (message.text === 'a') await new Promise<void>((resolve) => (answer = resolve))
    return {...message, status: 'sent'}
  })
  store().sendMessage('c', 'a')
  store().sendAttachments('c', [film])
  store().sendMessage('c', 'b')
  // Twice the patience. The film no longer holds "b" back, so only "a" can be the reason why it
  // still waits.
  await jest.advanceTimersByTimeAsync(60 * 1000)
  expect(texts()).toEqual(['1', 'a sending', ' sending', 'b sending'])
  answer()
  // No time needs to pass, but this lets the promise callbacks run, which `settled` can't do here.
  await jest.advanceTimersByTimeAsync(0)
  expect(texts()).toEqual(['1', 'a sent', ' sending', 'b sent'])
})

test.each([
  ['while it is being sent', false],
  ['by who chose it before it was sent', true],
])('a message that is deleted %s does not come back', async (_, isSentFirst) => {
  const reply = delayedReply()
  store().sendMessage('c', 'a')
  // Lets the message get as far as the server, which then has it whatever is deleted here.
  await settled()
  // Taken before the answer, so it is this device's own id in both cases. In the second one the
  // message has become "server-a" by the time it is deleted, and must still be found.
  const chosenId = String(shown()?.messages[1]?.id)
  if (isSentFirst) await reply()
  await store().deleteMessage('c', chosenId)
  if (!isSentFirst) await reply()
  expect(texts()).toEqual(['1'])
  // The server knows only its own id, so even a deletion that came before the answer has to be
  // told with that one.
  expect(server.deleteMessage).toHaveBeenCalledWith('c', 'server-a')
})

// A 404 means that the message is gone, which was the wish, so the first deletion succeeds. A 403
// is passed on to the caller, but the message stays away even when the next list contains it.
test('a message that the server does not delete stays away, and says so unless it was gone already', async () => {
  jest.mocked(server.deleteMessage).mockRejectedValueOnce(new ApiError('', 'unknown', 404))
  await store().deleteMessage('c', '1')
  jest.mocked(server.deleteMessage).mockRejectedValueOnce(new ApiError('not yours', 'unknown', 403))
  store().receiveMessage('c', heard('2'))
  await expect(store().deleteMessage('c', '2')).rejects.toThrow('not yours')
  store().replaceConversations([chat(['1', '2'])])
  expect(texts()).toEqual([])
})

test('the next user sees nothing of the last one, late replies included', async () => {
  const reply = delayedReply()
  store().sendMessage('c', 'a')
  await useAuth.getState().logout()
  expect(store().conversations).toEqual([])
  // The next user has a conversation with the same id, so a late answer would find a place to land
  // if the delivery still counted.
  store().replaceConversations([chat(['1'])])
  await reply()
  expect(texts()).toEqual(['1'])
})

/**
 * Puts a user straight into the session, without a login on the server.
 */
const signIn = (id: string) => useAuth.setState({user: {id, nickname: id} as UserProfile})

test('what somebody wrote and chose outlives the app, and is nobody else’s', async () => {
  signIn('one')
  store().replaceConversations([chat(['1'])])
  store().togglePin('c')
  store().deleteNotice('n')
  // No answer is no refusal: the message stays "sending" and is kept for the next start.
  jest.mocked(server.postMessage).mockRejectedValueOnce(new ApiError('no answer', 'network'))
  store().sendMessage('c', 'a')
  await settled()
  expect(texts()).toEqual(['1', 'a sending'])
  const sentAs = jest.mocked(server.postMessage).mock.lastCall?.[1].clientMessageId

  await useAuth.getState().logout()
  signIn('two')
  // The same list as the first user had. A pin or an unsent message could only come from what was
  // left on the device.
  store().replaceConversations([chat(['1'])])
  store().resumeSending()
  expect([shown()?.pinned, store().deletedNoticeIds, texts()]).toEqual([undefined, [], ['1']])

  await useAuth.getState().logout()
  signIn('one')
  store().replaceConversations([chat(['1'])])
  // What was kept is back in the conversation even before sending is taken up again.
  expect([shown()?.pinned, store().deletedNoticeIds, texts()]).toEqual([true, ['n'], ['1', 'a sending']])
  const reply = delayedReply()
  store().resumeSending()
  await settled()
  await reply()
  expect(texts()).toEqual(['1', 'a sent'])
  // Both tries carry one id, so the message can be recognised if the first did arrive and only its
  // answer was lost.
  expect(jest.mocked(server.postMessage).mock.lastCall?.[1].clientMessageId).toBe(sentAs)

  // Nothing is left to send at the next start.
  jest.mocked(server.postMessage).mockClear()
  await useAuth.getState().logout()
  signIn('one')
  store().resumeSending()
  expect(server.postMessage).not.toHaveBeenCalled()
})

// The note is read right after sending, before the copy is finished, and is written back after it.
// That leaves what an app leaves behind when it ends between the two: a copy, and a note that
// doesn't name it.
test('a recording is sent from its copy where the app closed before the message knew of it', async () => {
  signIn('one')
  store().replaceConversations([chat(['1'])])
  writeFile(cacheFile('voice.m4a'), 'who has a tractor')
  jest.mocked(server.uploadVoiceMessage).mockReturnValue(new Promise(() => {}))
  store().sendVoiceMessage('c', cacheFile('voice.m4a'), 2)
  const home = documentFile('one/unsent-messages')
  const note = `${home}/${listFolder(home)[0]}/message.json`
  const atFirst = readText(note)
  await settled()
  writeFile(note, atFirst)
  // With the original gone, only the copy can still supply the words.
  deleteFile(cacheFile('voice.m4a'))

  await useAuth.getState().logout()
  signIn('one')
  jest.mocked(server.uploadVoiceMessage).mockClear()
  store().resumeSending()
  await settled()
  const [address = ''] = jest.mocked(server.uploadVoiceMessage).mock.lastCall ?? []
  expect(readText(address)).toBe('who has a tractor')
  // The upload is never answered, so the recording would still wait when a later test signs in as
  // "one".
  deleteFile(home)
})

// Each start logs out, signs somebody in, brings the same list of two messages and takes up the
// deletions that are left.
test('what was deleted without a signal stays away, and only its owner tells the server later', async () => {
  const list = () => store().replaceConversations([chat(['1', '2'])])
  const start = async (id: string) => {
    await useAuth.getState().logout()
    signIn(id)
    list()
    store().resumeDeleting()
    tellLineBack()
    await settled()
    return [texts(), jest.mocked(server.deleteMessage).mock.calls]
  }
  signIn('one')
  list()
  jest.mocked(server.deleteMessage).mockRejectedValueOnce(new ApiError('no answer', 'network'))
  // Not awaited, because only the state that the failed try leaves behind matters here.
  void store().deleteMessage('c', '1')
  await settled()
  jest.mocked(server.deleteMessage).mockClear()
  expect(await start('two')).toEqual([['1', '2'], []])
  expect(await start('one')).toEqual([['2'], [['c', '1']]])
  // The calls aren't cleared between the starts, so the same single call means that nothing was
  // told again. Once the server has been told, its list counts, and "1" shows again because this
  // list still has it.
  expect(await start('one')).toEqual([['1', '2'], [['c', '1']]])
})

test('a photo outlives an app that was ended behind the camera, and goes where it was meant to', async () => {
  signIn('one')
  store().replaceConversations([chat(['1'])])
  const sent = () => shown()?.messages.flatMap(({attachments = []}) => attachments.map(({name}) => name))
  const take = (name: string, content: string) => writeFile(cacheFile(`ImagePicker/${name}.jpg`), content)
  noteCamera('c')
  // An empty file is no photo, so nothing is sent for it.
  take('left the camera', '')
  store().resumeSending()
  expect(sent()).toEqual([])
  noteCamera('c')
  take('field', 'a field')
  // The camera has not answered, and the app starts anew.
  store().resumeSending()
  store().resumeSending()
  expect(sent()).toEqual(['field.jpg'])

  // Noted without a conversation, so there is nowhere to put the photo, and the user is asked to
  // take another.
  noteCamera()
  take('refund', 'a broken pump')
  store().resumeSending()
  expect(showDialog).toHaveBeenCalledWith('请再拍一次照片', expect.any(String))
  noteCamera('c')
  take('secret', 'of the first')
  // Nobody has logged out, so the list is still that of the first user. A photo sent for the wrong
  // person would show up in it as a second name.
  signIn('two')
  store().resumeSending()
  expect(sent()).toEqual(['field.jpg'])
})

// The film is one megabyte over the limit and comes back from preparing just as large. Delivery
// then throws before it uploads anything, which counts as a failure and not as a reason to try
// again.
test('a film that stays too large is not sent, and says so', async () => {
  const film = {
    id: 'v',
    type: 'video' as const,
    name: '丰收.mp4',
    uri: 'file:///film.mp4',
    size: 101 * 1024 * 1024,
  }
  store().sendAttachments('c', [film])
  await settled()
  expect(texts()).toEqual(['1', ' failed'])
  expect(showDialog).toHaveBeenCalledWith('文件过大', '丰收.mp4 超过 100 MB，暂时无法发送。')
  expect(server.uploadAttachment).not.toHaveBeenCalled()
})

test('another device can delete and read', () => {
  const now = Date.now()
  // The second argument is the time at which the list was asked for. It lies after `now`, so the
  // first page below is older than this list.
  store().replaceConversations([chat(['1', '2', '3'], {unread: 2})], now + 1)
  store().receiveMessage('c', heard('4'))
  store().hearOfReading('c', ['1', '2', '3'])
  // Two were unread and "4" makes it three. The news covers the two, and one that was read before,
  // so one is left.
  expect(shown()?.unread).toBe(1)
  // Asked for before the fourth message came, then after it.
  const page = {messages: [heard('1'), heard('2')], nextCursor: null}
  // This page was asked for before the list and before "4", so its lack of "3" and "4" proves
  // nothing. It carries no status either, but what was read stays read.
  store().mergeMessagePage('c', page, {askedAt: now})
  expect(texts()).toEqual(['1 read', '2 read', '3 read', '4'])
  // Asked for ten seconds later, the same page should have had both, so now they count as deleted.
  store().mergeMessagePage('c', page, {askedAt: now + 10000})
  expect(texts()).toEqual(['1 read', '2 read'])
})

// The count is of what others wrote. News about my own message changes its status and leaves the
// count alone.
test('others reading mine leaves what I have not read', () => {
  store().replaceConversations([chat(['1'], {unread: 1})])
  store().receiveMessage('c', {...heard('2'), sender: 'self', status: 'sent'})
  store().hearOfReading('c', ['2'])
  expect([shown()?.unread, texts()]).toEqual([1, ['1', '2 read']])
})

test('what was asked for before a chat was emptied does not come back', async () => {
  // One millisecond back, so that it lies before the emptying even if all this happens within the
  // same millisecond.
  const askedAt = Date.now() - 1
  store().mergeMessagePage('c', {messages: [heard('3')], nextCursor: 'older'}, {askedAt})
  await store().clearMessages('c')
  // Three late answers could each bring the messages back: an older page, the newest page and the
  // list. All were asked for before the emptying.
  store().mergeMessagePage('c', {messages: [heard('2')], nextCursor: null}, {askedAt, cursor: 'older'})
  store().mergeMessagePage('c', {messages: [heard('2')], nextCursor: null}, {askedAt})
  store().replaceConversations([chat(['2'])], askedAt)
  expect(texts()).toEqual([])
})

test('a chat that the server does not delete is there again', async () => {
  jest.mocked(server.deleteConversation).mockRejectedValueOnce(new Error('no signal'))
  // Kept without waiting, to see that the conversation is gone at once. When the server fails,
  // both its place and its messages return.
  const deletion = store().deleteDirect('c')
  expect(shown()).toMatchObject({hidden: true, messages: []})
  await expect(deletion).rejects.toThrow()
  expect(shown()).toMatchObject({hidden: false, messages: [{id: '1'}]})
})

// Pinned and archived hold whatever is written. Hidden and read hold only while the last message
// heard is still "1", so when "2" comes the server's own values count again.
test.each<[string, () => void, Partial<Conversation>, Partial<Conversation>]>([
  // What holds for the same list again, and once the other side has written.
  ['pinned', () => store().togglePin('c'), {pinned: true}, {pinned: true}],
  ['archived', () => store().archive('c'), {archived: true}, {archived: true}],
  ['hidden', () => store().hideDirect('c'), {hidden: true}, {hidden: undefined}],
  ['read', () => store().markRead('c'), {unread: 0}, {unread: 3}],
])('a conversation stays %s over the next list', (_, act, same, news) => {
  const listed = {completed: true, unread: 2}
  store().replaceConversations([chat(['1'], listed)])
  act()
  store().replaceConversations([chat(['1'], listed)])
  expect(shown()).toMatchObject(same)
  store().replaceConversations([chat(['1', '2'], {...listed, unread: 3})])
  expect(shown()).toMatchObject(news)
})

// "new" is in no list yet, so the first list may simply be older than it. "c" was listed before,
// so its absence from the second list means that it is gone, and it has nothing unsent that would
// keep it.
test('a conversation that was opened meanwhile outlives a late list, one that the server dropped does not', () => {
  store().upsertConversation({...chat(['1']), id: 'new'})
  store().replaceConversations([chat(['1'])])
  expect(store().conversations.map(({id}) => id)).toEqual(['c', 'new'])
  store().replaceConversations([{...chat(['1']), id: 'new'}])
  expect(store().conversations.map(({id}) => id)).toEqual(['new'])
})

test('forwards only what the others can read, into open conversations', () => {
  jest.mocked(server.postMessage).mockResolvedValue({...heard('9'), sender: 'self'})
  const {forwardMessage, forwardMergedMessages} = store()
  const group = {...chat(['1', '2']), id: 'g'}
  store().upsertConversation(group)
  // A message that failed and a call are passed over without an error, so the conversation stays
  // as it was.
  forwardMessage('c', {...heard('3'), status: 'failed'})
  forwardMessage('c', {...heard('3'), callType: 'voice'})
  expect(texts()).toEqual(['1'])

  expect(() => forwardMergedMessages('c', 'g', ['1', 'unknown'])).toThrow('请选择 1 至 100 条有效消息。')
  // The target comes first, then the source. The ids are out of order and one is repeated, yet the
  // result has two messages in the order of the conversation.
  forwardMergedMessages('c', 'g', ['2', '1', '1'])
  expect(shown()?.messages[1]).toMatchObject({
    text: '[聊天记录] 2 条消息',
    mergedMessages: [{id: '1', senderName: '王德厚'}, {id: '2'}],
  })
  expect(() => forwardMessage('g', shown()!.messages[1]!)).toThrow('暂不支持再次转发')
  // A hidden conversation isn't open, so it is refused as a target, with the same words as a wrong
  // choice of messages.
  store().hideDirect('c')
  expect(() => forwardMergedMessages('c', 'g', ['1'])).toThrow('请选择 1 至 100 条有效消息。')
})
