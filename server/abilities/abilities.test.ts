/*
 * Plays the life of an offer through the app's own API calls, with demo3 as its publisher and
 * demo1 as a neighbour. Each test creates a fresh offer from the shared draft and works with the
 * ids that come back, so none relies on another's records. What a call may do depends on who acted
 * last, so the switches of user are as much a part of each story as the calls. Refusals are told
 * apart by their status or by the words that the user reads.
 */
import {
  addAbilityServiceCategory,
  analyzeAbility,
  createAbility,
  createAbilityService,
  deleteAbility,
  deleteAbilityService,
  fetchAbilities,
  fetchAbility,
  fetchAbilityLike,
  fetchAbilityServices,
  fetchAbilityShareFriends,
  manageAbilityServiceCategories,
  moveAbilityServices,
  setAbilityLike,
  setAbilityVisibility,
  updateAbility,
  updateAbilityService,
} from '@/api/abilities'
import {
  deleteAbilityComment,
  fetchAbilityComments,
  fetchAbilityReviewSummary,
  postAbilityComment,
} from '@/api/ability-comments'
import {actAs, useLocalServer} from '@/server/test-device/app'

useLocalServer()

/**
 * Numbers are text, as typed: the amount '80.' comes back as '80', and '5' kilometres as 5000
 * metres. The phone number and the recording are there to prove that the public list leaves them
 * out.
 */
const draft = {
  title: '上门修水电',
  content: '灯不亮、水管漏水都能修，小毛病当天来。',
  location: '昔阳县·大寨镇·金石坡村',
  phone: '138 0000 0003',
  audioUri: '/media/uploads/said.m4a',
  amount: '80.',
  schedule: '',
  people: '',
  serviceRadiusKm: '5',
}

test('an offer is shown to everybody, changed by its publisher alone, and hidden when withdrawn', async () => {
  await actAs('demo3')
  await expect(createAbility({...draft, serviceRadiusKm: '25'})).rejects.toThrow(
    '请填写 2～20 公里的服务范围',
  )
  await expect(createAbility({...draft, amount: '面议'})).rejects.toMatchObject({status: 400})
  const {id, publication} = await createAbility(draft)
  // The draft names no template: 'repair' is worked out from its words.
  expect(publication).toMatchObject({template: 'repair', serviceRadiusMeters: 5000})

  await actAs('demo1')
  const [newest] = await fetchAbilities()
  expect(newest).toMatchObject({id, title: '上门修水电', amount: '80', publisherId: 'demo3'})
  // Searches the whole answer as text, so the phone number or the recording would be noticed in
  // whatever field it turned up.
  expect(JSON.stringify(newest)).not.toMatch(/138|said/)
  await expect(updateAbility(id, {title: '我的'})).rejects.toMatchObject({status: 403})
  expect(await setAbilityLike(id, true)).toEqual({liked: true, likes: 1})
  // Liking twice counts once, because the record's id is made of the offer and the user.
  expect(await setAbilityLike(id, true)).toEqual({liked: true, likes: 1})
  // The draft's text has 19 characters, one short of the 20 that pass as detailed, and nobody has
  // rated it yet. Two open points make 'medium'.
  expect(await analyzeAbility(id)).toMatchObject({source: 'rules', level: 'medium'})

  await actAs('demo3')
  // The count is everybody's, while `liked` is about the one who asks.
  expect(await fetchAbilityLike(id)).toEqual({liked: false, likes: 1})
  await setAbilityVisibility(id, false)
  // With `true` the list holds the user's own offers, hidden ones included.
  expect((await fetchAbilities(true))[0]).toMatchObject({id, status: 'unpublished'})
  await actAs('demo1')
  await expect(fetchAbility(id)).rejects.toMatchObject({status: 404, message: '这项服务已下架。'})
  expect((await fetchAbilities()).map((ability) => ability.id)).not.toContain(id)

  await actAs('demo3')
  await deleteAbility(id)
  await expect(fetchAbility(id)).rejects.toMatchObject({status: 404})
  // Only the shape is checked, as the friends depend on who follows whom in the demo data.
  expect(await fetchAbilityShareFriends()).toEqual(expect.any(Array))
})

