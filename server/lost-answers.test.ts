/*
 * Leads three demo users through a chain of changes on a local server, over a line that loses
 * answers on request, and checks that a change whose answer got lost takes effect only once. The
 * rows of changes must run in order, since each stores in known what later ones read. While a
 * change runs, snapshots of the database gather in seen: at each lost answer, after the outcome
 * and, for some rows, after asking again. They must all equal the first, and the fourth item of a
 * row names the exceptions.
 */
import {
  addAbilityServiceCategory,
  createAbility,
  createAbilityService,
  deleteAbility,
  deleteAbilityService,
  manageAbilityServiceCategories,
  moveAbilityServices,
  setAbilityLike,
  setAbilityVisibility,
  updateAbility,
  updateAbilityService,
} from '@/api/abilities'
import {deleteAbilityComment, postAbilityComment} from '@/api/ability-comments'
import {updateMyProfile} from '@/api/account'
import {
  addActivityComment,
  createActivity,
  deleteActivity,
  fetchActivity,
  reportActivity,
  setActivityPrivate,
  toggleActivityCommentLike,
  toggleActivityLike,
  updateActivity,
} from '@/api/activities'
import {
  actOnAbilityBooking,
  confirmAbilityBookings,
  payAbilityBookingForTest,
  reserveAbility,
} from '@/api/bookings'
import {updateMyBubbleStyle} from '@/api/bubble-styles'
import {createWorkCheckin} from '@/api/checkins'
import {
  acceptContract,
  approveContract,
  checkinContract,
  createContract,
  disputeContract,
  settleContract,
  submitContract,
} from '@/api/contracts'
import {registerDeviceToken, revokeDeviceToken} from '@/api/devices'
import {setFavorite} from '@/api/favorites'
import {toggleFollow} from '@/api/follows'
import {sendGift} from '@/api/gifts'
import {
  claimHometownTask,
  generateHometownPreview,
  payHometownCampaign,
  submitHometownTask,
} from '@/api/hometown'
import {purchaseKorviBeans} from '@/api/korvi-beans'
import {
  createLiveSession,
  endLiveSession,
  reportLiveSession,
  sendLiveComment,
  updateLivePlayback,
} from '@/api/live'
import {
  claimLiveTask,
  fetchLiveTaskPackages,
  payLiveTaskSponsorship,
  releaseLiveTasks,
  sponsorLiveTasks,
  submitLiveTask,
} from '@/api/live-tasks'
import {saveMyMachineryProfile} from '@/api/machinery'
import {
  clearConversation,
  deleteConversation,
  deleteMessage,
  postMessage,
  startDirectConversation,
} from '@/api/messages'
import {deleteNotification, fetchNotifications, readNotification} from '@/api/notifications'
import {actOnAbilityRefund, requestAbilityRefund, supplementAbilityRefund} from '@/api/refunds'
import {newId} from '@/api/schema/values/new-id'
import {shanghaiDay} from '@/api/schema/values/times'
import {sendOnce} from '@/api/send-once'
import {acceptTask, checkinTask, completeTask, createTask} from '@/api/tasks'
import {
  addTeamMachinery,
  approveTeamMachinery,
  deleteTeamSchedule,
  rejectTeamMachinery,
  fetchTeamMachineryRequests,
  requestTeamMachinery,
  revokeTeamMachinery,
  saveTeamAssignment,
  saveTeamSchedule,
  saveTeamWorkLog,
} from '@/api/team-tools'
import {
  checkInTeamToday,
  createTeam,
  dissolveTeam,
  fetchMyTeams,
  inviteTeamMember,
  joinTeam,
  leaveTeam,
  removeTeamMember,
  respondToTeamInvitation,
  saveTeamAnnouncement,
  searchTeam,
  updateTeamVisibility,
} from '@/api/teams'
import {createWalletOrder} from '@/api/wallet'
import {OpenEndError} from '@/api/wire/error'
import {actAs, currentServer, useLocalServer} from '@/server/test-device/app'
import {openBadLine} from '@/server/test-device/bad-line'
import {setPageOrigin} from '@/server/test-device/page-origin'
import {passTime} from '@/server/test-device/pass-time'

/**
 * The name must begin with mock: Jest lifts jest.mock above the imports and refuses a factory that
 * refers to other outer variables of this module. The list is only touched when a database is
 * opened, by which time this line has run.
 */
