/*
 * Holds the demo jobs of the village and turns them into task records. The jobs stand in three
 * lists: open ones that wait for somebody, jobs between the people who can sign in, at various
 * stages, and finished ones to show. seedTasks joins the lists and hands them to seedJobs together
 * with a callback, which gets each demo with some ready-made fields and writes the task. The lists
 * keep a short form with names, one place and a plain number for the pay; the callback translates
 * that into the fields of a task, with defaults for what a job leaves out.
 */
import {FINISHED_CASE} from '@/server/jobs/job-rules'
import {openTasks} from '@/server/jobs/task-rules'
import type {Server} from '@/server/server'
import {card, drawnCard} from './cards'
import {job, seedJobs} from './jobs'

/** Newest first, as the explore page shows them. */
const openJobs = [
  job(
    '霜前抢摘苹果，急找五人',
    '今晚有霜，红富士还剩两亩没下树，天黑前要摘完装筐。手轻一点，别碰掉果把，管晚饭。',
    {by: '孙翠萍', at: '皋落镇·北岩村', pay: 150, per: 'person_day', when: '今天下午三点', urgent: true},
    card('farm', 'rose', 'classic', '抢在霜前', 'apple', 'scene-apple-picking'),
  ),
  job(
    '大棚卷帘机坏了',
    '东头第二座棚，帘子卷到一半不动了，电机有响声。工具我这儿有，来个懂行的看看。',
    {by: '曹红霞', at: '李家庄乡·静阳村', pay: 120, when: '越快越好', urgent: true},
    drawnCard('repair', 'lemon', 'agri-indoor-plant'),
  ),
  job(
    '顺路捎老人的降压药',
    '药已经在县医院门口的药房付过钱，报我名字就能取。送到南庄村口第一家。',
    {by: '赵爱英', at: '孔氏乡·南庄村', pay: 25, when: '今天天黑前', urgent: true},
    card('transport', 'mint', 'classic', '捎份安心', 'heart', 'scene-delivered-medicine'),
  ),
  job(
    '三亩玉米等人掰，管午饭',
    '棒子饱满，地也平，带双手套就行。掰下来装袋，我开车往回拉。',
    {by: '刘根山', at: '皋落镇·车寺村', pay: 160, per: 'person_day', when: '明早六点半'},
    card('farm', 'lemon', 'classic', '棒子熟了', 'sun', 'scene-corn-harvest'),
  ),
  job(
    '钢琴抬上三楼',
    '立式钢琴，二百来斤，要四个人。楼道宽，垫子和绑带都备好了。轻拿轻放，琴比我还怕疼。',
    {by: '陈静', at: '乐平镇·文化巷', pay: 80, per: 'custom:人', when: '周六上午'},
    drawnCard('transport', 'silver', 'delivery-garden'),
  ),
  job(
    '院墙塌了一角',
    '两米来长，砖是现成的，沙子水泥也在院里。手艺不用多细，结实就好。',
    {by: '杨美兰', at: '界都乡·秦山村', pay: 260, when: '这两天都行'},
    card('repair', 'rose', 'compact', '砌得牢靠', 'house', 'scene-courtyard-wall'),
  ),
  job('谷子上场了，找两人扬场', '场院有风口，木锨和簸箕都有。活不重，就是灰大，记得戴口罩。', {
    by: '马福顺',
    at: '沾尚镇·教场村',
    pay: 130,
    when: '后天，看风',
  }),
  job(
    '替我放两天羊',
    '一百二十只，头羊听话，跟着走就行，熟悉山路的优先。中午带干粮，傍晚五点前回圈。',
    {by: '韩老五', at: '西寨乡·洪水村', pay: 120, per: 'day', when: '下周一、周二'},
    card('farm', 'mint', 'compact', '山上走走', 'leaf', 'scene-sheep-herd'),
  ),
  job(
    '取两件快递，送到武家坪',
    '村口小卖部代收的，一件被面一件药酒，别压。到了敲门大声点，我耳背。',
    {by: '张桂花', at: '大寨镇·武家坪村', pay: 10, when: '今天晚饭前'},
    card('transport', 'lemon', 'classic', '顺手捎来', 'package', 'scene-parcels-shop'),
  ),
  job(
    '直播间缺个打包的',
    '装核桃和小米，称重、封箱、贴单子。下午四小时，有热茶，边干边听我吆喝。',
    {by: '李浩然', at: '乐平镇·站前路', pay: 18, per: 'hour', when: '明天下午两点'},
    drawnCard('contract', 'contract', 'agri-agriculture-news'),
  ),
  job(
    '搬二百块瓦上房顶',
    '房不高，有梯子有滑轮，上面一人接、下面一人递。穿防滑的鞋。',
    {by: '乔志强', at: '三都乡·西固壁村', pay: 140, when: '周日早上'},
    card('repair', 'silver', 'classic', '递瓦接瓦', 'umbrella', 'scene-roof-tiles'),
  ),
  job(
    '喜宴帮厨，要六个人',
    '十八桌，洗菜、端盘、收碗。早上六点开灶，下午两点收摊。管两顿饭，走时带一份喜糖。',
    {by: '李秀兰', at: '乐平镇·西大街', pay: 100, per: 'custom:人', when: '下周六'},
    card('farm', 'rose', 'compact', '沾沾喜气', 'utensils', 'scene-banquet-cooking'),
  ),
  job(
    '农机手缺个副手',
    '我开机子，你在地头看线、清草、换刀。想学开机子的，闲了教你。',
    {by: '刘根山', at: '皋落镇·车寺村', pay: 150, per: 'day', when: '本周三起，三天'},
    drawnCard('farm', 'farm', 'farm-tractor'),
  ),
  job('院里路灯不亮，帮忙扶梯子', '灯和线我自己换，就缺个扶梯子递工具的人，半个钟头完事，喝口茶再走。', {
    by: '王德厚',
    at: '大寨镇·金石坡村',
    pay: 20,
    when: '傍晚凉快些来',
  }),
  job(
    '捎一台洗衣机回秦山',
    '旧机子，不怕碰，有人帮着卸。正好回界都方向的货车或三轮都行。',
    {by: '杨美兰', at: '界都乡·秦山村', pay: 60, when: '这周内'},
    card('transport', 'transport', 'classic', '顺路回村', 'pin', 'scene-tricycle-sacks'),
  ),
  job(
    '辣椒苗移栽，要手稳的',
    '一棚六千棵，坑打好了，放苗、压土、浇定根水。大棚里暖和，穿薄点。',
    {by: '曹红霞', at: '李家庄乡·静阳村', pay: 110, per: 'day', when: '周五、周六'},
    card('farm', 'mint', 'classic', '棵棵栽稳', 'sprout', 'scene-vegetable-seedlings'),
  ),
  job(
    '教我给孙女打视频',
    '孙女在太原上学，想看看她。字要大，一步一步写在纸上，我照着按。',
    {by: '张桂花', at: '大寨镇·武家坪村', pay: 15, when: '有空就来坐坐'},
    drawnCard('repair', 'rose', 'agri-tips'),
  ),
  job(
    '三十袋玉米搬运进仓',
    '一袋八十斤，从院门到仓房二十步。推车有一辆，两个人一上午。',
    {by: '赵建国', at: '乐平镇·河湾村', pay: 90, when: '明天上午'},
    drawnCard('transport', 'farm', 'farmers'),
  ),
  job(
    '接娃放学',
    '两个孩子，下午四点半在实验小学门口接，走十分钟送到文化巷。要认得孩子，先来见一面。',
    {by: '陈静', at: '乐平镇·文化巷', pay: 100, when: '下周一至周五'},
    card('contract', 'lemon', 'sidebar', '放学同行', 'users'),
  ),
  job(
    '打核桃',
    '八棵老树，长竿有三根。一人打，两人捡，戴好帽子。青皮染手，备了手套。',
    {by: '马福顺', at: '沾尚镇·教场村', pay: 280, when: '天一放晴就干'},
    card('farm', 'silver', 'sidebar', '一竿一地', 'tree', 'scene-walnut-shaking'),
  ),
  job('卫生室屋顶漏雨，修两处', '雨天滴在药柜旁边，得赶在下场雨前补好。油毡买了，缺个会上房的。', {
    by: '宋志远',
    at: '东冶头镇·静安村',
    pay: 180,
    when: '下雨之前',
  }),
  job(
    '三间房大扫除',
    '儿子下月回来相亲，屋里屋外都要亮堂，擦玻璃为主。梯子、桶、抹布家里有。',
    {by: '赵爱英', at: '孔氏乡·南庄村', pay: 120, when: '周六一天'},
    card('repair', 'transport', 'classic', '亮亮堂堂', 'sparkles', 'scene-house-cleaning'),
  ),
  job(
    '送二十份早饭到工地',
    '六点半在店里装车，七点前送到新建路工地。保温箱我出，骑稳当点。',
    {by: '郭晓磊', at: '乐平镇·新建路', pay: 30, per: 'trip', when: '这周每天早上'},
    drawnCard('transport', 'rose', 'delivery-garden'),
  ),
  job(
    '水管漏了，找人看看',
    '院里龙头底下一直渗水，总阀关了，一家人等着做饭。扳手和生料带都有。',
    {by: '白月娥', at: '赵壁乡·黄岩村', pay: 50, when: '今天最好'},
    card('repair', 'mint', 'compact', '等水做饭', 'wrench', 'scene-water-pipe'),
  ),
  job(
    '苹果园拆袋',
    '先拆外袋，隔三天再拆内袋，我会教。树不高，踩小凳就够得着。',
    {by: '孙翠萍', at: '皋落镇·北岩村', pay: 120, per: 'day', when: '下周连着五天'},
    drawnCard('farm', 'contract', 'agri-outdoor-plant'),
  ),
  job('运一车沙子到西固壁', '在河滩沙场装，三方左右，沙钱我付过了。倒在院门外靠墙那边。', {
    by: '乔志强',
    at: '三都乡·西固壁村',
    pay: 160,
    when: '三天内',
  }),
  job(
    '羊圈清粪，拉到地头',
    '攒了一冬的好肥，清出来拉到坡下那块谷子地，两趟三轮就够。',
    {by: '韩老五', at: '西寨乡·洪水村', pay: 130, when: '哪天不刮风哪天来'},
    drawnCard('farm', 'lemon', 'agri-farming'),
  ),
  job(
    '陪老人量血压',
    '帮老人登记、倒水、扶上台阶。不会量没关系，字写清楚就行。中午在村里吃。',
    {by: '宋志远', at: '东冶头镇·静安村', pay: 40, per: 'custom:人', when: '周四上午'},
    card('contract', 'silver', 'classic', '陪着坐坐', 'handheart', 'scene-elderly-care'),
  ),
  job(
    '小货车跟车，搬运家具',
    '从站前路搬到北界都，衣柜床板都拆好了。路上一个半小时，回程我送你。',
    {by: '武丽娟', at: '闫庄乡·北界都村', pay: 110, when: '周日八点出发'},
    card('transport', 'contract', 'classic', '搬个新家', 'house', 'scene-truck-furniture'),
  ),
  job(
    '剪窗花',
    '过年送邻居的，两百张，红纸备好了，喜鹊登梅、连年有余都行。坐炕头剪，瓜子花生管够。',
    {by: '白月娥', at: '赵壁乡·黄岩村', pay: 300, when: '腊月前剪完'},
    card('contract', 'rose', 'sidebar', '剪个热闹', 'flower'),
  ),
]

