/*
 * Fills the demo server with the abilities that its people offer, along with their services,
 * opinions, replies and likes. The offers are written as compact tuples, and seedAbilities turns
 * each into a stored ability, then hands its id and age to seedServices and seedComments. Ids are
 * built from positions in the lists and dates from the age of the offer, so moving an entry
 * changes both. People and places are given by name and looked up, which means that a name here
 * has to match the one in their own lists.
 */
import {toMapPoint} from '@/api/schema/map-point'
import type {AmountUnit, Publication} from '@/api/schema/publication'
import {openAbilityComments} from '@/server/abilities/ability-reviews'
import {abilityLikeId, openAbilityLikes} from '@/server/abilities/ability-routes'
import {openAbilities, openAbilityServices} from '@/server/abilities/ability-rules'
import {COUNTY, countyPlaces} from '@/server/places/county'
import type {Server} from '@/server/server'
import {card} from './cards'
import {daysAgo, oldestFirst} from './days'
import {personNamed, spoken} from './people'
import {picture} from './pictures'

/**
 * The amount is a total for the whole service, not a rate. A service without a category, such as
 * 上门看现场, is stored with an empty list of categories.
 */
type Service = [title: string, duration: string, amount: number, category?: string]
/**
 * Stars run up to 5. What follows the text is a chain of replies in the order in which they were
 * given.
 */
type Opinion = [by: string, stars: number, text: string, ...replies: string[]]
type DemoOffer = {
  /**
   * Name of a demo person, who becomes the publisher.
   */
  by: string
  /**
   * Name of a place in countyPlaces, from which the town and the map point are taken.
   */
  at: string
  /**
   * Without a unit the amount is the price of the whole job. A unit that starts with "custom:"
   * brings its own word, as in "custom:桌" for a price per table.
   */
  price: [amount: number, per?: AmountUnit]
  /**
   * Stored in metres: 12 here becomes 12000.
   */
  radiusKm: number
  when: string
  text: string
  /**
   * Its fields are copied into the publication first; the unit, the schedule, the radius and the
   * media items are then set over them.
   */
  card: Publication
  /**
   * Picture names, shown after the media that the card brings itself.
   */
  photos: string[]
  /**
   * Their categories, without repeats, also become the categories of the whole offer.
   */
  services: Service[]
  /** A reply is "name：words". An opinion without words has been deleted since, and left its replies. */
  opinions: Opinion[]
  /** No longer offered. */
  closed?: boolean
}

