import {BOOKING_CONVERSATION, CONTRACT_CONVERSATION, TASK_CONVERSATION} from '@/api/schema/conversation'
import {openAbilities} from '../ability-rules'
import {openBookings} from '../booking-records'
import {openBubbleStyles} from '../bubble-styles'
import {openContracts} from '../contract-rules'
import {CHAT_CONVERSATION, openChats} from '../conversation-kinds'
import {bookmarkId, openBookmarks, openMessages} from '../conversations'
import type {Records} from '../records'
import type {Server} from '../server'
import {shanghaiTime} from '../shanghai-time'
import {openTasks} from '../task-rules'
import {dayBefore, minutesAgo} from './days'
import {personNamed} from './jobs'
import pictures from './pictures/index.json'

/** What was said from a moment on. A line is "name：words"; "[scene-…]" is a picture, "[…]" a shared offer. */
type Talk = [from: string, ...lines: string[]]

const on = (daysBack: number, clock: string) => `${dayBefore(daysBack)}T${clock}:00+08:00`

const harvestGroup: Talk[] = [
  [
    on(6, '18:40'),
    '赵建国：今年秋收咱们还是一个群里排，谁家先干谁家后干，都写在这里，省得挨家打电话。',
    '孙翠萍：这个好，去年我就是记错了日子。',
    '刘根山：我的收割机这两天在皋落，后天就能过河湾这边来。',
    '武丽娟：拉玉米算我一个，四米二的车，一趟能装五吨。',
    '王德厚：谁家场院的灯不亮，趁早说，别等到半夜打场才找我。',
    '李秀兰：地里吃饭的事交给我，一家出两个人帮我端菜就行。',
    '赵建国：那就定了，按地块远近来，先河滩，再坡上。',
    '孙翠萍：坡上的晚两天正好，还不太干。',
  ],
  [
    on(5, '12:15'),
    '刘根山：[scene-tractor-service]',
    '刘根山：机器保养好了，换了新皮带。',
    '赵建国：老刘这车擦得比我家锅还亮。',
    '刘根山：吃饭的家伙，能不亮吗。',
    '武丽娟：根山哥，河滩那条路能进我的车不？上回下雨冲了个坑。',
    '赵建国：昨天村里垫上石子了，能进，慢点开。',
    '武丽娟：行，那我从东边桥上过。',
    '王德厚：桥头那盏灯我顺手修好了，晚上回来看得见路。',
    '李秀兰：王师傅辛苦，明天给你留一碗扣肉。',
    '王德厚：那我再多修两盏。',
  ],
  [
    on(4, '06:30'),
    '赵建国：今天河滩五家，共三十一亩。顺序：我家、二旺家、桂花婶家、西头两家。',
    '刘根山：七点半到地头。',
    '孙翠萍：我带两个人去掰地头的，机器拐弯收不净。',
    '李秀兰：中午吃烩菜、馒头，十二点送到桥边，二十个人够不够？',
    '赵建国：二十二个，多带几个碗。',
    '李秀兰：好。',
    '武丽娟：第一车十点来拉，装不满我可不走啊。',
  ],
  [
    on(4, '20:05'),
    '赵建国：[scene-corn-harvest]',
    '赵建国：河滩全收完了！一亩差不多一千三百斤，比去年强。',
    '孙翠萍：太好了，手都掰疼了，值。',
    '刘根山：明天歇半天，机器要加油，下午上坡。',
    '武丽娟：今天跑了七趟，账我记在本子上，回头发群里。',
    '王德厚：场院电表我看了，烘干机一起开没问题，别再接电炉子就行。',
    '李秀兰：剩的馒头我放在桥头小卖部了，谁家要谁拿。',
    '赵建国：大家早点睡。',
  ],
  [
    on(2, '07:10'),
    '孙翠萍：坡上露水大，九点以后再开机吧。',
    '刘根山：听你的，九点。',
    '赵建国：我把彩条布带上去，万一下雨好盖。',
    '武丽娟：天气预报说后半夜有小雨。',
    '赵建国：引用 武丽娟：天气预报说后半夜有小雨。\n\n那今天收的今天就拉走，不过夜。',
    '武丽娟：行，我再叫一辆车。',
    '王德厚：我下午没事，去场院帮着盖布。',
  ],
  [
    on(2, '19:45'),
    '武丽娟：最后一车进院了，一粒没淋着。',
    '孙翠萍：谢谢丽娟，也谢谢王师傅，七十的人了还爬高。',
    '王德厚：什么七十，六十二。',
    '孙翠萍：哈哈，看您利索，说错了😂',
    '李秀兰：都来家里喝口热汤吧，锅还没凉。',
    '刘根山：来了来了。',
  ],
  [
    minutesAgo(95),
    '武丽娟：车费算好了：河滩七趟，坡上四趟，一趟八十，一共八百八，按亩摊。',
    '赵建国：没问题，我先收齐再一起给你。',
    '孙翠萍：我家六亩，晚上送过去。',
    '刘根山：下礼拜谁家要旋地种麦？报个名，我排日子。',
    '孙翠萍：我家三亩，先排上。',
  ],
]