/** What the three who can sign in do for each other. */
const ownJobs = [
  job(
    '灶房换个插座',
    '插座发黑了不敢用，顺带把灶台边上那几根线收进管里。',
    {by: '李秀兰', at: '乐平镇·西大街', pay: 45, when: '下午三点以后', to: '赵建国', status: 'accepted'},
    card('repair', 'lemon', 'classic', '用电安心', 'house'),
  ),
  job(
    '菜地水泵不上水',
    '浇菜地的小水泵，通电嗡嗡响就是不出水。',
    {
      by: '赵建国',
      at: '乐平镇·河湾村',
      pay: 60,
      when: '今天下午',
      to: '王德厚',
      status: 'picked',
      notes: [['start', '到了，先拆开看看叶轮。']],
    },
    drawnCard('repair', 'mint', 'agri-tips'),
  ),
  job(
    '给地头送顿午饭',
    '八个人，两荤两素一个汤，馒头多带些。',
    {
      by: '赵建国',
      at: '乐平镇·河湾村',
      pay: 160,
      when: '中午十二点',
      to: '李秀兰',
      status: 'checked_in',
      notes: [
        ['pickup', '菜都装好了，出门了。'],
        ['deliver', '送到地头了，趁热吃。', 'scene-noodle-bowl', 'scene-dumplings'],
      ],
    },
    drawnCard('transport', 'rose', 'delivery-garden'),
  ),
  job('搬一套旧桌椅去老人活动室', '一张方桌六把椅子，就在隔壁巷子，走两趟。', {
    by: '李秀兰',
    at: '乐平镇·西大街',
    pay: 40,
    when: '昨天上午',
    to: '王德厚',
    status: 'checked_in',
    notes: [['finish', '桌椅摆好了，腿也紧了紧。']],
  }),
  job('做两天饭，照看一下老伴', '我去县里体检，两天回来。清淡些，少放盐。', {
    by: '王德厚',
    at: '大寨镇·金石坡村',
    pay: 200,
    when: '下周二、周三',
    to: '李秀兰',
    status: 'accepted',
  }),
  job('拉两车煤到金石坡', '煤场装好，卸在南墙根，盖上篷布。', {
    by: '王德厚',
    at: '大寨镇·金石坡村',
    pay: 150,
    when: '昨天上午',
    to: '赵建国',
    status: 'completed',
    notes: [
      ['pickup', '第一车装上了。'],
      ['deliver', '两车都卸在南墙根，篷布盖好了。'],
    ],
  }),
  job('修一修案板和菜架', '案板松了，菜架少一条腿。', {
    by: '李秀兰',
    at: '乐平镇·西大街',
    pay: 50,
    when: '昨天下午',
    to: '王德厚',
    status: 'completed',
    notes: [['finish', '案板换了榫，菜架配了条新腿。']],
  }),
  job('腌两缸酸菜', '白菜在院里，缸洗好了，盐和石头都有。', {
    by: '王德厚',
    at: '大寨镇·金石坡村',
    pay: 80,
    when: '昨天起',
    to: '李秀兰',
    status: 'dispute',
    notes: [
      ['start', '白菜晾上了。'],
      ['exception', '说好两缸，到了变成四缸，工钱要重新说一下。'],
    ],
  }),
]