/** Newest first, by their titles. */
const offers: Record<string, DemoOffer> = {
  掰玉米扛粮食: {
    by: '赵建国',
    at: '河湾村',
    price: [150, 'person_day'],
    radiusKm: 12,
    when: '秋收这一个月',
    text: '我们村三四个人搭伙，掰棒子、装袋、扛上车都行。自己带手套和镰刀，管一顿午饭就好。地远的话前一天说一声，我们早点动身。',
    card: card('farm', 'lemon', 'classic', '人手管够', 'wheat', 'scene-corn-harvest'),
    photos: ['scene-corn-on-roof'],
    services: [
      ['掰玉米装袋', '一天', 150, '地里活'],
      ['粮食扛上房顶', '约半天', 90, '场院活'],
      ['扬场收场', '约半天', 100, '场院活'],
    ],
    opinions: [
      ['孙翠萍', 5, '四亩地一天掰完，袋口扎得整整齐齐。', '赵建国：嫂子家的饭也实在。'],
      ['韩老五', 5, '说六点到，五点五十就在地头抽烟了。'],
      ['白月娥', 4, '干活没得说，就是人多，喝水得备足。', '赵建国：下回我们自己带壶。'],
    ],
  },
  红白喜事掌勺: {
    by: '李秀兰',
    at: '西大街村',
    price: [45, 'custom:桌'],
    radiusKm: 20,
    when: '提前三天约',
    text: '八大碗、十二碟都拿得出手，灶和大锅我带，食材您备或者我代买，账一笔一笔写清楚。老人寿宴做软和些，孩子满月少放辣。',
    card: card('repair', 'rose', 'compact', '灶上有我', 'utensils', 'scene-banquet-cooking'),
    photos: ['scene-dumplings', 'scene-noodle-bowl'],
    services: [
      ['寿宴三桌', '当天', 135, '宴席'],
      ['蒸花馍一笼', '约 3 小时', 60, '面食'],
      ['包饺子上门教', '约 2 小时', 50, '面食'],
    ],
    opinions: [
      ['乔志强', 5, '新房上梁摆了十六桌，肉炖得烂，账也清楚，没加价。', '李秀兰：恭喜新房，住着踏实。'],
      ['赵爱英', 5, '扣肉那个味儿，我娘家人到现在还念叨。', '李秀兰：先煎后蒸，下回你来我教你。'],
      ['郭晓磊', 4, '菜好吃，就是闻着香等得着急。'],
    ],
  },
  上门修水电: {
    by: '王德厚',
    at: '金石坡村',
    price: [50],
    radiusKm: 8,
    when: '白天都在',
    text: '干了三十八年电工，跳闸、灯不亮、水管漏、太阳能不热，都能看。先看毛病再说价，换件给您留旧的。夜里停电也能打招呼。',
    card: card('repair', 'silver', 'classic', '当天修好', 'wrench', 'scene-water-pipe'),
    photos: ['scene-solar-lamp', 'scene-air-conditioner'],
    services: [
      ['换灯具开关', '约半小时', 30, '电路'],
      ['查跳闸漏电', '约 1 小时', 60, '电路'],
      ['修水管龙头', '约 1 小时', 50, '水路'],
      ['清洗空调', '约 2 小时', 80, '家电'],
    ],
    opinions: [
      [
        '张桂花',
        5,
        '水管漏了一冬天，老王半个钟头就弄好了，还把地擦干净。',
        '王德厚：垫圈老化了，换下来的放窗台上了。',
      ],
      ['赵建国', 5, '手艺没说的，价格也公道。'],
      [
        '陈静',
        4,
        '讲得很耐心，告诉我以后自己怎么看闸。',
        '王德厚：记住，先断总闸再动手。',
        '陈静：记住了，王师傅！',
      ],
      ['杨美兰', 3, '修是修好了，那天来晚了一个钟头。', '王德厚：那天桥上堵着拉玉米的车，对不住。'],
    ],
  },
  旋耕播种跟机走: {
    by: '刘根山',
    at: '车寺村',
    price: [55, 'mu'],
    radiusKm: 20,
    when: '春耕、秋耕',
    text: '九十马力拖拉机，旋耕、深翻、播种都带机具。地不分大小，三分地也去，连着几家一起约能省点油钱。',
    card: card('farm', 'mint', 'classic', '突突开工', 'tractor', 'scene-rotary-tilling'),
    photos: ['scene-tractor-service'],
    services: [
      ['旋耕五亩地', '约 2 小时', 275, '耕地'],
      ['深翻五亩地', '约 2.5 小时', 350, '耕地'],
      ['五亩玉米播种', '约 1.5 小时', 150, '播种'],
    ],
    opinions: [
      ['赵建国', 5, '地头地边都给带到了，一点没糊弄。'],
      ['曹红霞', 5, '大棚口那么窄也能拐进来，老师傅。', '刘根山：倒车镜蹭了一下，不碍事。'],
    ],
  },
  摘果修枝都拿手: {
    by: '孙翠萍',
    at: '北岩村',
    price: [140, 'day'],
    radiusKm: 15,
    when: '摘果九月起，修枝冬天',
    text: '从小在苹果园里长大，摘果不碰伤、不掉把。冬天修枝，哪根留哪根去，边剪边给您讲明白。',
    card: card('farm', 'rose', 'compact', '轻拿轻放', 'apple', 'scene-apple-picking'),
    photos: ['scene-apple-box-gate', 'scene-spring-blossoms'],
    services: [
      ['苹果采摘分级', '一天', 140, '采摘'],
      ['冬季修枝', '一天', 160, '管护'],
      ['疏花疏果', '一天', 130, '管护'],
    ],
    opinions: [
      ['李浩然', 5, '分级特别仔细，发出去的箱子没有一个坏果。'],
      ['马福顺', 5, '修过的树今年结得匀。', '孙翠萍：马叔的蜂也有功劳。'],
    ],
  },
  县城跑腿捎货: {
    by: '郭晓磊',
    at: '县汽车站',
    price: [15, 'trip'],
    radiusKm: 10,
    when: '早七点到晚八点',
    text: '取快递、送菜、排队挂号、接站都跑。三轮车能装三百斤，下雨有篷布。东西到了拍照给您看。',
    card: card('transport', 'transport', 'classic', '说走就走', 'bike', 'scene-tricycle-sacks'),
    photos: ['scene-parcels-shop', 'scene-delivered-medicine'],
    services: [
      ['取送快递', '当天送到', 8, '跑腿'],
      ['医院挂号取药', '约半天', 25, '跑腿'],
      ['三轮车拉货', '一趟', 30, '拉货'],
    ],
    opinions: [
      ['赵爱英', 5, '老人的药当天就送到了，小伙子热心，还帮着看了说明书。'],
      ['宋志远', 5, '送得很快，从没出过错。', '郭晓磊：宋大夫放心，药我都单独放。'],
      ['李秀兰', 4, '菜送到了，就是香菜压塌了一点。', '郭晓磊：下次香菜坐副驾。'],
      ['韩老五', 2, '', '郭晓磊：叔，羊我真拉不了，三轮车坐不下十二只。', '白月娥：哈哈，让羊自己走嘛。'],
    ],
  },
  钢琴启蒙课: {
    by: '陈静',
    at: '乐平小学',
    price: [80, 'custom:课时'],
    radiusKm: 5,
    when: '周末和寒暑假',
    text: '小学音乐老师，教了七年。五岁起步，不赶进度，先让孩子喜欢上。家里没有琴的可以来我这儿练。',
    card: card('repair', 'contract', 'classic', '不赶进度', 'sparkles', 'scene-piano-lesson'),
    photos: [],
    services: [
      ['试听一节', '30 分钟', 20, '钢琴'],
      ['一对一钢琴', '45 分钟', 80, '钢琴'],
      ['视唱练耳小班', '1 小时', 40, '乐理'],
    ],
    opinions: [
      ['武丽娟', 5, '闺女以前坐不住，现在自己催着去上课，老师真耐心。', '陈静：小雨的节奏感特别好。'],
      ['李浩然', 5, '外甥学了半年，过年给全家弹了一段。'],
    ],
  },
  家里大扫除: {
    by: '杨美兰',
    at: '秦山村',
    price: [35, 'hour'],
    radiusKm: 12,
    when: '周一到周六',
    text: '擦玻璃、洗油烟机、拆洗窗帘都做，抹布分开用。东西原来放哪儿还放哪儿，不乱动您的抽屉。',
    card: card('repair', 'mint', 'compact', '窗明几净', 'house', 'scene-house-cleaning'),
    photos: ['scene-swept-courtyard'],
    services: [
      ['日常打扫半天', '约 4 小时', 140, '打扫'],
      ['擦玻璃', '约 2 小时', 80, '打扫'],
      ['清洗油烟机', '约 1.5 小时', 90, '清洗'],
    ],
    opinions: [
      [
        '白月娥',
        5,
        '年前打扫的，窗户亮得麻雀都撞上来。',
        '杨美兰：给您贴个窗花就好了。',
        '白月娥：剪好了，送你一张。',
      ],
      ['王德厚', 4, '做事仔细，就是把我的螺丝按大小排了队。'],
    ],
  },
  砌墙铺瓦老师傅: {
    by: '乔志强',
    at: '西固壁村',
    price: [260, 'day'],
    radiusKm: 20,
    when: '上冻以前',
    text: '砌院墙、换瓦、抹灰、铺地砖，二十年手艺，带两个徒弟。先来看现场量尺寸，料单写给您自己买，不赚料钱。',
    card: card('repair', 'repair', 'classic', '一砖一瓦', 'hammer', 'scene-courtyard-wall'),
    photos: ['scene-roof-tiles'],
    services: [
      ['砌院墙一天', '一天', 260, '砌筑'],
      ['屋顶换瓦一天', '一天', 280, '屋面'],
      ['上门看现场', '约 1 小时', 30],
    ],
    opinions: [
      ['白月娥', 5, '老屋的瓦换了三百多片，下了两场雨一滴没漏，手艺是真好。'],
      ['韩老五', 4, '羊圈墙砌得比我屋里的还直。', '乔志强：羊也要面子。'],
    ],
  },
  缝补改衣做布鞋: {
    by: '张桂花',
    at: '武家坪村',
    price: [12, 'custom:件'],
    radiusKm: 5,
    when: '晚饭后不跳舞就在家',
    text: '裤脚、拉链、被面都能做，布鞋按脚剪样子。急用的当天取，孩子的校服不收加急钱。',
    card: card('repair', 'rose', 'classic', '针脚细密', 'heart', 'scene-sewing'),
    photos: [],
    services: [
      ['改裤脚', '当天取', 8, '缝补'],
      ['换拉链', '当天取', 12, '缝补'],
      ['手工布鞋一双', '约一周', 120, '手作'],
    ],
    opinions: [
      ['李秀兰', 5, '布鞋穿上就不想脱，站一天灶台脚不疼。', '张桂花：底子多纳了一层。'],
      ['郭晓磊', 5, '裤子磨破的地方补得看不出来，还便宜。'],
    ],
  },
  搬家拉货四米二: {
    by: '武丽娟',
    at: '北界都村',
    price: [180, 'trip'],
    radiusKm: 20,
    when: '提前一天约',
    text: '四米二厢货，绑带、毛毯、小推车都有。县里县外都跑，过路费按票算。大件我开车，您找两个人帮着抬。',
    card: card('transport', 'silver', 'classic', '稳稳当当', 'truck', 'scene-truck-furniture'),
    photos: [],
    services: [
      ['县内搬家', '约半天', 180, '搬家'],
      ['秋粮拉运', '一趟', 150, '拉货'],
      ['跑一趟阳泉', '当天来回', 420, '拉货'],
    ],
    opinions: [
      ['陈静', 5, '钢琴用毛毯裹了三层，一点没磕着，太仔细了。', '武丽娟：琴比人金贵。'],
      ['刘根山', 5, '守时，说几点到就几点到。'],
    ],
  },
  上门量血压送药: {
    by: '宋志远',
    at: '静安村卫生室',
    price: [10],
    radiusKm: 6,
    when: '每天下午',
    text: '村卫生室医生。量血压、测血糖、换药、教老人分药盒。急病别等我，先打 120。',
    card: card('transport', 'mint', 'classic', '送药上门', 'handheart', 'scene-elderly-care'),
    photos: ['scene-delivered-medicine'],
    services: [
      ['量血压测血糖', '约 20 分钟', 10, '检查'],
      ['伤口换药', '约半小时', 20, '护理'],
      ['整理一周药盒', '约半小时', 10, '护理'],
    ],
    opinions: [
      ['赵爱英', 5, '我婆婆就认宋大夫，说话和气，字还写得大。', '宋志远：药盒上的字，写大点老人看得清。'],
      ['王德厚', 5, '每周三都来，从来不用催。'],
    ],
  },
  装太阳能路灯: {
    by: '王德厚',
    at: '金石坡村',
    price: [120, 'custom:盏'],
    radiusKm: 12,
    when: '晴天上午',
    text: '院门口、巷子口、场院都能装，灯杆我焊，板子朝南。装好教您怎么擦，三年内灯不亮我再来。',
    card: card('repair', 'lemon', 'classic', '天黑就亮', 'sun', 'scene-solar-lamp'),
    photos: [],
    services: [
      ['院门灯一盏', '约 1 小时', 120, '安装'],
      ['换蓄电池', '约半小时', 60, '维修'],
    ],
    opinions: [['赵爱英', 5, '夜里接孩子不用打手电了。', '王德厚：板子上落了灰记得擦一擦。']],
  },
  磨刀磨剪子: {
    by: '王德厚',
    at: '金石坡村',
    price: [5, 'custom:把'],
    radiusKm: 5,
    when: '逢集在桥头',
    text: '',
    card: card('repair', 'silver', 'compact', '越磨越快', 'none'),
    photos: [],
    services: [],
    opinions: [],
  },
  冬天看锅炉: {
    by: '王德厚',
    at: '金石坡村',
    price: [100, 'day'],
    radiusKm: 5,
    when: '入冬到开春',
    text: '学校和村委会的锅炉我都看过。今年村里改了电暖，这活儿先歇着。',
    card: card('repair', 'repair', 'classic', '暖和踏实', 'house', 'scene-snow-terraces'),
    photos: [],
    services: [['夜里看炉', '一夜', 100, '看护']],
    opinions: [],
    closed: true,
  },
}

