/*
 * Builds sample live rooms, three that have ended and two that still run, with visits, comments,
 * gifts, sponsorships and tasks. seedLive derives one time span per room from its minutes, and the
 * helper during spreads events across that span. The same helper is handed to seedTasks, so that
 * sponsorships and answers fall inside the room's opening time. Tasks move through their states in
 * a fixed order there: bought, then released, then completed, and each step reads what the one
 * before it stored.
 */
import type {NewSponsorship} from '@/api/schema/live-task'
import {gifts, openGifts} from '@/server/live/gifts'
import {openLiveComments} from '@/server/live/live-routes'
import {openLiveVisits} from '@/server/live/live-rules'
import {openLiveSessions, tasksEndOf} from '@/server/live/live-sessions'
import {openSponsorships, tasksBoughtBy, termsOf} from '@/server/live/live-sponsorships'
import {openLiveTasks} from '@/server/live/live-task-rules'
import type {Server} from '@/server/server'
import {minutesAgo} from './days'
import {people, personNamed, spoken} from './people'

/**
 * The picked fields go on to termsOf. The sponsor's name is taken out first and becomes an id, and
 * seedTasks fills in missing region codes and anonymity.
 */
type Sponsor = Pick<NewSponsorship, 'rewardTier' | 'taskCount' | 'targetScope'> & {
  by: string
  regionCodes?: string[]
  anonymous?: boolean
}
type DemoRoom = {
  by: string
  title: string
  /** In minutes; a room without a length still runs. */
  startedAgo: number
  /**
   * Leaving this out decides several things at once: the status is 'live', there is no end time,
   * and no end of tasks is scheduled.
   */
  length?: number
  /** How many neighbours have come by, and how many are there now. */
  viewers: number
  online?: number
  /** What its host shows, in a loop. */
  film?: string
  /** How often a video was shown, and for how many seconds in all. */
  videos?: [number, number]
  /** The video that it shows now, over and over. */
  inserted?: {url: string; title: string; seconds: number}
  /** "name：words", oldest first. */
  comments: string[]
  gifts: [name: string, code: string, quantity?: number][]
  sponsors: Sponsor[]
  /**
   * How many of the bought tasks are opened for claiming. It must cover the answers in done,
   * because only available tasks can be completed.
   */
  released: number
  /** Who did a task, with what they wrote about it, and perhaps with its reward. */
  done: [name: string, answer: string, reward?: number][]
}

const DAY_MINUTES = 24 * 60