type Chat = {title?: string; members: string[]; talks: Talk[]; unread?: Record<string, number>}

const chats: Chat[] = [
  {
    title: '河湾村秋收互助群',
    members: ['赵建国', '李秀兰', '王德厚', '刘根山', '孙翠萍', '武丽娟'],
    talks: harvestGroup,
    unread: {赵建国: 2, 李秀兰: 5, 王德厚: 5},
  },
  {
    title: '西大街广场舞队',
    members: ['李秀兰', '张桂花', '杨美兰', '白月娥', '赵爱英'],
    talks: [
      [
        on(3, '17:20'),
        '张桂花：今晚七点老地方，新曲子我学会了，教大家。',
        '白月娥：我带音响，上次那个充不进电，拿去王师傅那儿修好了。',
        '杨美兰：我晚到十分钟，给孙子洗完澡就来。',
        '李秀兰：[scene-square-dance]',
        '李秀兰：上回跳的，拍得不赖吧？',
        '赵爱英：把我拍胖了。',
        '张桂花：没胖，是棉袄厚。',
      ],
      [
        on(1, '08:30'),
        '白月娥：县里月底有比赛，咱们报不报名？',
        '张桂花：报！衣服我来做，一人出个布钱就行。',
        '赵爱英：红的，精神。',
        '李秀兰：我管后勤，比赛那天给大家蒸包子。',
      ],
    ],
    unread: {李秀兰: 0},
  },
  {
    members: ['赵建国', '李秀兰'],
    talks: [
      [
        on(9, '19:05'),
        '赵建国：秀兰，我爹下月初八过八十大寿，想在院里摆六桌，你能掌勺不？',
        '李秀兰：初八行，没应别人。六桌的话我带一个帮手。',
        '赵建国：菜单你看着定，老人牙口不好，多两个软的。',
        '李秀兰：那就加个扣肉、南瓜蒸百合，再来一盆羊汤。',
        '赵建国：听着就香。',
      ],
      [
        on(1, '20:12'),
        '李秀兰：[scene-banquet-cooking]',
        '李秀兰：上礼拜东关那家，也是六桌，就照这个量备。',
        '赵建国：好，肉我去集上买，你把斤数发我。',
      ],
      [
        minutesAgo(38),
        '李秀兰：五花肉十八斤，羊骨头十斤，豆腐二十块，粉条五斤。',
        '李秀兰：鸡蛋你家有吧？没有我从家里带。',
      ],
    ],
    unread: {赵建国: 2},
  },
  {
    members: ['赵建国', '王德厚'],
    talks: [
      [
        on(7, '07:50'),
        '赵建国：王叔，厨房水管夜里冻裂了，地上全是水，您今天有空吗？',
        '王德厚：先把院里总闸关了。我九点到。',
        '赵建国：[scene-water-pipe]',
        '王德厚：看见了，换一截铜管，再包一层保温棉，以后就不怕冻了。',
        '赵建国：多少钱您说，别跟我客气。',
        '王德厚：管子二十八，手工给二十就行。',
      ],
      [
        on(7, '11:30'),
        '赵建国：修得真结实，谢谢王叔！',
        '王德厚：夜里零下就留一丝水，让它滴着。',
        '赵建国：记住了👍',
      ],
    ],
  },
  {
    members: ['赵建国', '马福顺'],
    talks: [
      [
        on(2, '06:20'),
        '马福顺：建国，看这云，后天有雨，场上的玉米盖好。',
        '赵建国：福顺叔，您比手机上的还准。',
        '马福顺：[scene-bee-hives]',
        '马福顺：蜂都不出窝了，它们最知道。蜂蜜给你留了两瓶，有空来拿。',
        '赵建国：等忙完这几天就上去看您。',
      ],
    ],
  },
  {
    members: ['赵建国', '李浩然'],
    talks: [
      [
        minutesAgo(400),
        '李浩然：建国叔，周六晚上直播卖苹果，您家还有多少斤？',
        '赵建国：好的还有八百来斤，小的三百。',
        '李浩然：好的我全要，按两块八收，您看行吗？',
        '赵建国：行，我让郭晓磊给你送站前路去。',
        '李浩然：装箱别超过十斤，路上不磕。',
      ],
    ],
    unread: {赵建国: 1},
  },
  {
    members: ['李秀兰', '王德厚'],
    talks: [
      [
        on(4, '16:10'),
        '李秀兰：王师傅，蒸箱一开就跳闸，后天还有一场席，急人。',
        '王德厚：多大功率？看看铭牌。',
        '李秀兰：写着 9 千瓦。',
        '王德厚：你家进线细，带不动。我明天给你单拉一根，再换个空开。',
        '李秀兰：那太好了，材料您先垫上，我一起给。',
      ],
      [minutesAgo(52), '王德厚：线拉好这几天还跳不跳？', '王德厚：要是插头发热就先别用，给我打电话。'],
    ],
    unread: {李秀兰: 2},
  },
  {
    members: ['李秀兰', '陈静'],
    talks: [
      [
        on(5, '18:00'),
        '李秀兰：陈老师，我家妞妞八岁，想学钢琴，一点基础没有，行不行？',
        '陈静：行的，这个年纪正好。先上一节试试，看她喜不喜欢。',
        '李秀兰：家里没琴。',
        '陈静：来我这儿练，平时放学也可以来。',
        '陈静：[scene-piano-lesson]',
        '陈静：[钢琴启蒙课]',
        '李秀兰：真好，那就周六上午？',
        '陈静：周六九点，文化巷 12 号，带一瓶水就行。',
      ],
      [on(1, '12:20'), '李秀兰：妞妞回来一直哼，吃饭都在桌子上弹。', '陈静：她手指很灵，下周接着来😊'],
    ],
  },
  {
    members: ['李秀兰', '宋志远'],
    talks: [
      [
        on(3, '09:15'),
        '宋志远：大娘今天血压 142/88，比上周好，药接着吃，别停。',
        '李秀兰：她总说没事，想自己减一片。',
        '宋志远：不能自己减，下周我再去量一次。盐少放点。',
        '李秀兰：好，谢谢宋大夫。',
      ],
    ],
  },
  {
    members: ['王德厚', '乔志强'],
    talks: [
      [
        on(6, '13:40'),
        '乔志强：师傅，三都那家院墙砌到一半，想在墙上留两个灯位，线怎么走？',
        '王德厚：砌的时候预埋管，两分的就行，拐弯处留个盒。',
        '乔志强：[scene-courtyard-wall]',
        '乔志强：这样留行不？',
        '王德厚：再高一砖，不然雪埋住了。',
        '乔志强：明白。',
      ],
    ],
  },
  {
    members: ['王德厚', '曹红霞'],
    talks: [
      [
        minutesAgo(150),
        '曹红霞：王师傅，大棚里的补光灯有两排不亮了，苗正长着呢。',
        '曹红霞：[scene-greenhouse-tomatoes]',
        '曹红霞：就是最里头那两排，您看什么时候方便？',
      ],
    ],
    unread: {王德厚: 3},
  },
  {
    members: ['王德厚', '郭晓磊'],
    talks: [
      [
        on(2, '10:05'),
        '郭晓磊：叔，三轮车充一晚上只跑十里地了。',
        '王德厚：电瓶老了。四块里先量量，多半只坏一块。',
        '郭晓磊：[scene-tricycle-repair]',
        '王德厚：推过来吧，我下午在家。',
      ],
      [
        on(1, '17:30'),
        '郭晓磊：换了一块，跑了一天还有两格电！给您捎了二斤小米，放门口了。',
        '王德厚：你这孩子，下回别拿。',
      ],
    ],
  },
]