/**
 * Needs the demo people and the county's places to be known by name; it writes to the records
 * alone and returns nothing.
 */
export function seedAbilities({records}: Server) {
  // The title is the key of the offer, so two offers cannot share one. The index that comes with
  // each entry decides its id and its age.
  for (const [index, [title, offer]] of oldestFirst(Object.entries(offers))) {
    const id = `demo-ability-${index + 1}`
    // Offers lie six days apart: index 0 is 4 days old, index 14 is 88 days old.
    const days = index * 6 + 4
    // May find nothing; the ability is then stored without a map point.
    const place = countyPlaces.find(({name}) => name === offer.at)
    // The default covers prices written as a bare number, such as [50], which turns into 50 in
    // total.
    const [amount, amountUnit = 'total'] = offer.price
    // A missing category becomes an empty array, which flatMap drops, so no undefined gets into
    // the set below. For 掰玉米扛粮食 the three services give 地里活, 场院活, 场院活, and the set keeps two.
    const categories = offer.services.flatMap(([, , , category]) => category ?? [])
    // Amounts are stored as text. A closed offer is kept as unpublished, not left out, so its
    // services are still seeded.
    openAbilities(records).put({
      id,
      publisherId: personNamed(offer.by).id,
      title,
      content: offer.text,
      location: [COUNTY, place?.town, offer.at].join('·'),
      amount: String(amount),
      publication: {
        ...offer.card,
        amountUnit,
        schedule: offer.when,
        serviceRadiusMeters: offer.radiusKm * 1000,
        serviceCategories: [...new Set(categories)],
        mediaItems: [
          ...(offer.card.mediaItems ?? []),
          ...offer.photos.map((name) => ({mediaType: 'image' as const, mediaUrl: picture(name)})),
        ],
      },
      status: offer.closed ? 'unpublished' : 'published',
      createdAt: daysAgo(days),
      ...(place && toMapPoint(place)),
    })
    // The services get the same creation date as the offer itself.
    seedServices(records, id, daysAgo(days), offer.services)
    // Opinions take the age in days instead of a date, because they are spread over that span.
    seedComments(records, id, days, offer.opinions)
  }
}