/** Oldest first. */
const rooms: DemoRoom[] = [
  {
    by: '曹红霞',
    title: '静阳村西红柿，自然熟的才叫甜',
    startedAgo: 9 * DAY_MINUTES + 150,
    length: 96,
    viewers: 14,
    videos: [1, 75],
    comments: [
      '赵爱英：这柿子颜色真正',
      '武丽娟：拉货路过能停车不？给我留两箱',
      '曹红霞：能停，大棚门口就是',
      '李秀兰：做西红柿酱要沙瓤的',
      '曹红霞：三号棚的就是沙瓤',
    ],
    gifts: [
      ['李浩然', 'pumpkin'],
      ['武丽娟', 'apple-basket', 2],
    ],
    sponsors: [{by: '武丽娟', rewardTier: '2-5', taskCount: 10, targetScope: 'county'}],
    released: 10,
    done: [
      ['赵建国', '转给了在阳泉的表弟，他说自然熟的城里买不着，要了一箱。', 4.2],
      ['李秀兰', '我家做法：烫皮切块，加盐熬两个钟头，装瓶能吃到腊月。'],
      ['陈静', '问的是怎么寄不压坏，红霞姐说用蛋托，一层一层隔开。'],
      ['张桂花', '推荐语：不催红，不打蜡，掰开一嘴沙。'],
    ],
  },
  {
    by: '赵建国',
    title: '河湾村秋收，看老刘的收割机下地',
    startedAgo: 6 * DAY_MINUTES + 200,
    length: 134,
    viewers: 16,
    videos: [2, 148],
    comments: [
      '孙翠萍：这机器拐弯真利索',
      '马福顺：今年棒子长得匀',
      '王德厚：场院的灯我给换成亮的了',
      '刘根山：还有二十亩，晌午能完',
      '李秀兰：饭好了，桥边集合',
      '郭晓磊：大哥，玉米面卖不卖？',
      '赵建国：卖，两块五一斤，自家石磨磨的',
    ],
    gifts: [
      ['孙翠萍', 'corn', 3],
      ['李浩然', 'tractor'],
      ['马福顺', 'rice', 6],
      ['武丽娟', 'straw-hat'],
    ],
    sponsors: [
      {by: '赵建国', rewardTier: '2-5', taskCount: 10, targetScope: 'county'},
      {by: '李浩然', rewardTier: '2-5', taskCount: 50, targetScope: 'mixed', regionCodes: ['140724100']},
    ],
    released: 40,
    done: [
      ['李秀兰', '玉米面在我家是贴饼子，面要用开水烫一半，底下炖豆角。', 2.5],
      ['郭晓磊', '问了玉米面怎么保存，赵哥说装坛子，放阴凉处，别放冰箱。'],
      ['白月娥', '转给外甥女了，她说城里的玉米面没有这个香。'],
      ['杨美兰', '包装建议：五斤一袋，写上磨面的日子。'],
      ['宋志远', '推荐语：当天磨当天发，血糖高的人也能吃几口。'],
      ['乔志强', '转到工地群里，三个人问地址。'],
      ['韩老五', '我家是煮糊糊，放一把小米，稠得立筷子。'],
    ],
  },
  {
    by: '孙翠萍',
    title: '北岩苹果开园第一天，先尝后买',
    startedAgo: 7 * 60,
    length: 105,
    viewers: 15,
    videos: [1, 52],
    comments: [
      '赵爱英：脆不脆？',
      '孙翠萍：您听这声儿',
      '李浩然：镜头拉近点，让大家看看果面',
      '曹红霞：今年个头比去年大',
      '赵建国：给我留一箱，下午骑车过去拿',
      '孙翠萍：给您挑朝阳那面的',
    ],
    gifts: [
      ['赵爱英', 'apple-basket', 3],
      ['郭晓磊', 'apple-basket'],
      ['李浩然', 'straw-hat'],
    ],
    sponsors: [
      {
        by: '曹红霞',
        anonymous: true,
        rewardTier: '1-2',
        taskCount: 50,
        targetScope: 'town',
        regionCodes: ['140724102'],
      },
    ],
    released: 20,
    done: [
      ['张桂花', '转给跳舞的姐妹了，她们要拼六箱。'],
      ['马福顺', '推荐语：咬一口，汁水顺着手腕流。'],
      ['杨美兰', '我家切片晒干，冬天泡水喝。'],
      ['白月娥', '建议箱子侧面开两个孔，透气，苹果不捂。'],
    ],
  },
  {
    by: '曹红霞',
    title: '大棚辣椒现摘现称，想看哪一垄您说话',
    startedAgo: 24,
    viewers: 8,
    online: 6,
    film: 'host-peppers.webm',
    inserted: {url: '/media/films/film-to-market.mp4', title: '从梯田到集市', seconds: 36},
    videos: [1, 40],
    comments: [
      '李秀兰：有没有不太辣的，给孩子炒肉',
      '曹红霞：东边这两垄是甜椒',
      '刘根山：辣的给我来五斤，腌一缸',
      '杨美兰：红霞，苗还有没有？',
      '曹红霞：苗开春再来拿，给你留着',
    ],
    gifts: [
      ['杨美兰', 'rice', 9],
      ['刘根山', 'hoe'],
    ],
    sponsors: [{by: '李浩然', rewardTier: '1-2', taskCount: 10, targetScope: 'county_seat'}],
    released: 10,
    done: [['杨美兰', '问了甜椒能放几天，红霞说不洗、装纸袋，放一个礼拜没问题。']],
  },
  {
    by: '李浩然',
    title: '站前路山货棚：现场砸核桃，坏一个赔一斤',
    startedAgo: 47,
    viewers: 15,
    online: 11,
    film: 'host-walnuts.webm',
    videos: [1, 64],
    comments: [
      '马福顺：这是我家后山的核桃',
      '李浩然：马叔说得对，教场村的，薄皮',
      '赵爱英：砸十个看看',
      '李浩然：好，您数着',
      '陈静：十个全是满仁',
      '武丽娟：明天去太原，能捎货，一箱十块',
      '白月娥：小伙子手别砸着',
      '张桂花：我要五斤，晚上跳舞时给我带来',
    ],
    gifts: [
      ['赵爱英', 'corn', 2],
      ['陈静', 'straw-hat'],
      ['马福顺', 'granary'],
      ['武丽娟', 'tractor'],
      ['张桂花', 'rice', 3],
    ],
    sponsors: [
      {by: '李浩然', rewardTier: '2-5', taskCount: 10, targetScope: 'county'},
      {
        by: '武丽娟',
        rewardTier: '2-5',
        taskCount: 50,
        targetScope: 'mixed',
        regionCodes: ['140724100', '140724101'],
      },
      {by: '陈静', anonymous: true, rewardTier: '5-10', taskCount: 10, targetScope: 'county_seat'},
    ],
    released: 30,
    done: [
      ['张桂花', '转给大寨的妹妹了，她说过年走亲戚正好。'],
      ['白月娥', '推荐语：一捏就开，老人也能吃。'],
      ['赵爱英', '我家核桃仁炒香拌红糖，包糖包子。'],
      ['宋志远', '问了怎么挑，浩然说掂着沉、摇着不响的好。'],
      ['韩老五', '建议装布袋，不返潮。'],
    ],
  },
]