/** What both sides of a job wrote, by the job's title; for a booking the customer stands before it. */
const jobTalks: Record<string, string[]> = {
  灶房换个插座: [
    '赵建国：秀兰，插座我三点半过去换，家里有新的没有？',
    '李秀兰：有，王师傅给留了两个带开关的。',
    '赵建国：行，你先把灶房那一路的闸拉下来。',
  ],
  菜地水泵不上水: [
    '王德厚：嗡嗡响是叶轮卡了，先别通电，烧了就得换新的。',
    '赵建国：好，已经拔了，就在菜地边上。',
    '王德厚：到了，里头塞了一团草根。',
    '赵建国：[scene-cleared-ditch]',
    '赵建国：沟里的草我也清了，省得再吸进去。',
  ],
  给地头送顿午饭: [
    '李秀兰：菜装好了，十一点四十从家走。',
    '赵建国：走河边那条路，坡上正过机器。',
    '李秀兰：送到了，碗筷吃完放筐里，我下午来取。',
  ],
  搬一套旧桌椅去老人活动室: [
    '王德厚：桌子腿有点晃，我顺手紧了紧。',
    '李秀兰：太细心了，晚上我过去看一眼就点确认。',
  ],
  '做两天饭，照看一下老伴': [
    '李秀兰：王师傅，大娘有什么忌口？',
    '王德厚：盐少放，不吃辣。早上一碗小米粥就行，药在窗台上，饭后吃。',
    '李秀兰：记下了，您放心去体检。',
  ],
  拉两车煤到金石坡: ['赵建国：王叔，第二车也卸完了。', '王德厚：码得真齐，辛苦了，进屋喝口水。'],
  修一修案板和菜架: ['王德厚：案板换了新榫，剁骨头也不晃。', '李秀兰：今天一试，真稳当，谢谢王师傅！'],
  腌两缸酸菜: [
    '李秀兰：王师傅，说好两缸，白菜够腌四缸的。',
    '王德厚：老伴又买了一车，我也是刚知道。',
    '李秀兰：多出来的两缸工钱咱们重新说一下，我先把前两缸压上石头。',
  ],
  村口太阳能路灯修好了: ['张桂花：灯一亮，跳舞的都回来了！', '王德厚：电池换新的了，三年不用管。'],
  四千斤玉米上房晾晒: ['刘根山：滑轮先放你家，明年还用得着。', '赵建国：行，省得来回搬。'],
  村宴一条龙: [
    '赵建国：采买单子我列了一版，六十桌按十人算。',
    '李秀兰：肉再加两成，第一天人最多。',
    '赵建国：碗筷从县里租还是村里凑？',
    '李秀兰：租，干净，还不用挨家还。',
  ],
  二十亩山地种连翘: [
    '赵建国：今天栽完八亩，土比想的硬。',
    '王德厚：不急，栽一棵浇一棵，活了才算数。',
    '赵建国：明天换东坡，多带两把镐。',
  ],
  晒场搭个棚子: [
    '李秀兰：顶子铺完了，昨晚那场雨一滴没漏。',
    '赵建国：我下午去看看走车的口子，够高就验收。',
    '李秀兰：留了三米六，丽娟的车试过了。',
  ],
  全村老线路检修: [
    '王德厚：四十二户都换完了，每家门后贴了线路图。',
    '赵建国：看了十来家，都整齐。验收过了，钱这两天凑齐就给您。',
    '王德厚：不着急，先紧着秋收。',
  ],
  老年食堂水电改造: ['李秀兰：热水器一开就热，老人们都说好。', '王德厚：用着有毛病随时叫我。'],
  腌菜代工五百斤: [
    '李秀兰：萝卜冻坏了一半，剩下的不够二百五十斤。',
    '王德厚：那就少腌些，工钱怎么算咱们再商量。',
  ],
  '赵建国 旋耕播种跟机走': [
    '赵建国：根山，河边那块先耕，坡上还湿着。',
    '刘根山：行，我带麦种的排种盘过去，你把地头石头捡一捡。',
    '赵建国：已经捡完了，就等你了。',
  ],
  '乔志强 红白喜事掌勺': [
    '乔志强：嫂子，八桌里有两桌不吃辣，别忘了。',
    '李秀兰：记着呢，那两桌单炒。碗筷你那边有吗？',
    '乔志强：有，借了村里的，够十桌。',
  ],
  '李秀兰 清洗空调': [
    '李秀兰：王师傅，洗完还是嗡嗡响，外机是不是没拆？',
    '王德厚：那天天黑了没上去，我这两天再过去一趟。',
  ],
}