const mockDatabases: {prepare: (sql: string) => {all: () => unknown[]}}[] = []
jest.mock('libsql', () => {
  const Database = jest.requireActual('libsql')
  // The class itself takes the place of the module, as libsql exports its Database as a whole. It
  // works like the real one but remembers each database opened, so that village() can read the
  // records without a request over the line.
  return class extends Database {
    constructor(...settings: unknown[]) {
      super(...settings)
      mockDatabases.push(this as never)
    }
  }
})
// Both periods last a day, 86400 seconds, against the 2 seconds that pass with each lost answer,
// so what they time doesn't fall due between two snapshots.
useLocalServer({reviewSeconds: 24 * 3600, caseSeconds: 24 * 3600})

let line: Awaited<ReturnType<typeof openBadLine>>
// The loop stops once two snapshots half a second apart are the same. Changes that the server
// makes by itself would otherwise fall between two snapshots of a test and look like a request
// carried out twice. The database must be open by now: without one village() gives undefined,
// which equals the unset before, and the loop ends at once.
beforeAll(async () => {
  // What is due in the demo's village happens first.
  for (
    let before;
    before !== JSON.stringify(village());
    await new Promise((resolve) => setTimeout(resolve, 500))
  )
    before = JSON.stringify(village())
  line = await openBadLine(currentServer().origin)
  // From here on the api modules call the line instead of the server, so this must come before the
  // first test.
  setPageOrigin(line.origin)
})
afterAll(() => line.close())

/** All that the server knows, but for the answers that it keeps for whoever missed them. */
const village = () =>
  mockDatabases[0]?.prepare(`SELECT collection, id, value FROM records WHERE collection != 'answers'`).all()

/** What earlier changes have made. */
type Known = Record<string, any>
type Change = (known: Known) => Promise<unknown>

const draft = {
  title: '收秋玉米',
  content: '收玉米，两个人一起来',
  location: '昔阳县·皋落镇·车寺村',
  phone: '13800000001',
  amount: '80',
  people: '2 人',
  template: 'farm' as const,
  serviceRadiusKm: '10',
}
const contract = {...draft, template: 'contract' as const}
const post = {title: '', body: '柿子红了', location: '', visibility: 'public'}
/**
 * demo3 lists this machine in a profile, and the team changes then ask for, lend and assign it by
 * the same name and type.
 */
const machine = {machineName: '三轮车', machineType: '其他'}
const machineItems = [{...machine, ownership: '自有', description: '', imageUrls: [], videoUrls: []}]
/**
 * Worked out once, when the module loads, so that a booking asked for again has the same content
 * even past midnight.
 */
const schedule = `${shanghaiDay()} 下午`
const booking = {quantity: '1', days: '1', schedule, note: ''}
/**
 * The amount is the draft's price for quantity 1 and 1 day: 80 × 1 × 1 = 80.00.
 */
const refund = {
  amount: '80.00',
  reason: '约好的下午没有人来，活也没干。',
  reasonType: 'agreed' as const,
  noEvidenceNote: '当面说好了退，没有留下照片',
  assetIds: [],
  messageIds: [],
  platformHelp: false,
}
/**
 * With both bounds at 1.5 a task's reward has no room to vary, so 10 tasks earn 15 together. What
 * has to be paid is still read from the preview's totalAmount, not worked out here.
 */
const campaign = {
  targetScope: 'town' as const,
  regionCodes: ['西岭村 石桥镇'],
  taskCount: 10,
  rewardMin: 1.5,
  rewardMax: 1.5,
  theme: '助农推广任务包',
  anonymous: false,
  blessing: '',
}

/** As a page does it that creates something: the key stays until there is a clear answer. */
const once = <Content, Made>(content: Content, send: (content: Content, key: string) => Promise<Made>) =>
  sendOnce('once', content, send)
/**
 * Stores only what has arrived: when work fails, the await throws and known stays as it was. With
 * two lost answers the first call of 'offer' leaves known.offer unset, and the call made again
 * fills it for the rows below. A name may be filled twice: 'add to a refund' puts its answer over
 * case, so that 'refuse a refund' sends the version that came with it.
 */
const made = async (known: Known, name: string, work: Promise<unknown>) => (known[name] = await work)

