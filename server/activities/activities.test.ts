/*
 * Runs the app's calls for community posts against a local server, switching between three demo
 * neighbours. The tests cover who sees a post and its exact place, how likes, comments and
 * notifications reach the author, and what happens on repeated or oversized publishing. `actAs`
 * decides in whose name the following calls go, so the order of switches matters. Posts and
 * follows stay between tests, so checks look for their own ids or set the state they need.
 */
import {
  addActivityComment,
  createActivity,
  deleteActivity,
  fetchActivities,
  fetchActivity,
  fetchCommunityNotices,
  recordActivityView,
  reportActivity,
  setActivityVisibility,
  toggleActivityCommentLike,
  toggleActivityLike,
  updateActivity,
} from '@/api/activities'
import {toggleFollow} from '@/api/follows'
import {deleteNotification, fetchNotifications, readNotification} from '@/api/notifications'
import {fetchPublicProfile} from '@/api/profiles'
import {actAs, useLocalServer} from '@/server/test-device/app'

useLocalServer()

const payload = {title: '', body: '今年的玉米长得真好', location: '昔阳', visibility: '公开'}
const idsOf = (posts: {id: string}[]) => posts.map(({id}) => id)

test('others read the name of a place, and only the author gets its point back', async () => {
  const point = {longitude: 113.70321, latitude: 37.61874, locationAddress: '昔阳县·河湾村 12 号'}
  await actAs('demo1')
  const {id} = await createActivity({...payload, ...point})
  expect((await fetchActivity(id)).post).toMatchObject({location: '昔阳', ...point})
  await actAs('demo2')
  const {longitude, latitude, locationAddress} = (await fetchActivity(id)).post
  expect([longitude, latitude, locationAddress]).toEqual([undefined, undefined, undefined])
})

test('a post is seen by those whom its author lets see it', async () => {
  await actAs('demo2')
  // `toggleFollow` flips whatever is there, so the present state is read first. Afterwards demo2
  // follows demo1 and demo3 does not.
  const {following} = await fetchPublicProfile('demo1')
  if (!following) await toggleFollow('demo1')
  await actAs('demo3')
  if ((await fetchPublicProfile('demo1')).following) await toggleFollow('demo1')

  await actAs('demo1')
  const {id} = await createActivity({...payload, visibility: '仅好友可见'})
  // Feed, profile and direct opening must agree on whether the post is visible. The call leaves
  // the session acting as the person asked about.
  const sees = async (person: 'demo1' | 'demo2' | 'demo3') => {
    await actAs(person)
    const inFeed = idsOf(await fetchActivities('最新')).includes(id)
    expect(idsOf((await fetchPublicProfile('demo1')).posts).includes(id)).toBe(inFeed)
    // Only a 404 counts as not seeing the post.
    const opened = await fetchActivity(id).then(
      () => true,
      ({status}) => status !== 404,
    )
    expect(opened).toBe(inFeed)
    return inFeed
  }
  const everybody = async () => [await sees('demo1'), await sees('demo2'), await sees('demo3')]
  expect(await everybody()).toEqual([true, true, false])
  // `everybody` ended with demo3, who may not see the post, so even a like gets 404.
  await expect(toggleActivityLike(id)).rejects.toMatchObject({status: 404})

  for (const [visibility, seenBy] of [
    ['private', [true, false, false]],
    ['public', [true, true, true]],
  ] as const) {
    await actAs('demo1')
    await setActivityVisibility(id, visibility)
    expect(await everybody()).toEqual(seenBy)
  }
  // The post is public by now, so demo3 can see it but not change it: 403 instead of 404.
  await expect(updateActivity(id, payload)).rejects.toMatchObject({status: 403})
  await expect(deleteActivity(id)).rejects.toMatchObject({status: 403})
  await actAs('demo1')
  // Whoever missed the answer deletes it once more.
  await deleteActivity(id)
  await deleteActivity(id)
  expect(await sees('demo1')).toBe(false)
})