/**
 * Each of these names who did the work and has FINISHED_CASE as its status, but seedTasks writes
 * "completed" instead. In the status of the task they therefore look the same as the two completed
 * entries of ownJobs. Unlike those two, they carry no notes: the text itself tells how the work
 * went. A new case needs the constant too, because a job without a status would be written as
 * "waiting", even if somebody is named in "to".
 */
const finishedCases = [
  job(
    '村口太阳能路灯修好了',
    '换了电池和控制器，晚上六点自己亮，跳舞的都回来了。',
    {by: '张桂花', at: '大寨镇·武家坪村', pay: 180, when: '一天完工', to: '王德厚', status: FINISHED_CASE},
    card('repair', 'contract', 'classic', '村口亮了', 'sparkles', 'scene-solar-lamp'),
  ),
  job(
    '两百米水渠清通',
    '三个人一天半，淤泥都上了地，水一直流到最后一户。',
    {by: '马福顺', at: '沾尚镇·教场村', pay: 420, when: '一天半完工', to: '韩老五', status: FINISHED_CASE},
    card('farm', 'transport', 'compact', '水到地头', 'shovel', 'scene-cleared-ditch'),
  ),
  job(
    '一箱苹果送到家门口',
    '从北岩村送到县城，果子一个没碰，当天摘当天到。',
    {by: '孙翠萍', at: '乐平镇·新建路', pay: 15, when: '当天送到', to: '郭晓磊', status: FINISHED_CASE},
    card('transport', 'lemon', 'classic', '现摘现送', 'bike', 'scene-apple-box-gate'),
  ),
  job(
    '院子扫净，柴火码齐',
    '老人家里的落叶扫了，柴劈好靠墙码成一排，够烧一个月。',
    {by: '赵爱英', at: '孔氏乡·南庄村', pay: 70, when: '半天完工', to: '杨美兰', status: FINISHED_CASE},
    card('contract', 'mint', 'classic', '干干净净', 'handheart', 'scene-swept-courtyard'),
  ),
  job('四千斤玉米上房晾晒', '用滑轮吊上去，摊得匀，翻了两遍，干透才下房。', {
    by: '赵建国',
    at: '乐平镇·河湾村',
    pay: 240,
    when: '两天完工',
    to: '刘根山',
    status: FINISHED_CASE,
  }),
]