/**
 * Stores each service as a record of its own that points back to the ability.
 */
function seedServices(records: Server['records'], abilityId: string, createdAt: string, services: Service[]) {
  // The number in the id comes from the index of the entry, so the first offer's services are
  // called demo-ability-1-service-1 and so on.
  for (const [index, [title, duration, price, category]] of oldestFirst(services))
    openAbilityServices(records).put({
      id: `${abilityId}-service-${index + 1}`,
      abilityId,
      title,
      duration,
      amount: String(price),
      unit: 'total',
      description: '',
      categories: category ? [category] : [],
      status: 'published',
      createdAt,
    })
}

/**
 * An opinion with this rating also leaves a like.
 */
const MOST_STARS = 5

/** Opinions are spread over the days since the offer came out, and written after supper, as are the replies. */
function seedComments(records: Server['records'], abilityId: string, days: number, opinions: Opinion[]) {
  const comments = openAbilityComments(records)
  // Opinions are listed from the oldest to the newest, the other way round from the offers.
  for (const [index, [by, rating, content, ...replies]] of opinions.entries()) {
    // Dividing by one more than the number of opinions keeps each strictly between the offer's day
    // and today. For an offer 4 days old with three opinions, index 0 gives 4 * 3 / 4 = 3 days
    // ago, then 2, then 1. The slice keeps the date, and the time is set below.
    const day = daysAgo((days * (opinions.length - index)) / (opinions.length + 1)).slice(0, 10)
    // Turn 0 is the opinion, later turns are its replies, each an hour and four minutes after the
    // one before: the first opinion is written at 19:37, its first reply at 20:41. The minutes are
    // not padded, so they have to stay between 10 and 59; a fourth opinion starts at 37 - 27 = 10.
    const at = (turn: number) => `${day}T${19 + turn}:${String(37 - index * 9 + turn * 4)}:00+08:00`
    // Built even when the opinion has no text, since the replies still refer to it.
    const id = `${abilityId}-comment-${index + 1}`
    const userId = personNamed(by).id
    // A deleted opinion is simply not written. Its replies below point to an id without a record,
    // as they would after a real deletion.
    if (content) comments.put({id, abilityId, userId, rating, content, createdAt: at(0)})
    // The like's id joins ability and person, so one person has a single like for each offer.
    if (rating === MOST_STARS)
      openAbilityLikes(records).put({id: abilityLikeId(abilityId, userId), abilityId})
    // Starts at the opinion and moves on with each reply, so the replies form a chain and do not
    // all hang on the opinion.
    let replyToId = id
    for (const [turn, reply] of replies.entries()) {
      // Splits "name：words" into the person who speaks and what is said; the name has to be that
      // of a demo person.
      const {speaker, words} = spoken(reply)
      // Replies live in the same collection as opinions. They carry replyToId and no rating, which
      // tells them apart.
      const answer = comments.put({
        id: `${id}-${turn + 1}`,
        abilityId,
        userId: speaker.id,
        content: words,
        replyToId,
        createdAt: at(turn + 1),
      })
      // The next reply answers this one. With two replies to demo-ability-3-comment-3, the first
      // answers the opinion and the second answers demo-ability-3-comment-3-1.
      replyToId = answer.id
    }
  }
}