const colors = {李秀兰: 'rose', 王德厚: 'pine', 陈静: 'purple', 刘根山: 'orange', 郭晓磊: '#34C759'}

/** Conversations with a history, some of it unread. */
export function seedConversations({records, signIn}: Server) {
  for (const [index, {title, members, talks, unread}] of chats.entries()) {
    const memberIds = members.map((name) => personNamed(name).id).sort()
    const id = title ? `group-${index}` : memberIds.join('_')
    openChats(records).put({id, title, memberIds, createdAt: talks[0]?.[0] ?? shanghaiTime()})
    seedTalks(records, CHAT_CONVERSATION + id, memberIds, talks, unread)
  }
  for (const {id, title, publisherId, runnerId, createdAt} of openTasks(records).all())
    seedJobTalk(records, TASK_CONVERSATION + id, title, [publisherId, runnerId], createdAt)
  for (const {id, title, publisherId, contractorId, createdAt} of openContracts(records).all())
    seedJobTalk(records, CONTRACT_CONVERSATION + id, title, [publisherId, contractorId], createdAt)
  for (const {id, title, publisherId, customerId, createdAt} of openBookings(records).all()) {
    const key = `${signIn.accounts.get(customerId)?.nickname} ${title}`
    seedJobTalk(records, BOOKING_CONVERSATION + id, key, [publisherId, customerId], createdAt)
  }
  for (const [name, bubbleColor] of Object.entries(colors)) {
    const {id} = personNamed(name)
    openBubbleStyles(records).put({id, userId: id, bubbleColor, bubbleTextColor: 'auto', revision: 1})
  }
}

