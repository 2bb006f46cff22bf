/*
 * Checks where groups of messages start and end and which messages have the time above them. Each
 * short line becomes a message, every message of the list is asked for its grouping, and the
 * answers are drawn as brackets and bars to compare with the row.
 */
import type {ChatMessage, MessageAttachment} from '@/api/schema/message'
import {getMessageGrouping} from './message-grouping'

const image: MessageAttachment = {id: 'a', type: 'image', uri: '/media/a.jpg', name: 'a.jpg'}

/** "self 09:05 image" as a message of that day. */
function message(line: string, index: number): ChatMessage {
  // A clock with a "T" in it is taken as a whole timestamp, for rows that need another day. "now"
  // becomes a label that is no time, like that of a message still being sent.
  const [sender, clock, media] = line.split(' ')
  return {
    id: String(index),
    sender: sender as ChatMessage['sender'],
    text: media ? '' : 'text',
    attachments: media ? [image] : undefined,
    time: clock === 'now' ? '刚刚' : clock?.includes('T') ? clock : `2026-05-03T${clock}:00+08:00`,
  }
}

test.each([
  // Each row: "(" starts a group, ")" ends one, "|" has the time above it.
  ['words of one author', ['self 09:00', 'self 09:05', 'self 09:11'], '|( )  ()'],
  ['two authors', ['self 09:00', 'other 09:01'], '|() ()'],
  ['a quarter of an hour', ['self 09:00', 'self 09:15'], '|() |()'],
  ['midnight', ['self 2026-05-02T23:58:00', 'self 2026-05-03T00:01:00'], '|( |)'],
  ['a system line between', ['self 09:00', 'system 09:01', 'self 09:02'], '|() () ()'],
  ['one that is just being sent', ['self 09:00', 'self now', 'self 09:01'], '|() () |()'],
  [
    'pictures',
    ['self 09:00 image', 'self 09:01 image', 'self 09:02 image', 'self 09:03 image'],
    '|( ) |() |()',
  ],
  ['a picture after words', ['self 09:00', 'self 09:01 image'], '|( |()'],
  ['words after a picture', ['self 09:00 image', 'self 09:01'], '|() )'],
])('groups %s', (_, lines, expected) => {
  const messages = lines.map(message)
  const drawn = messages.map((_message, index) => {
    const {startsGroup, endsGroup, showTimeDivider} = getMessageGrouping(messages, index)
    return `${showTimeDivider ? '|' : ''}${startsGroup ? '(' : ''}${endsGroup ? ')' : ''}`
  })
  // Any number of spaces parts two messages, so the rows can be spaced for the eye.
  expect(drawn).toEqual(expected.split(/ +/))
})
