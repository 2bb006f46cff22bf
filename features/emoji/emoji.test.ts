/*
 * Pins down the emoji table and the functions that tokenise, split and edit text holding its
 * emoji. The first two tests go through the table itself, so an entry that breaks the token round
 * trip fails by its id. The tables after them hold the cases where UTF-16 length and visible
 * characters differ.
 */
import {
  contentToParts,
  contentToPlainText,
  deleteBackwardAtSelection,
  emojiIdToToken,
  getEmojiOnlyIds,
  insertAtSelection,
  tokenToEmojiId,
} from './emoji-content'
import {fluentEmojis, getFluentEmoji} from './fluent-emojis'

test('the table keeps its ids, order and labels, which other devices rely on', () => {
  expect(new Set(fluentEmojis.map(({id}) => id)).size).toBe(188)
  expect([0, 107, 132, 155, 187].map((index) => fluentEmojis[index]?.id)).toEqual([
    'grinning-face',
    'thumbs-up',
    'ear-of-corn',
    'tractor',
    'dog',
  ])
  // Looking up an id is exact: a capital letter or an empty string finds nothing.
  expect(
    ['face-with-tears-of-joy', 'star-struck', 'thumbs-up', 'broken-heart', 'Tractor', ''].map(
      (id) => getFluentEmoji(id)?.label,
    ),
  ).toEqual(['face with tears of joy', 'star-struck', '点赞', 'Broken heart', undefined, undefined])
})

test('every emoji has a token of its own, which is found between other words and emoji', () => {
  for (const {id, character} of fluentEmojis) {
    const token = emojiIdToToken(id, character)
    expect(tokenToEmojiId(token)).toBe(id)
    // 🙂 carries no mark, so it stays inside the text, while two equal tokens in a row remain two
    // parts.
    expect(contentToParts(`好🙂${token}${token}呀`)).toEqual([
      {text: '好🙂'},
      {emojiId: id},
      {emojiId: id},
      {text: '呀'},
    ])
    expect(contentToPlainText(`好${token}`)).toBe(`好${character}`)
    // Position 3 is the end of the shortest possible token after 好 (1 + 1 + 1) and lies inside
    // longer ones, where the caret is first moved to the token's end.
    expect(deleteBackwardAtSelection(`好${token}`, {start: 3, end: 3}).value).toBe('好')
  }
  expect(tokenToEmojiId('🙂')).toBeUndefined()
})

test.each([
  ['😶‍🌫️ 😶❤️', ['face-in-clouds', 'face-without-mouth', 'red-heart']],
  [emojiIdToToken('fire', '🔥'), ['fire']],
  ['🔥好', []],
  ['👍🏽', []],
  ['  ', []],
])('a text of nothing but emoji: %s', (text, ids) => expect(getEmojiOnlyIds(text)).toEqual(ids))

// Positions count UTF-16 units. The flag takes 4 and the family 8, so deleting at 12 removes the
// family whole and leaves the caret at 4.
test.each([
  ['收玉米', 1, 1, '玉米', 0],
  ['收玉米', 1, 3, '收', 1],
  ['收玉米', 0, 0, '收玉米', 0],
  ['好❤️', 3, 3, '好', 1],
  ['🇨🇳👨‍👩‍👧', 12, 12, '🇨🇳', 4],
  ['👍🏽👍🏽', 8, 8, '👍🏽', 4],
])('deleting in %s from %i to %i', (text, start, end, value, caret) =>
  expect(deleteBackwardAtSelection(text, {start, end})).toEqual({
    value,
    selection: {start: caret, end: caret},
  }),
)

test('an insertion takes the place of what is selected and cuts no emoji', () => {
  expect(insertAtSelection('收玉米', '🌽', {start: 1, end: 3})).toEqual({
    value: '收🌽',
    selection: {start: 3, end: 3},
  })
  // Position 1 lies within the two units of 🔥, so both ends move to 2 and 🌽 lands behind it.
  expect(insertAtSelection('🔥', '🌽', {start: 1, end: 1}).value).toBe('🔥🌽')
})