export function seedLive(server: Server) {
  const {records, schedule} = server
  // Leaves out the accounts whose id starts with 'demo', which are the three that can sign in.
  // They may still comment, give or sponsor below, but no visit is stored for them.
  const neighbours = people.filter(({id}) => !id.startsWith('demo'))

  for (const [number, room] of rooms.entries()) {
    const id = `demo-live-${number + 1}`
    const {startedAgo, length, viewers, online = 0, videos: [inserts, seconds] = [0, 0]} = room
    // Minutes from the end of the room until now, or 0 while it runs. With count events, during
    // cuts the span into count + 1 equal parts, so none falls on the very start or end. A room
    // opened 24 minutes ago with five comments gets them 20, 16, 12, 8 and 4 minutes ago.
    const endedAgo = length === undefined ? 0 : startedAgo - length
    /** Spreads what happened over the time that the room was open. */
    const during = (index: number, count: number) =>
      minutesAgo(startedAgo - ((startedAgo - endedAgo) * (index + 1)) / (count + 1))
    const hostUserId = personNamed(room.by).id

    // The peak is estimated as four fifths of the viewers, but never below the number online now:
    // 15 viewers with 11 online give 12. The playback fields are filled only for a room with an
    // inserted video, whose playback starts with the room itself. Seconds shown are stored as
    // milliseconds, so 40 become 40000.
    const session = openLiveSessions(records).put({
      id,
      hostUserId,
      title: room.title,
      film: room.film,
      status: length === undefined ? 'live' : 'ended',
      startedAt: minutesAgo(startedAgo),
      endedAt: length === undefined ? undefined : minutesAgo(endedAgo),
      peakOnlineCount: Math.max(online, Math.round(viewers * 0.8)),
      playbackInsertCount: inserts,
      playbackUrl: room.inserted?.url,
      playbackTitle: room.inserted?.title,
      playbackPlaying: Boolean(room.inserted),
      playbackStartedAt: room.inserted && minutesAgo(startedAgo),
      repeatsAfterSeconds: room.inserted?.seconds,
      playbackPositionSeconds: 0,
      playbackVolume: 1,
      playedMs: seconds * 1000,
    })
    // The host does not count as a visitor of the room. The slice takes at most the wanted number,
    // so fewer visits are stored when fewer neighbours remain.
    const audience = neighbours.filter((person) => person.id !== hostUserId).slice(0, viewers)
    // Room and user together form the id, which gives one visit per person and room. The first
    // ones up to online are still watching; in an ended room online is 0, so nobody is.
    for (const [index, {id: userId}] of audience.entries())
      openLiveVisits(records).put({id: `${id} ${userId}`, sessionId: id, userId, watching: index < online})

    for (const [index, comment] of room.comments.entries()) {
      const {speaker, words} = spoken(comment)
      openLiveComments(records, id).put({
        id: `${id}-comment-${index + 1}`,
        userId: speaker.id,
        name: speaker.nickname,
        content: words,
        createdAt: during(index, room.comments.length),
      })
    }
    for (const [index, [name, code, quantity = 1]] of room.gifts.entries()) {
      // The list names gifts by code, and the id, name and price come from the catalogue. An
      // unknown code is skipped without an error, and the gift's number is then missing from the
      // ids. Beans are the price for the whole quantity.
      const gift = gifts.find((each) => each.code === code)
      if (gift)
        openGifts(records, id).put({
          id: `${id}-gift-${index + 1}`,
          giftId: gift.id,
          giftName: gift.name,
          senderId: personNamed(name).id,
          quantity,
          beans: gift.beanPrice * quantity,
          createdAt: during(index, room.gifts.length),
        })
    }
    seedTasks(server, id, room, during)
    // Only an ended room has a moment from which the end of its tasks can be derived. A running
    // room gets no job here.
    if (session.endedAt) schedule.add('live-room-tasks-end', id, tasksEndOf(session))
  }
}