/**
 * One life in the village, change by change. What flips with each call isn't called again without a look, and what only
 * prepares the next change loses no answer. What ends or pays for something is refused when it is asked for again, and some
 * things begin anew. The end of a live looks by itself whether it was done.
 *
 * Each change builds on those before it: none can be run alone, and of several red ones only the first counts.
 */
const changes: [
  who: 'demo1' | 'demo2' | 'demo3',
  what: string,
  change: Change,
  way?: 'flips' | 'prepares' | 'pays' | 'ends' | 'anew' | 'looks',
][] = [
  ['demo1', 'offer', (known) => made(known, 'offer', once(draft, createAbility))],
  ['demo1', 'change an offer', ({offer}) => updateAbility(offer.id, {title: '收秋'})],
  ['demo1', 'add a category', ({offer}) => addAbilityServiceCategory(offer.id, '秋收'), 'ends'],
  [
    'demo1',
    'change the categories',
    ({offer}) =>
      once(['秋收', '春耕'], (names, key) => manageAbilityServiceCategories(offer.id, names, ['秋收'], key)),
  ],
  [
    'demo1',
    'add a service',
    (known) =>
      made(
        known,
        'service',
        once({title: '剥玉米', duration: '半天', amount: '60'}, (service, key) =>
          createAbilityService(known.offer.id, service, key),
        ),
      ),
  ],
  ['demo1', 'change a service', ({service}) => updateAbilityService(service.id, {amount: '70'})],
  ['demo1', 'move services', ({offer, service}) => moveAbilityServices(offer.id, [service.id], '秋收')],
  ['demo1', 'delete a service', ({service}) => deleteAbilityService(service.id)],
  ['demo2', 'like an offer', ({offer}) => setAbilityLike(offer.id, true)],
  [
    'demo2',
    'comment on an offer',
    (known) =>
      made(
        known,
        'word',
        once({content: '手艺好'}, (words, requestKey) =>
          postAbilityComment(known.offer.id, {...words, requestKey}),
        ),
      ),
  ],
  ['demo2', 'delete that comment', ({offer, word}) => deleteAbilityComment(offer.id, word.id)],
  [
    'demo2',
    'book',
    (known) =>
      made(
        known,
        'booking',
        once(booking, (wish, requestKey) => reserveAbility(known.offer.id, {...wish, requestKey})),
      ),
  ],
  ['demo2', 'pay a booking', ({booking}) => payAbilityBookingForTest(booking), 'pays'],
  ['demo1', 'accept bookings', ({offer, booking}) => confirmAbilityBookings(offer.id, [booking.id])],
  ['demo2', 'end a booking', ({booking}) => actOnAbilityBooking(booking.id, 'complete')],
  [
    'demo2',
    'another booking',
    async (known) => {
      // The first booking has been completed, so the refund rows need one of their own, paid and
      // confirmed. No answer gets lost in this row, so a fresh key will do and once isn't needed.
      known.late = await reserveAbility(known.offer.id, {...booking, requestKey: newId('booking')})
      await payAbilityBookingForTest(known.late)
      // demo1 made the offer and has to confirm. There is no need to switch back, as each test
      // calls actAs for its own row.
      await actAs('demo1')
      await actOnAbilityBooking(known.late.id, 'confirm')
    },
    'prepares',
  ],
  [
    'demo2',
    'ask for a refund',
    (known) =>
      made(
        known,
        'case',
        once(refund, (wish, requestKey) => requestAbilityRefund(known.late.id, {...wish, requestKey})),
      ),
  ],
  [
    'demo2',
    'add to a refund',
    (known) =>
      made(
        known,
        'case',
        once('等到天黑也没有人来，电话也不接。', (note, key) =>
          supplementAbilityRefund(
            known.late.id,
            {
              refundId: known.case.refund.id,
              version: known.case.refund.version,
              note,
              assetIds: [],
              messageIds: [],
            },
            key,
          ),
        ),
      ),
  ],
  [
    'demo1',
    'refuse a refund',
    ({late, case: {refund}}) =>
      once('reject' as const, (step, key) =>
        actOnAbilityRefund(late.id, step, '那天下午我带着两个人来过。', refund.version, refund.id, [], key),
      ),
  ],
  ['demo1', 'hide an offer', ({offer}) => setAbilityVisibility(offer.id, false)],
  ['demo1', 'delete an offer', ({offer}) => deleteAbility(offer.id), 'ends'],

  ['demo1', 'task', (known) => made(known, 'task', once(draft, createTask))],
  ['demo2', 'keep a task', ({task}) => setFavorite(task.id, true)],
  ['demo2', 'keep it no longer', ({task}) => setFavorite(task.id, false)],
  ['demo2', 'take a task', ({task}) => acceptTask(task.id)],
  ['demo2', 'finish a task', ({task}) => checkinTask(task.id)],
  ['demo1', 'confirm a task', ({task}) => completeTask(task.id)],
  ['demo1', 'contract', (known) => made(known, 'contract', once(contract, createContract))],
  ['demo2', 'take a contract', ({contract}) => acceptContract(contract.id)],
  [
    'demo2',
    'record the start',
    ({contract: {id}}) =>
      once(
        {kind: 'contract' as const, id, type: 'start' as const, description: '到地头了'},
        createWorkCheckin,
      ),
  ],
  ['demo2', 'start', ({contract}) => checkinContract(contract.id)],
  ['demo2', 'hand in', ({contract}) => submitContract(contract.id)],
  ['demo1', 'approve', ({contract}) => approveContract(contract.id)],
  ['demo1', 'settle', ({contract}) => settleContract(contract.id)],
  ['demo1', 'another contract', (known) => made(known, 'other', createContract(contract)), 'prepares'],
  ['demo2', 'taken', ({other}) => acceptContract(other.id), 'prepares'],
  ['demo2', 'object', ({other}) => once('工钱没给', (reason, key) => disputeContract(other.id, reason, key))],

  ['demo2', 'change the profile', () => updateMyProfile({profileNote: '会掌勺'})],
  [
    'demo2',
    'choose a look',
    () => updateMyBubbleStyle({bubbleColor: 'rose', bubbleTextColor: 'white'}),
    'anew',
  ],
  ['demo2', 'follow', () => toggleFollow('demo3'), 'flips'],
  ['demo3', 'list machines', () => saveMyMachineryProfile({machineItems, publicVisible: true})],
  [
    'demo1',
    'found a team',
    (known) =>
      made(
        known,
        'team',
        once({name: '抢收队', description: '', serviceArea: '', isPublic: true}, createTeam),
      ),
  ],
  ['demo1', 'hide a team', ({team}) => updateTeamVisibility(team.id, true)],
  ['demo1', 'invite', ({team}) => inviteTeamMember(team.id, 'demo3')],
  ['demo3', 'invitations', (known) => made(known, 'mine', fetchMyTeams()), 'prepares'],
  ['demo3', 'accept an invitation', ({mine}) => respondToTeamInvitation(mine.invitations[0].id, true)],
  ['demo2', 'find a team', ({team}) => searchTeam(team.teamCode), 'prepares'],
  ['demo2', 'join', ({team}) => joinTeam(team.id)],
  ['demo1', 'announce', ({team}) => saveTeamAnnouncement(team.id, '明早六点'), 'anew'],
  ['demo3', 'check in', ({team}) => checkInTeamToday(team.id)],
  [
    'demo1',
    'plan a day',
    (known) =>
      made(
        known,
        'plan',
        once(
          {date: shanghaiDay(), title: '抢收', memberIds: ['demo3'], note: '', status: 'planned'},
          (plan, key) => saveTeamSchedule(known.team.id, plan, key),
        ),
      ),
  ],
  ['demo1', 'drop a plan', ({team, plan}) => deleteTeamSchedule(team.id, plan.id)],
  [
    'demo3',
    'log work',
    ({team}) =>
      once({date: shanghaiDay(), title: '抢收', progress: 40, note: ''}, (log, key) =>
        saveTeamWorkLog(team.id, log, key),
      ),
  ],
  [
    'demo1',
    'assign a machine',
    ({team}) =>
      once({date: shanghaiDay(), ...machine, memberId: 'demo3', note: ''}, (assignment, key) =>
        saveTeamAssignment(team.id, assignment, key),
      ),
  ],
  [
    'demo1',
    'ask for a machine',
    (known) => made(known, 'asked', requestTeamMachinery(known.team.id, {...machine, ownerId: 'demo3'})),
  ],
  [
    'demo3',
    'lend what was asked for',
    (known) => made(known, 'lent', approveTeamMachinery(known.team.id, known.asked.id)),
  ],
  ['demo3', 'take a machine back', ({team, lent}) => revokeTeamMachinery(team.id, lent.id)],
  [
    'demo1',
    'ask again',
    ({team}) => requestTeamMachinery(team.id, {...machine, ownerId: 'demo3'}),
    'prepares',
  ],
  [
    'demo3',
    'requests',
    (known) => made(known, 'requests', fetchTeamMachineryRequests(known.team.id)),
    'prepares',
  ],
  [
    'demo3',
    'refuse a machine',
    ({team, requests}) =>
      rejectTeamMachinery(
        team.id,
        requests.find((request: {status: string}) => request.status === 'pending').id,
      ),
  ],
  ['demo3', 'lend a machine', ({team}) => addTeamMachinery(team.id, machine)],
  ['demo1', 'remove a member', ({team}) => removeTeamMember(team.id, 'demo3')],
  ['demo2', 'leave', ({team}) => leaveTeam(team.id)],
  ['demo1', 'end a team', ({team}) => dissolveTeam(team.id)],

  ['demo1', 'post', (known) => made(known, 'post', once(post, createActivity))],
  ['demo1', 'change a post', ({post: {id}}) => updateActivity(id, {...post, body: '柿子都红了'})],
  ['demo2', 'like a post', ({post}) => toggleActivityLike(post.id), 'flips'],
  [
    'demo2',
    'comment on a post',
    ({post}) => once('真好看', (words, key) => addActivityComment(post.id, words, key)),
  ],
  ['demo1', 'the comment', (known) => made(known, 'detail', fetchActivity(known.post.id)), 'prepares'],
  ['demo1', 'like a comment', ({detail}) => toggleActivityCommentLike(detail.comments[0].id), 'flips'],
  ['demo2', 'report a post', ({post}) => reportActivity(post.id, '其他')],
  ['demo1', 'hide a post', ({post}) => setActivityPrivate(post.id)],
  ['demo1', 'delete a post', ({post}) => deleteActivity(post.id)],

  ['demo1', 'open a chat', (known) => made(known, 'chat', startDirectConversation('demo3'))],
  [
    'demo1',
    'a message',
    (known) => made(known, 'message', postMessage(known.chat.id, {id: newId('m'), text: '在家吗'} as never)),
    'prepares',
  ],
  ['demo1', 'delete a message', ({chat, message}) => deleteMessage(chat.id, message.id)],
  ['demo1', 'clear a chat', ({chat}) => clearConversation(chat.id)],
  ['demo1', 'delete a chat', ({chat}) => deleteConversation(chat.id)],
  ['demo1', 'notices', (known) => made(known, 'notices', fetchNotifications()), 'prepares'],
  ['demo1', 'read a notice', ({notices}) => readNotification(notices[0].id)],
  ['demo1', 'delete a notice', ({notices}) => deleteNotification(notices[0].id)],
  ['demo1', 'register a phone', () => registerDeviceToken({platform: 'android', token: 'a phone'}), 'anew'],
  ['demo1', 'forget a phone', () => revokeDeviceToken('a phone')],

  [
    'demo1',
    'go live',
    (known) =>
      made(
        known,
        'live',
        createLiveSession('打核桃').then(({session}) => session),
      ),
    'anew',
  ],
  ['demo1', 'stop a film', ({live}) => updateLivePlayback(live.id, {action: 'stop'})],
  [
    'demo2',
    'say something',
    ({live}) => once('多少钱一斤', (words, key) => sendLiveComment(live.id, words, key)),
  ],
  ['demo2', 'buy beans', () => once('beans-60', purchaseKorviBeans)],
  ['demo2', 'give a gift', ({live}) => once('gift-rice', (gift, key) => sendGift(live.id, gift, 1, key))],
  ['demo2', 'packages', (known) => made(known, 'packages', fetchLiveTaskPackages()), 'prepares'],
  [
    'demo2',
    'choose tasks',
    (known) =>
      made(known, 'chosen', sponsorLiveTasks(known.live.id, known.packages[0], true, 'county', ['140724'])),
    'prepares',
  ],
  ['demo2', 'pay for tasks', ({chosen}) => payLiveTaskSponsorship(chosen.id, chosen.amount), 'pays'],
  ['demo1', 'release tasks', ({live}) => once(3, (count, key) => releaseLiveTasks(live.id, count, key))],
  ['demo3', 'take an errand', (known) => made(known, 'errand', claimLiveTask(known.live.id))],
  ['demo3', 'do an errand', ({errand}) => submitLiveTask(errand.id, '问了怎么存放，放冰箱。')],
  ['demo2', 'report a room', ({live}) => reportLiveSession(live.id, '其他')],
  ['demo1', 'end a live', ({live}) => endLiveSession(live.id), 'looks'],
  ['demo1', 'preview', (known) => made(known, 'campaign', generateHometownPreview(campaign)), 'prepares'],
  [
    'demo1',
    'pay for a campaign',
    ({campaign}) => payHometownCampaign(campaign.id, campaign.totalAmount),
    'pays',
  ],
  ['demo2', 'take a campaign’s task', (known) => made(known, 'chore', claimHometownTask(known.campaign.id))],
  ['demo2', 'do it', ({chore}) => submitHometownTask(chore.id, '贴在村口了，三个人来问。')],
  ['demo2', 'withdraw', () => once(10, (amount, key) => createWalletOrder('withdraw', amount, key))],
]

