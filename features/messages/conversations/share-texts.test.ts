/*
 * Checks that offers and bookings can be written as message texts and read back, and that a text
 * which departs from the exact form is left as ordinary words.
 */
import {abilityShareText, bookingShareText, parseAbilityShare, parseBookingShare} from './share-texts'

test('reads a shared offer and a shared booking', () => {
  expect(parseAbilityShare('[能力分享] 修水管\n\ntolvane://abilities/a-1_B')).toEqual({
    title: '修水管',
    location: '',
    id: 'a-1_B',
  })
  expect(parseBookingShare('[预约卡片] 理发\n5月3日 上午\n¥88.00\ntolvane://ability-bookings/b1')).toEqual({
    title: '理发',
    schedule: '5月3日 上午',
    amount: '88.00',
    id: 'b1',
  })
})

// Each row breaks the form in one place: a line break at the end, a space at the front, one line
// too many, a percent sign in the id, an empty schedule.
test.each([
  '[能力分享] 修水管\n村口\ntolvane://abilities/a1\n',
  ' [能力分享] 修水管\n村口\ntolvane://abilities/a1',
  '[能力分享] 修\n水管\n村口\ntolvane://abilities/a1',
  '[能力分享] 修水管\n村口\ntolvane://abilities/a%201',
  '[预约卡片] 理发\n\n¥88.00\ntolvane://ability-bookings/b1',
])('takes %j for ordinary words', (text) => {
  expect(parseAbilityShare(text) ?? parseBookingShare(text)).toBeUndefined()
})

test('a shared offer is read as it was sent, on one line each', () => {
  // The run of \r\n becomes a single space and the ends are trimmed. The empty location keeps its
  // empty line, which the pattern needs.
  const text = abilityShareText({title: ' 修水\r\n管 ', location: '', id: 'a-1_B'})
  expect(parseAbilityShare(text)).toEqual({title: '修水 管', location: '', id: 'a-1_B'})
})

test('a shared booking is read as it was sent, also without a time', () => {
  // A blank schedule is trimmed to nothing and replaced, because the pattern wants at least one
  // character on that line.
  const text = bookingShareText({title: '理\n发', schedule: ' ', amount: '88.00', id: 'b1'})
  expect(parseBookingShare(text)).toEqual({
    title: '理 发',
    schedule: '时间待确认',
    amount: '88.00',
    id: 'b1',
  })
})