function seedTasks(
  {records}: Server,
  sessionId: string,
  room: DemoRoom,
  during: (index: number, count: number) => string,
) {
  const tasks = openLiveTasks(records)
  for (const [index, {by, regionCodes = [], anonymous = false, ...sponsor}] of room.sponsors.entries()) {
    // Counting with four times the number of sponsors keeps them all within the first quarter of
    // the room's time. One sponsor in a 24 minute room lands at a fifth of it, 19.2 minutes ago.
    // The tasks are then made from the stored sponsorship, not from the sample entry.
    const sponsorship = openSponsorships(records).put({
      ...termsOf({...sponsor, regionCodes, anonymous}),
      id: `${sessionId}-sponsor-${index + 1}`,
      sessionId,
      sponsorId: personNamed(by).id,
      status: 'paid',
      createdAt: during(index, room.sponsors.length * 4),
    })
    for (const task of tasksBoughtBy(sponsorship)) tasks.put(task)
  }

  // The store holds the tasks of all rooms, so they are narrowed to this session first. Sponsors
  // share one quota: tasks are released in the order in which the store returns them, whoever
  // paid. Those beyond the quota stay as tasksBoughtBy made them.
  const bought = tasks.all().filter((task) => task.sessionId === sessionId)
  for (const task of bought.slice(0, room.released)) tasks.put({...task, released: true, status: 'available'})
  for (const [index, [name, answer, reward]] of room.done.entries()) {
    // The tasks are read anew for each answer, because the previous round turned one from
    // available to completed; a list kept from before would offer it again. A given reward must
    // match exactly in hundredths, so 4.2 looks for 420. Without one, the first available task
    // will do. If nothing matches, the answer is dropped.
    const task = tasks
      .all()
      .find(
        (each) =>
          each.sessionId === sessionId &&
          each.status === 'available' &&
          (reward === undefined || each.reward === reward * 100),
      )
    // The shift by two and the larger count leave room for the sponsorships before the first
    // answer. With one answer in a 24 minute room this is three fifths of the way, 9.6 minutes
    // ago. Up to eight answers, the first still comes after every sponsorship. Claiming and
    // completing share this one moment.
    const at = during(index + 2, room.done.length + 3)
    if (task)
      tasks.put({
        ...task,
        status: 'completed',
        claimantId: personNamed(name).id,
        claimedAt: at,
        completedAt: at,
        answer,
      })
  }
}
