/*
 * Fills a demo server with work contracts: some open to everyone, some under way between
 * neighbours, and some finished ones to show. Entries are written with job, most with a card face
 * from cards, and seedContracts passes the three lists as one to seedJobs. That function calls
 * back for each entry with the prepared common fields and the contractor, and the callback adds
 * what belongs to a contract and stores it.
 */
import {openContracts} from '@/server/jobs/contract-rules'
import {FINISHED_CASE} from '@/server/jobs/job-rules'
import type {Server} from '@/server/server'
import {card, drawnCard} from './cards'
import {job, seedJobs} from './jobs'

/**
 * None of these names a contractor or a status, and the missing status is what makes them open:
 * seedContracts stores it as waiting. The card at the end may be left out, as for the grain
 * transport.
 */
const openJobs = [
  job(
    '八十亩玉米连收带拉',
    '机收，地块连片，路能进大车。收完秸秆还田，玉米拉到河湾村晒场，按实收亩数算。',
    {by: '赵建国', at: '乐平镇·河湾村', pay: 6400, when: '下周一开镰', scale: '80 亩', people: '农机手 2 人'},
    card('contract', 'lemon', 'classic', '整片开镰', 'tractor', 'scene-tractor-service'),
  ),
  job(
    '西红柿大棚包采收',
    '三天一茬，采一个月。分拣装筐，裂果单放，筐和手套都备好。',
    {by: '曹红霞', at: '李家庄乡·静阳村', pay: 5200, when: '月底第一茬', scale: '4 座大棚', people: '4 人'},
    card('contract', 'rose', 'compact', '红了就摘', 'cherry', 'scene-greenhouse-tomatoes'),
  ),
  job(
    '六十亩谷子梯田收割',
    '梯田窄，大机器上不去，用小型割晒机加人工。割倒、打捆、背到路边。',
    {by: '马福顺', at: '沾尚镇·教场村', pay: 7800, when: '霜降前割完', scale: '60 亩梯田', people: '8 人'},
    card('farm', 'contract', 'classic', '层层金黄', 'wheat', 'scene-millet-terraces'),
  ),
  job(
    '四间正房翻修',
    '换瓦、补墙、重做地面，老梁不动。材料我买，工期一个月，雨天顺延。',
    {
      by: '白月娥',
      at: '赵壁乡·黄岩村',
      pay: 18600,
      when: '秋收后开工',
      scale: '4 间正房',
      people: '瓦工 3 人',
    },
    drawnCard('repair', 'silver', 'farmers'),
  ),
  job('秋粮外运，十趟起', '从各村收齐了送到县粮站，四米二厢货正好。过磅单当天交给我，油费另算。', {
    by: '武丽娟',
    at: '闫庄乡·北界都村',
    pay: 3500,
    when: '收完就走',
    scale: '约 40 吨',
    people: '司机 1 人',
  }),
  job(
    '山货直播包销，三个月',
    '核桃、小米、蜂蜜，每周两场。我出镜出场地，合伙人管进货和发货。',
    {
      by: '李浩然',
      at: '乐平镇·站前路',
      pay: 9000,
      when: '下月一号起',
      scale: '每周 2 场',
      people: '2 人',
    },
    drawnCard('contract', 'lemon', 'delivery-garden'),
  ),
  job(
    '春地旋耕',
    '一百二十亩，分三个村，地头我领着去。耕深二十五公分以上，漏耕的补上再算完。',
    {
      by: '刘根山',
      at: '皋落镇·车寺村',
      pay: 7200,
      when: '开春化冻后',
      scale: '120 亩',
      people: '农机手 2 人',
    },
    card('farm', 'transport', 'sidebar', '好地好机', 'sprout', 'scene-rotary-tilling'),
  ),
]

/**
 * The same three people fill both sides, and each of the six pairings of publisher and contractor
 * occurs once, each with a different status. Keep that when changing an entry, or one of them
 * loses the view of a state from one side. The notes tell the course of the work in order, each
 * with its step, its text and maybe a picture, and should fit the status: submitted work has a
 * finish note, the disputed one an exception.
 */
