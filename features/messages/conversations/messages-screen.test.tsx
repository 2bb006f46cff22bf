/*
 * Renders the whole messages screen over mocked requests and checks the words on its rows, their
 * order, and what a search without a hit shows. The answers are set before rendering, and the
 * first lookup waits for them; the later ones read what is then on the screen.
 */
import {FlashList} from '@shopify/flash-list'
import {QueryClientProvider} from '@tanstack/react-query'
import {fireEvent, render, screen} from '@testing-library/react-native'
import type {ReactNode} from 'react'
import {fetchConversations, hasRemoteMessaging} from '@/api/messages'
import {fetchNotifications} from '@/api/notifications'
import type {Conversation} from '@/api/schema/conversation'
import type {ChatMessage} from '@/api/schema/message'
import {queryClient} from '@/api/wire/query-client'
import {MessagesScreen} from './messages-screen'

// Jest lifts these calls above the imports, so the screen already gets the mocks when it loads.
jest.mock('@/api/messages')
jest.mock('@/api/notifications')
// Jest makes no worklets of the library's own gestures.
jest.mock('react-native-gesture-handler/ReanimatedSwipeable', () => ({
  __esModule: true,
  default: ({children}: {children: ReactNode}) => children,
}))
// There is no navigator around the screen here. It counts as focused, and effects tied to gaining
// focus do not run.
jest.mock('expo-router', () => ({
  useRouter: () => ({push: jest.fn()}),
  useFocusEffect: () => {},
  useIsFocused: () => true,
}))

/**
 * `last` overrides single fields of the one message, `changes` those of the conversation. The id
 * is also title and person, so a row can be told by it.
 */
const conversation = (id: string, last: Partial<ChatMessage>, changes: Partial<Conversation> = {}) => ({
  id,
  title: id,
  person: id,
  kind: 'direct' as const,
  messages: [{id, sender: 'other' as const, text: '', time: '2026-05-03T09:00:00+08:00', ...last}],
  ...changes,
})

test('says of each kind of last message what it is, and lifts pinned work above everything', async () => {
  // With an endless `gcTime` React Query sets no timer for clearing its cache, which could outlive
  // the test.
  queryClient.setDefaultOptions({queries: {gcTime: Infinity, retry: false}})
  jest.mocked(hasRemoteMessaging).mockReturnValue(true)
  jest
    .mocked(fetchNotifications)
    .mockResolvedValue([{id: '1', type: 'like', title: '', body: '', read: false, createdAt: '2026-05-03'}])
  jest
    .mocked(fetchConversations)
    .mockResolvedValue([
      conversation('voice', {audioUri: 'a.m4a', audioDuration: 1500, urgent: true}),
      conversation('emoji', {text: '👍👍'}),
      conversation('card', {text: '[预约卡片] 理发\n5月3日\n¥88.00\ntolvane://ability-bookings/b1'}),
      conversation(
        'group',
        {text: '好', senderName: '老王'},
        {kind: 'group', members: ['a', 'b'], unread: 120},
      ),
      conversation('work', {text: '好'}, {kind: 'task', pinned: true, status: 'accepted'}),
    ])
  render(
    <QueryClientProvider client={queryClient}>
      <MessagesScreen />
    </QueryClientProvider>,
  )
  // The duration is in milliseconds: 1500 has to be read out as 2 seconds, not 1.
  expect(await screen.findByLabelText('重要语音消息，2秒')).toBeTruthy()
  for (const text of ['[预约] 理发', '老王：好', '2 人 · 群组聊天', '已接单', '120'])
    expect(screen.getByText(text)).toBeTruthy()
  expect(screen.getByLabelText('表情消息')).toBeTruthy()
  // The list recycles its rows, so only its data have the order in which they are seen.
  const rows: (Conversation | string)[] = screen.UNSAFE_getByType(FlashList).props.data
  // The pinned task was answered last and still comes before the reactions. 'voice' follows as the
  // first of the rest in the server's order, so the like has made no notice row of its own.
  const order = rows.map((row) => (typeof row === 'string' ? row : row.id))
  expect(order.slice(0, 4)).toEqual(['summary', 'work', 'reactions', 'voice'])

  // Typing a search also takes away the summary and the reactions, without which the empty text
  // could not appear.
  fireEvent.changeText(screen.getByLabelText('搜索联系人或消息内容'), 'nobody')
  expect(screen.getByText('没有找到相关消息')).toBeTruthy()
})
