/*
 * Renders the picker over an in-memory key store and follows a pick from the button through the
 * query cache into storage. Two users take turns on the same store, which shows that the second
 * one's list sets the first one's aside instead of overwriting it. The closing table feeds damaged
 * or unknown stored lists straight to the reader.
 */
import {QueryClientProvider} from '@tanstack/react-query'
import {act, fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {useAuth} from '@/api/session'
import {queryClient} from '@/api/wire/query-client'
import {FluentEmojiPicker} from './fluent-emoji-picker'
import {RECENT_EMOJIS_KEY, readRecent} from './recent-emojis'

/**
 * Jest lifts the mock factory above the imports and lets it refer to outside variables only when
 * their names begin with "mock".
 */
const mockStored = new Map<string, string>()
jest.mock('@/platform/storage/key-store', () => ({
  getItemAsync: async (key: string) => mockStored.get(key) ?? null,
  setItemAsync: async (key: string, value: string) => void mockStored.set(key, value),
}))

const signIn = (id: string) => {
  // The cached list never goes stale and its key names no user, so without clearing it the next
  // user would see the last one's emoji.
  queryClient.clear()
  useAuth.setState({user: {id} as never})
}
beforeEach(() => signIn('anna'))
afterEach(() => queryClient.clear())

async function openPicker() {
  render(
    <QueryClientProvider client={queryClient}>
      <FluentEmojiPicker
        bottomInset={0}
        canDelete={false}
        canSend={false}
        onDelete={onDelete}
        onSelect={onSelect}
        onSend={jest.fn()}
      />
    </QueryClientProvider>,
  )
  // This title is in the list's header, which is drawn only once the recent emoji have been read.
  await screen.findByText('推荐')
}
const onSelect = jest.fn()
const onDelete = jest.fn()
/**
 * A recently picked emoji has two buttons of the same name. The last one is in the grid, which
 * comes after the recent row.
 */
const pick = (label: string) =>
  fireEvent.press(screen.getAllByRole('button', {name: `插入${label}表情，长按预览动画`}).at(-1)!)

test('what was picked comes first the next time, and each person has their own', async () => {
  await openPicker()
  expect(screen.queryByText('最近使用')).toBeNull()
  for (const label of ['火热', '点赞', '火热']) await act(async () => pick(label))
  expect(onSelect.mock.calls.flat()).toEqual(['fire', 'thumbs-up', 'fire'])
  // 火热 was picked twice but is kept once, moved to the front.
  await waitFor(() => expect(mockStored.get(RECENT_EMOJIS_KEY)).toBe('["fire","thumbs-up"]'))
  expect(screen.getByText('最近使用')).toBeTruthy()

  act(() => signIn('boris'))
  screen.unmount()
  await openPicker()
  expect(screen.queryByText('最近使用')).toBeNull()
  fireEvent.press(screen.getByRole('button', {name: '删除一个字符'}))
  expect(onDelete).not.toHaveBeenCalled()

  await act(async () => pick('庆祝'))
  await waitFor(() => expect(mockStored.get(RECENT_EMOJIS_KEY)).toBe('["party-popper"]'))
  // The store now belongs to boris, so anna's list must come from the key it was set aside under.
  signIn('anna')
  expect(await readRecent()).toEqual(['fire', 'thumbs-up'])
})

test.each([
  ['{', []],
  ['{"fire":1}', []],
  ['["fire","from-a-later-table","dog"]', ['fire', 'dog']],
])('a stored list %s', async (stored, ids) => {
  // The owner is written too, since the main key is read only for the user it belongs to.
  mockStored.set(RECENT_EMOJIS_KEY, stored).set(`${RECENT_EMOJIS_KEY}.owner`, 'anna')
  expect(await readRecent()).toEqual(ids)
})
