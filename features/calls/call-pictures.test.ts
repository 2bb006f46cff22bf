/*
 * Runs callPictures over a table of members and switches, and compares the streams it puts in the
 * large, the small and the only place.
 */
import type {RoomMember} from '@/platform/calls/media-room'
import {callPictures} from './call-pictures'

/**
 * Plain strings pass for streams here, because callPictures hands them on without using them.
 */
const mine = 'mine' as unknown as MediaStream
const theirs = 'theirs' as unknown as MediaStream
const screen = 'screen' as unknown as MediaStream
const me = {identity: 'me', isLocal: true, isReachable: true, microphone: true}
const other = {identity: 'other', isLocal: false, isReachable: true, microphone: true}

// Each row holds a name, the members, isCameraOn, isSwapped and the expected streams. In 'mine
// just switched off' the member still has a camera stream, yet nothing may be shown.
test.each<[string, RoomMember[], boolean, boolean, (MediaStream | undefined)[]]>([
  [
    'both cameras',
    [
      {...me, camera: mine},
      {...other, camera: theirs},
    ],
    true,
    false,
    [theirs, mine, theirs],
  ],
  [
    'both, swapped',
    [
      {...me, camera: mine},
      {...other, camera: theirs},
    ],
    true,
    true,
    [mine, theirs, theirs],
  ],
  ['only mine', [{...me, camera: mine}, other], true, false, [mine, undefined, mine]],
  ['mine just switched off', [{...me, camera: mine}, other], false, true, [undefined, undefined, undefined]],
  [
    'a shared screen',
    [
      {...me, camera: mine},
      {...other, screen},
    ],
    true,
    false,
    [mine, undefined, screen],
  ],
])('with %s', (_, members, isCameraOn, isSwapped, expected) => {
  // A place without a picture counts as undefined, so an empty small one can be expected too.
  const {large, small, only} = callPictures(members, isCameraOn, isSwapped)
  expect([large, small, only].map((picture) => picture?.stream)).toEqual(expected)
})