afterAll(() => jest.restoreAllMocks())
function lose(seen: unknown[]) {
  // Taken before the clock moves, so that the snapshot shows what this attempt has left and not
  // what those 2 seconds may bring.
  seen.push(village())
  // On a weak line a repetition comes seconds later.
  passTime(2)
}

// The two counts tell apart what the api makes good by itself and what is left to the user. After
// one lost answer a change must still succeed. After two it gives up with OpenEndError, and the
// user asks again.
describe.each([1, 2])('with %i lost answers', (count) => {
  // Each count starts with nothing known and makes its own offer, team and post, so no id of the
  // first run reaches the second.
  const known: Known = {}
  // The rest parameter keeps the function's length at 0. With four plain parameters and a row of
  // three items, Jest would take the fourth for its done callback and pass one in as way.
  test.each(changes)('%s: %s', async (...[who, , change, way]) => {
    // Comes before any loss is queued, so that signing in can't use one up.
    await actAs(who)
    // Later rows need what this makes, so a rejection is left to fail the test as it stands.
    if (way === 'prepares') return change(known)
    // How many snapshots gather here depends on count and way. With one lost answer there are two.
    // With two, an ordinary row has four: two from lose, one after the outcome and one after
    // asking again. A row that flips or begins anew then has three.
    const seen: unknown[] = []
    // A payment is ordered before it is made.
    if (way === 'pays') line.losses.push(undefined)
    // The outer arrow makes the entries, the inner one is the entry itself. For a payment with two
    // lost answers the queue reads undefined, lose, lose: the order gets its answer, and both
    // losses fall on the payment.
    line.losses.push(...Array.from({length: count}, () => () => lose(seen)))
    // A failure becomes the outcome instead of ending the test, since after two lost answers it is
    // what should happen.
    const outcome = await change(known).catch((error: Error) => error)
    // Catches a second effect of a repetition that was answered, which no call of lose would see.
    seen.push(village())
    // An entry left over would mean that fewer answers were lost than planned, and the test would
    // prove less than it says. It would also strike the next row.
    expect(line.losses).toEqual([])
    // Comparing a message with 'done', rather than asking whether there is an Error, makes a
    // failing test print what went wrong.
    if (count === 1 || way === 'looks')
      expect(outcome instanceof Error ? outcome.message : 'done').toBe('done')
    else expect(outcome).toBeInstanceOf(OpenEndError)
    // After one lost answer the change has already succeeded, so there is nothing to ask again. A
    // flip is left out because a second call would turn it back: a like just given would be taken
    // away.
    if (count === 2 && way !== 'flips') {
      // The queue is empty now, so this call gets its answer. Rows that go through once send the
      // same content as before, and with it the key kept from the unanswered attempt.
      const again = await change(known).catch((error: Error) => error)
      const isRefused = way === 'pays' || way === 'ends'
      // The name of the class is compared exactly, so that neither another OpenEndError nor a
      // plain Error passes for a refusal.
      expect(again instanceof Error ? again.constructor.name : 'done').toBe(isRefused ? 'ApiError' : 'done')
      // What begins anew may well change the records, so its snapshot can't be held against the
      // others.
      if (way !== 'anew') seen.push(village())
    }
    // seen[0] dates from the first lost answer, when the server had done the work once. A later
    // snapshot that differs means that a repetition made, charged or removed something again.
    for (const later of seen) expect(later).toEqual(seen[0])
  })
})