// Fifteen posts of 10,000 characters make 150,000 in all. Their author still gets all of them,
// while demo1 gets fewer than twelve and finds demo2's posts among them.
test('whoever writes without an end leaves the others their feed', async () => {
  await actAs('demo3')
  const long = {...payload, body: '田'.repeat(10_000)}
  for (let count = 0; count < 15; count++) await createActivity(long)
  const countLong = async () => (await fetchActivities()).filter(({body}) => body === long.body).length
  expect(await countLong()).toBe(15)
  await actAs('demo1')
  expect(await countLong()).toBeLessThan(12)
  expect((await fetchActivities()).some(({userId}) => userId === 'demo2')).toBe(true)
})

test('neighbours answer a post, and its author hears of it once', async () => {
  await actAs('demo1')
  const {id} = await createActivity(payload)
  await actAs('demo2')
  // On, off and on again leaves one like, and the list below must hold one notification for it,
  // not two.
  expect(await toggleActivityLike(id)).toEqual({liked: true, likes: 1})
  expect(await toggleActivityLike(id)).toEqual({liked: false, likes: 0})
  expect(await toggleActivityLike(id)).toEqual({liked: true, likes: 1})
  await addActivityComment(id, '  收成好！ ')
  await recordActivityView(id)
  await reportActivity(id, '内容不实')

  await actAs('demo1')
  const {post, comments} = await fetchActivity(id)
  // `liked` is about the reader: demo1 sees one like but has not given it. A post written just now
  // already reads as one minute old.
  expect(post).toMatchObject({likes: 1, liked: false, comments: 1, views: 1, time: '1 分钟前'})
  expect(comments).toMatchObject([{name: '李秀兰', avatar: '李', content: '收成好！', likes: 0}])
  expect(await toggleActivityCommentLike(comments[0]?.id ?? '')).toEqual({liked: true, likes: 1})

  const about = async () => (await fetchNotifications()).filter(({targetId}) => targetId === id)
  const news = await about()
  // The array has to match in length as well, so the view and the report bring the author no
  // notification.
  expect(news).toMatchObject([
    {type: 'comment', body: '收成好！', actorId: 'demo2', read: false},
    {type: 'like', actorName: '李秀兰', read: false},
  ])
  await readNotification(news[0]?.id ?? '')
  await deleteNotification(news[1]?.id ?? '')
  expect(await about()).toMatchObject([{type: 'comment', read: true}])
})

test('a publish that is tried again makes no second post, and keeps its media', async () => {
  await actAs('demo1')
  const picture = {mediaType: 'image' as const, mediaUrl: '/media/demo/portrait-01.jpg'}
  const photos = {...payload, ...picture, mediaItems: [picture, {...picture, mediaType: 'live' as const}]}
  const first = await createActivity(photos, 'publish-1')
  // The same key gives back the first post, while the call without a key further down makes a new
  // one.
  expect(await createActivity(photos, 'publish-1')).toEqual(first)
  expect(first.media).toHaveLength(2)
  expect(first.image).toMatch(/^http.*portrait-01\.jpg$/)
  expect((await createActivity(photos)).id).not.toBe(first.id)

  // A path on the phone means nothing to others, so a file that was not uploaded is refused.
  const onPhone = {...picture, mediaUrl: 'file:///cache/photo.jpg'}
  await expect(createActivity({...payload, mediaItems: [onPhone]})).rejects.toMatchObject({status: 400})
  const endless = Array.from({length: 2000}, () => picture)
  await expect(createActivity({...payload, mediaItems: endless})).rejects.toMatchObject({status: 413})
  // An update without `mediaItems` clears the pictures instead of keeping them.
  expect((await updateActivity(first.id, payload)).media).toEqual([])
})

test('notices of the county are found by their words', async () => {
  await actAs('demo1')
  const notices = await fetchCommunityNotices()
  expect(notices.length).toBeGreaterThan(1)
  // Takes the second notice, because a search that just returned the first would otherwise pass.
  // The spaces around the title must not matter.
  const wanted = notices[1]
  expect(await fetchCommunityNotices(` ${wanted?.title} `)).toEqual([wanted])
})