const ownJobs = [
  job(
    '村宴一条龙',
    '三天六十桌，采买、掌勺、碗筷都算在内，最后一天把灶台拆走。',
    {
      by: '李秀兰',
      at: '乐平镇·西大街',
      pay: 8800,
      when: '本月二十六起',
      scale: '60 桌',
      people: '6 人',
      to: '赵建国',
      status: 'accepted',
    },
    drawnCard('contract', 'rose', 'farmers'),
  ),
  job('二十亩山地种连翘', '挖穴、放苗、浇水，苗子到了就开工。', {
    by: '王德厚',
    at: '大寨镇·金石坡村',
    pay: 4600,
    when: '上周开工',
    scale: '20 亩',
    people: '4 人',
    to: '赵建国',
    status: 'working',
    notes: [
      ['start', '工具和苗子都上山了。'],
      ['progress', '栽完八亩，明天换东坡。', 'scene-sunrise-hills'],
    ],
  }),
  job(
    '晒场搭个棚子',
    '立柱用旧钢管，顶上铺彩钢瓦，留出走车的口子。',
    {
      by: '赵建国',
      at: '乐平镇·河湾村',
      pay: 5400,
      when: '上周开工',
      scale: '100 平方米',
      people: '3 人',
      to: '李秀兰',
      status: 'submitted',
      notes: [
        ['start', '柱坑挖好了。'],
        ['finish', '顶子铺完了，下雨试过不漏。'],
      ],
    },
    drawnCard('repair', 'contract', 'agri-farming'),
  ),
  job(
    '全村老线路检修',
    '四十二户，换空开、换老线、贴标签。',
    {
      by: '赵建国',
      at: '乐平镇·河湾村',
      pay: 6300,
      when: '两周前开工',
      scale: '42 户',
      people: '电工 2 人',
      to: '王德厚',
      status: 'final_pending',
      notes: [
        ['start', '从村东头第一家开始。'],
        ['finish', '四十二户都换好了，每家留了一张线路图。'],
      ],
    },
    drawnCard('repair', 'mint', 'agri-tips'),
  ),
  job('老年食堂水电改造', '热水器、照明和三相电一起做。', {
    by: '李秀兰',
    at: '乐平镇·西大街',
    pay: 3900,
    when: '两周前开工',
    scale: '1 间食堂',
    people: '2 人',
    to: '王德厚',
    status: 'final_settled',
    notes: [
      ['start', '先停电，改主线。'],
      ['finish', '灯亮水热，灶台也接好了。'],
    ],
  }),
  job('腌菜代工五百斤', '芥菜和萝卜各一半，装坛封口。', {
    by: '王德厚',
    at: '大寨镇·金石坡村',
    pay: 1500,
    when: '两周前开工',
    scale: '500 斤',
    people: '2 人',
    to: '李秀兰',
    status: 'dispute',
    notes: [
      ['start', '菜洗好了，开始晾。'],
      ['exception', '萝卜冻坏了一半，要重新商量斤数。'],
    ],
  }),
]

/**
 * FINISHED_CASE is a marker for these entries and not a status that a contract is stored with.
 * They carry no notes; the text itself tells how the work went.
 */
const finishedCases = [
  job(
    '荒坡种柏五百棵',
    '三户人家干了六天，入冬前浇透两遍水，开春活了四百八十多棵。',
    {
      by: '韩老五',
      at: '西寨乡·洪水村',
      pay: 4200,
      when: '六天完工',
      scale: '500 棵',
      people: '6 人',
      to: '刘根山',
      status: FINISHED_CASE,
    },
    drawnCard('contract', 'mint', 'agri-outdoor-plant'),
  ),
  job('二十盏太阳能路灯安装', '从村口到活动室，一天装五盏，晚上走路不用打手电。', {
    by: '杨美兰',
    at: '界都乡·秦山村',
    pay: 6800,
    when: '四天完工',
    scale: '20 盏',
    people: '3 人',
    to: '乔志强',
    status: FINISHED_CASE,
  }),
  job(
    '蜂场转场',
    '四十箱蜂，夜里装车，天亮前到槐花沟，一箱没倒，一路有人照看。',
    {
      by: '马福顺',
      at: '沾尚镇·教场村',
      pay: 1800,
      when: '一夜到位',
      scale: '40 箱',
      people: '4 人',
      to: '武丽娟',
      status: FINISHED_CASE,
    },
    card('transport', 'lemon', 'sidebar', '追着花走', 'flower', 'scene-bee-hives'),
  ),
]

export function seedContracts(server: Server) {
  const contracts = openContracts(server.records)
  // The common fields are spread first, so those named here win. The status has three ways:
  // FINISHED_CASE becomes final_settled, a missing one becomes waiting, and anything else, such as
  // working, is kept. A finished case therefore ends with the same contract status as the settled
  // canteen job and can't be told from it by that field alone. Pay is a number in the lists but
  // stored as text with two decimals, 6400 as '6400.00'. The type is farm_work for all of them,
  // repairs and transport included.
  seedJobs(server, 'contract', [...openJobs, ...ownJobs, ...finishedCases], (demo, shared, contractorId) =>
    contracts.put({
      ...shared,
      type: 'farm_work',
      workContent: demo.text,
      location: demo.at,
      amount: demo.pay.toFixed(2),
      status: demo.status === FINISHED_CASE ? 'final_settled' : (demo.status ?? 'waiting'),
      contractorId,
      scale: demo.scale,
      peopleNeeded: demo.people,
      expectedStartTime: demo.when,
      acceptanceRule: '按约定内容完成并由发布方验收',
      disputeRule: '争议提交平台处理',
    }),
  )
}