/**
 * From the template of a card to the type of the task. The values are stored as they stand, in
 * both type and typeCode, so changing one here changes only folders that are filled afterwards. A
 * template that appears on a card in the lists needs a key here, otherwise its tasks would be
 * written without a type. The key "contract" has a second use: it also serves the jobs that have
 * no card.
 */
const workTypes = {farm: 'farm_work', transport: 'delivery', repair: '维修', contract: 'help'}

/**
 * Writes all the tasks through a single callback, so that open, running and finished jobs are
 * translated by the same rules. It opens no transaction of its own: seedDemo calls it inside the
 * one that covers the whole village, and an error in here ends that callback before the later
 * seeds have run.
 */
export function seedTasks(server: Server) {
  const tasks = openTasks(server.records)
  // The joined list starts with ownJobs, goes on with openJobs and ends with finishedCases.
  // Whoever adds a list has to put it in here, as nothing else in these lines reads them. The
  // callback doesn't look up people itself: the runner comes in as an id, while the demo still
  // holds the names as they were written above.
  seedJobs(server, 'task', [...ownJobs, ...openJobs, ...finishedCases], (demo, shared, runnerId) => {
    // A job with a "transport" card becomes "delivery" and one with a "farm" card "farm_work".
    // Without a card the optional chain gives undefined, "contract" steps in, and the type is
    // "help", whatever the job is about: winnowing millet, which has no card, isn't filed as farm
    // work.
    const type = workTypes[demo.card?.template ?? 'contract']
    // The shared fields come first, so those named below win where both have one. A pay of 150 is
    // stored as the text "150.00". A status such as "picked" passes unchanged, a missing one
    // becomes "waiting", and FINISHED_CASE is caught before that, so it isn't written as such. A
    // job has only one place, which therefore stands for pickup and dropoff alike, even for a
    // delivery between two villages; the real way is told in the text. Priority is false unless
    // the job says urgent.
    tasks.put({
      ...shared,
      desc: demo.text,
      price: demo.pay.toFixed(2),
      type,
      typeCode: type,
      time: demo.when,
      status: demo.status === FINISHED_CASE ? 'completed' : (demo.status ?? 'waiting'),
      pickupLocation: demo.at,
      dropoffLocation: demo.at,
      priority: demo.urgent ?? false,
      runnerId,
    })
  })
}