test('services keep their categories in step with the offer, and an old list changes nothing', async () => {
  await actAs('demo3')
  const offer = await createAbility(draft)
  await addAbilityServiceCategory(offer.id, ' 电路 ')
  // This name counts as taken although nobody has added it.
  await expect(addAbilityServiceCategory(offer.id, '精选')).rejects.toThrow('该分类已存在')
  // The last argument is the list as the caller last saw it. It matches only because the spaces
  // around the added name were dropped.
  await manageAbilityServiceCategories(offer.id, ['水管', '电路'], ['电路'])
  // By now the offer has two categories, so a caller who still expects one is turned away and the
  // empty list isn't stored.
  await expect(manageAbilityServiceCategories(offer.id, [], ['电路'])).rejects.toMatchObject({status: 409})

  const service = {title: '换灯具', duration: '约 1 小时', amount: '60', categories: ['电路']}
  const lamp = await createAbilityService(offer.id, service)
  const pipe = await createAbilityService(offer.id, {...service, title: '修水管', categories: []})
  await expect(createAbilityService(offer.id, {...service, categories: ['没有']})).rejects.toMatchObject({
    status: 409,
  })
  // Moving adds the category to those that a service has already: the lamp keeps its first one and
  // gains a second.
  const moved = await moveAbilityServices(offer.id, [pipe.id, lamp.id], '水管')
  expect(moved.map(({categories}) => categories)).toEqual([['水管'], ['电路', '水管']])
  // The fourth argument takes services out of the category again, which leaves the lamp with its
  // first one alone.
  await moveAbilityServices(offer.id, [], '水管', [lamp.id])

  // The manage screen sends the card back as it had once read it.
  await updateAbility(offer.id, {title: '水电维修', publication: offer.publication})
  // `offer.publication` was read before there were any categories. The expected pair can match
  // only if the update above kept the stored ones.
  const {publication} = await manageAbilityServiceCategories(offer.id, ['水管'], ['水管', '电路'])
  expect(publication.serviceCategories).toEqual(['水管'])
  // A category that the offer drops goes from its services too, so the lamp ends with none.
  expect((await fetchAbilityServices(offer.id)).map(({categories}) => categories)).toEqual([['水管'], []])

  await updateAbilityService(pipe.id, {status: 'unpublished'})
  await actAs('demo1')
  // The unpublished service is still there for its publisher, but a neighbour gets only the lamp.
  expect((await fetchAbilityServices(offer.id)).map(({id}) => id)).toEqual([lamp.id])
  await expect(deleteAbilityService(lamp.id)).rejects.toMatchObject({status: 403})
})

test('comments are rated once, and replies outlive what they answer', async () => {
  await actAs('demo3')
  const {id} = await createAbility(draft)
  expect(await fetchAbilityReviewSummary(id)).toMatchObject({source: 'none', hasReviews: false})
  // The publisher's own 5 must not count: the summary below still speaks of one neighbour and an
  // average of 4.
  await postAbilityComment(id, {content: '自己先夸一句', rating: 5, requestKey: 'own'})

  await actAs('demo1')
  const opinion = {content: '说几点来就几点来，修得仔细。', rating: 4, requestKey: 'first'}
  const first = await postAbilityComment(id, opinion)
  // The same request key brings back the first comment instead of adding a second, which the total
  // at the end confirms.
  expect(await postAbilityComment(id, opinion)).toEqual(first)

  await actAs('demo3')
  const reply = {content: '谢谢，有事再叫我。', replyToId: first.id, requestKey: 'reply'}
  await expect(postAbilityComment(id, {...reply, rating: 5, requestKey: 'no'})).rejects.toMatchObject({
    status: 400,
  })
  expect(await postAbilityComment(id, reply)).toMatchObject({publisher: true, replyToName: '赵建国'})
  await expect(deleteAbilityComment(id, first.id)).rejects.toMatchObject({status: 403})
  // Praise is found by words: 说几点来 stands for punctuality and 仔细 for careful work. The reply has
  // no rating and changes nothing.
  expect(await fetchAbilityReviewSummary(id)).toMatchObject({
    score: 4,
    summary: '1 位邻居打了分，平均 4.0 分。大家提到：守时、做事仔细。',
  })

  await actAs('demo1')
  await deleteAbilityComment(id, first.id)
  const {items, total} = await fetchAbilityComments(id)
  // Three comments were stored, and one is gone.
  expect(total).toBe(2)
  expect(items[0]).toMatchObject({content: reply.content, replyToId: first.id})
  // The reply still holds the id of what it answered, but there is no longer a name to show for
  // it.
  expect(items[0]).not.toHaveProperty('replyToName')
})

test('comments come in pages, newest first', async () => {
  await actAs('demo3')
  const {id} = await createAbility(draft)
  // One more than a page of 20 holds. Each waits for the one before, so their order is certain.
  for (let n = 1; n <= 21; n++) await postAbilityComment(id, {content: `第 ${n} 条`, requestKey: `page ${n}`})
  const first = await fetchAbilityComments(id)
  expect(first).toMatchObject({total: 21, hasMore: true})
  expect(first.items[0]?.content).toBe('第 21 条')
  // The offset is the number of comments read so far, here 20, which leaves the very first one.
  const last = await fetchAbilityComments(id, first.items.length)
  expect([last.hasMore, ...last.items.map(({content}) => content)]).toEqual([false, '第 1 条'])
})
