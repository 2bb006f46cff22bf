/*
 * Checks that a waiting draft, brought up to date with its post, keeps the field edited in it and
 * follows the post in the others.
 */
import type {ActivityPost} from '@/api/activity-post'
import {broughtUpToDate, draftOfPost} from './post-draft'

const post = {
  id: '1',
  title: '赶集',
  body: '初八',
  location: '昔阳',
  tags: [],
  visibility: 'public',
  media: [{type: 'image', url: 'https://media.test/1'}],
} as unknown as ActivityPost

test('changes that waited leave alone what was changed elsewhere meanwhile', () => {
  // Only the body differs from the post, so it alone must survive.
  const waiting = {...draftOfPost(post), body: '初九'}
  const elsewhere = {...post, title: '赶大集', body: '初十', visibility: 'private', media: []} as ActivityPost
  // The JSON round trip stands for a draft that was stored as text.
  const now = broughtUpToDate(JSON.parse(JSON.stringify(waiting)), draftOfPost(elsewhere))
  expect(now).toMatchObject({title: '赶大集', body: '初九', visibility: '仅自己可见', media: []})
  // The next time it is compared with the newer post.
  expect(broughtUpToDate(now, draftOfPost(post))).toMatchObject({
    title: '赶集',
    body: '初九',
    visibility: '公开',
  })
})