function seedJobTalk(
  records: Records,
  conversationId: string,
  key: string,
  sides: (string | null | undefined)[],
  from: string,
) {
  const lines = jobTalks[key]
  if (lines)
    seedTalks(
      records,
      conversationId,
      sides.filter((id) => typeof id === 'string'),
      [[from, ...lines]],
    )
}

const SECONDS_BETWEEN_LINES = 40

function seedTalks(
  records: Records,
  conversationId: string,
  memberIds: string[],
  talks: Talk[],
  unread: Record<string, number> = {},
) {
  const messages = openMessages(records, conversationId)
  for (const [from, ...lines] of talks)
    for (const [index, line] of lines.entries()) {
      const [, name = '', words = ''] = /^(.+?)：(.*)$/s.exec(line) ?? []
      const picture = /^\[(scene-.+)\]$/.exec(words)?.[1]
      messages.put({
        id: `${conversationId}-${messages.all().length}`,
        senderId: personNamed(name).id,
        text: picture ? '' : (offerText(records, words) ?? words),
        attachments: picture ? [attachment(`${picture}.jpg`)] : undefined,
        time: shanghaiTime(Date.parse(from) + index * SECONDS_BETWEEN_LINES * 1000),
      })
    }
  const unreadBy = new Map(Object.entries(unread).map(([name, count]) => [personNamed(name).id, count]))
  for (const userId of memberIds)
    openBookmarks(records).put({
      id: bookmarkId(conversationId, userId),
      read: messages.all().length - (unreadBy.get(userId) ?? 0),
      cleared: 0,
      deletedIds: [],
      listed: true,
    })
}

function offerText(records: Records, words: string) {
  const offer = openAbilities(records)
    .all()
    .find(({title}) => words === `[${title}]`)
  return offer && `[能力分享] ${offer.title}\n${offer.location}\ntolvane://abilities/${offer.id}`
}

function attachment(name: string) {
  const {width, height} = (pictures as Record<string, {width: number; height: number}>)[name] ?? {}
  return {
    id: name,
    type: 'image' as const,
    uri: `/media/demo/${name}`,
    name,
    mimeType: 'image/jpeg',
    width,
    height,
  }
}
