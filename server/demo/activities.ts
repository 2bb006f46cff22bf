/*
 * Fills a demo server with village posts and community news whose ages are given in hours. Entries
 * name their people, places and pictures in plain words, and seedActivities turns those names into
 * accounts, coordinates and media as it stores them. Both lists go through oldestFirst, and the
 * index that comes with each entry feeds its id and, for posts, the view count and the choice of
 * who likes it. Authors and commenters are resolved through personNamed, so a new name in the
 * texts needs a matching person.
 */
import type {ActivityMusic} from '@/api/schema/activity'
import {openCommunityNews} from '@/server/activities/activity-routes'
import {countyPlaces} from '@/server/places/county'
import type {Server} from '@/server/server'
import {hoursAgo, oldestFirst} from './days'
import {people, personNamed} from './people'
import {mediaNamed, ownSound, picture, track} from './pictures'

/**
 * The part of a post that is not text or media. It is kept apart so that post can take it as one
 * object with named fields, while the title, body and media follow by position.
 */
type Facts = {
  by: string
  /**
   * Compared letter for letter with the names in countyPlaces. A place that is not found there is
   * still shown by this name, but the post then has no address and no coordinates.
   */
  at: string
  /**
   * Age of the post, with fractions allowed: 0.3 is 18 minutes. The times of its comments are
   * worked out from it too.
   */
  hours: number
  topics?: string[]
  /**
   * A wish rather than a stored number: seedActivities picks this many neighbours, and fewer if
   * there are not enough of them. The view count is derived from it as well.
   */
  likes: number
  /**
   * There is no 'public' here because leaving the field out means just that; seedActivities fills
   * it in.
   */
  visibility?: 'followers' | 'private'
  music?: ActivityMusic
}
type DemoPost = Facts & {
  title: string
  body: string
  /** Photos, films and live photos, by the names of their drawings. */
  media: string[]
  /**
   * Keep these in the order they were said. The position decides the time of each comment, and the
   * author of the post may answer among the others.
   */
  comments: [by: string, text: string][]
}

/**
 * Comments are the rest arguments, so they can only follow an explicit media list. A post with
 * comments but no pictures has to pass [] first, as the story of the old stage does; a post with
 * neither can stop after the body.
 */
const post = (
  facts: Facts,
  title: string,
  body: string,
  media: string[] = [],
  ...comments: [string, string][]
): DemoPost => ({...facts, title, body, media, comments})

/** Newest first. */
const posts = [
  post(
    {by: '曹红霞', at: '静阳育苗大棚', hours: 0.3, topics: ['身边新鲜事'], likes: 5},
    '正在棚里直播',
    '点我的头像就能进来。想看哪一垄您说话，现摘现称。',
    ['scene-greenhouse-tomatoes'],
    ['杨美兰', '进去看了，辣椒真水灵。'],
  ),
  post(
    {by: '马福顺', at: '教场村', hours: 0.6, topics: ['身边新鲜事'], likes: 9},
    '今晚要下霜',
    '西北风停了，天这么蓝，后半夜准有霜。白菜先盖一盖，没摘的苹果赶紧下树。',
    ['scene-sunrise-hills'],
    ['孙翠萍', '马叔说的准，我们正抢着摘呢。'],
    ['曹红霞', '棚帘子今天提早放。'],
    ['赵建国', '红薯窖也得盖上了。'],
  ),
  post(
    {by: '李浩然', at: '站前路', hours: 0.9, topics: ['昔阳生活'], likes: 9, music: track('快乐尤克里里')},
    '拍了一段放风筝的孩子',
    '线放到头了还要放。直播间里问在哪儿拍的，就在北岩村口那片草地。',
    ['film-kites'],
    ['陈静', '穿黄衣服的是我学生！'],
    ['白月娥', '我小时候放的是自己糊的。'],
  ),
  post(
    {by: '韩老五', at: '洪水村', hours: 1.4, topics: ['随手拍'], likes: 12},
    '羊下山',
    '天一黑它们自己就往家走，我在后头跟着就行。',
    ['film-sheep'],
    ['李浩然', '五叔拍得比我稳。'],
    ['马福顺', '头羊又肥了。'],
  ),
  post(
    {by: '李秀兰', at: '西大街村', hours: 2, topics: ['美食探店'], likes: 12},
    '手擀面，西红柿鸡蛋卤',
    '中午就做了这个。面要醒够半个钟头，卤里最后放一把蒜苗，香。',
    ['live-noodles'],
    ['郭晓磊', '秀兰姐，我送货路过能蹭一碗不？'],
    ['李秀兰', '来，锅里还有。'],
    ['王德厚', '西红柿炒出红油再下鸡蛋，是这个顺序吧？'],
    ['李秀兰', '反了，鸡蛋先炒出来盛着。'],
  ),
  post(
    {by: '赵建国', at: '河湾村', hours: 5, topics: ['昔阳生活'], likes: 14},
    '河滩的玉米全收完了',
    '一亩差不多一千三百斤。谢谢根山的机器，谢谢来帮忙的各位，晚上都早点歇着。',
    ['scene-corn-harvest', 'scene-corn-on-roof'],
    ['刘根山', '地平，好收。'],
    ['武丽娟', '七趟车，我腰都直不起来了，哈哈。'],
    ['李秀兰', '明天中午还是送到桥边？'],
    ['赵建国', '对，二十二个人的。'],
  ),
  post(
    {by: '张桂花', at: '文化广场', hours: 7, topics: ['昔阳生活'], likes: 11, music: ownSound('film-dance')},
    '新队形，看看齐不齐',
    '陈静给放的曲子。后排的往中间靠一点就更好了。',
    ['film-dance'],
    ['赵爱英', '第二排左边那个是我。'],
    ['陈静', '齐！明天学下半段。'],
  ),
  post(
    {by: '张桂花', at: '文化广场', hours: 9, topics: ['随手拍', '昔阳生活'], likes: 8},
    '',
    '新学的扇子舞，跳错了两处，没人看出来。今晚七点还在广场，膝盖好的都来。',
    ['scene-square-dance'],
    ['赵爱英', '我看出来了，我没说。'],
    ['陈静', '音响我带，上次那个有杂音。'],
  ),
  post(
    {by: '李浩然', at: '北岩村', hours: 14, topics: ['身边新鲜事'], likes: 11},
    '翠萍姐家的红富士，明早八点直播',
    '甜度测出来十六点五。五斤一箱，坏一个赔两个，县城里的晓磊当天送到。',
    ['scene-apple-picking', 'scene-apple-box-gate'],
    ['孙翠萍', '这孩子，把我拍得跟明星似的。'],
    ['郭晓磊', '三轮车已经充满电。'],
    ['白月娥', '给我留一箱，要小个的，牙不行了。'],
  ),
  post(
    {by: '马福顺', at: '教场村', hours: 17, topics: ['随手拍'], likes: 10},
    '去年腊月初八那场雪，一直下到第二天晌午，梯田白得分不出哪一层是谁家的，我在窗根底下拍了这一段',
    '瑞雪兆丰年，今年的谷子就是它给的。',
    ['film-snow'],
    ['韩老五', '那天我的羊一步也不肯出圈。'],
  ),
  post(
    {by: '王德厚', at: '金石坡村', hours: 20, topics: ['身边新鲜事'], likes: 13},
    '村口的灯又亮了',
    '不是灯坏，是接头进了水。换了防水盒，再下雨也不怕。晚上走那段路的放心走。',
    ['scene-solar-lamp'],
    ['张桂花', '昨晚回来一看亮堂堂的，就知道是你修的。'],
    ['宋志远', '老人晚上出门少摔一跤，比我开药强。'],
  ),
  post(
    {by: '韩老五', at: '洪水村', hours: 27, likes: 10},
    '羊比人认路',
    '起雾，我走岔了，头羊站那儿等我。一百二十只，一只不少。',
    ['scene-sheep-herd'],
    ['马福顺', '起雾别上北坡，听羊的。'],
    ['李浩然', '五叔，哪天带我上山拍一天？'],
    ['韩老五', '四点半起得来就行。'],
  ),
  post(
    {by: '赵爱英', at: '南庄村', hours: 33, topics: ['美食探店'], likes: 9},
    '猪肉白菜，包了一百八十个',
    '冻上一半，剩下的给前院后院都端一盘。谁家孩子爱吃，拿碗来。',
    ['scene-dumplings'],
    ['杨美兰', '这褶子捏得，一个模子刻的。'],
    ['宋志远', '婶子，血压药按时吃，饺子蘸醋别蘸酱油。'],
  ),
  post(
    {by: '白月娥', at: '黄岩村', hours: 36, topics: ['治愈'], likes: 13},
    '老戏台的故事',
    [
      '浩然让我把唱戏那年的事写下来，我说，他打字。',
      '那年我十七，戏班子从和顺过来，在咱村老槐树下搭台，一唱就是五天。头一晚唱《打金枝》，台下挤得站不住脚，孩子们都骑在墙头上。',
      '第三天下起雨来，班主说歇一天。我爹不让，领着人把各家的炕席都抱来，一张搭一张，硬是给戏台搭了个顶。雨打在席子上，比锣鼓还响，唱戏的笑，听戏的也笑。',
      '唱到半夜，扮公主的姑娘嗓子哑了，喝了我家一碗红枣水，接着唱。走的时候她把头上的一朵绒花给了我，说等明年再来。',
      '第二年修水库，戏班子没来。第三年也没来。那朵绒花我一直收着，颜色退了，还是好看。',
      '去年村里把老戏台重新刷了漆，柱子上的龙又有了眼睛。正月十五要是有人来唱，我还坐第一排，给唱戏的人备一碗红枣水。',
      '你们谁家老人也记得那几天的，来我院子里坐坐，咱们对一对，看我有没有记错。',
    ].join('\n'),
    [],
    ['马福顺', '没记错，那顶席子有两张是我家的。'],
    ['李浩然', '奶奶，绒花能给大家看看不？'],
    ['张桂花', '看得我掉眼泪了。'],
  ),
  post(
    {by: '陈静', at: '乐平小学', hours: 40, topics: ['治愈'], likes: 12},
    '她第一次弹完了整首',
    '练了四个月，今天一个音没错。弹完她先回头看奶奶。',
    ['scene-piano-lesson'],
    ['白月娥', '看得我眼热。'],
    ['武丽娟', '陈老师，我家小子还收不收？坐不住那种。'],
    ['陈静', '收，坐不住的先学打鼓。'],
  ),
  post(
    {by: '赵建国', at: '河湾村', hours: 46, likes: 0, visibility: 'private'},
    '秋收的账',
    '收割机一千八，柴油二百四，拉运七百，饭钱五百二。玉米留两千斤喂鸡，其余等价钱过一块二再卖。',
  ),
  post(
    {by: '郭晓磊', at: '城关农贸市场', hours: 52, topics: ['昔阳生活', '随手拍'], likes: 7},
    '逢三逢八，赶集',
    '小葱一块五一把，红薯十块钱一袋。停车别停桥上，刚有人被叫去挪车，就是我。',
    ['scene-market-day'],
    ['杨美兰', '卖笤帚的老汉今天来了没？'],
    ['郭晓磊', '来了，在最东头。'],
  ),
  post(
    {by: '白月娥', at: '黄岩村', hours: 60, topics: ['治愈'], likes: 14},
    '老槐树底下',
    '我嫁过来那年它就这么粗。树下坐的人换了几茬，说的还是那些话。',
    ['scene-old-locust-tree'],
    ['张桂花', '婶子，明天我带瓜子去。'],
    ['李浩然', '奶奶再讲讲唱戏那年的事吧，上回没听完。'],
  ),
  post(
    {by: '乔志强', at: '西固壁村', hours: 71, likes: 6},
    '这面墙能站五十年',
    '线是线，缝是缝。两个徒弟砌的，我就在旁边喝茶。',
    ['scene-courtyard-wall'],
    ['杨美兰', '我家那段什么时候轮上？'],
    ['乔志强', '下周二，沙子先备半方。'],
  ),
  post(
    {by: '孙翠萍', at: '北岩村', hours: 78, topics: ['昔阳生活'], likes: 8, music: track('温柔钢琴曲')},
    '',
    '枣晒好了，今年雨水少，肉厚。熬粥放五六颗就甜，不用搁糖。',
    ['scene-red-dates'],
    ['赵爱英', '换不换？我拿核桃换。'],
    ['孙翠萍', '换！一斤换一斤。'],
  ),
  post(
    {by: '李秀兰', at: '西大街村', hours: 88, topics: ['美食探店'], likes: 11, visibility: 'followers'},
    '寿宴的菜单定了',
    '八凉八热，压轴是扣肉。老人牙口不好，丸子我做软的。想学的那天早上五点来帮厨。',
    ['scene-banquet-cooking'],
    ['张桂花', '算我一个，我会剥蒜。'],
    ['赵建国', '桌椅不够说一声，村委会有三十套。'],
  ),
  post(
    {by: '宋志远', at: '静安村卫生室', hours: 99, topics: ['身边新鲜事'], likes: 10},
    '流感疫苗到了',
    '六十岁以上免费，带身份证，早上八点到十一点。走不动的打个招呼，我背着箱子上门。',
    ['scene-elderly-care'],
    ['白月娥', '宋大夫，打完能喝酒不？'],
    ['宋志远', '奶奶，打不打都少喝。'],
  ),
  post(
    {by: '武丽娟', at: '北界都村', hours: 112, likes: 7},
    '搬家搬出一窝猫',
    '衣柜后头藏了三只，东家说归我了。车上垫了棉被，一路没叫。谁家想养一只？',
    ['scene-truck-furniture'],
    ['陈静', '我要一只！有照片吗？'],
    ['武丽娟', '都黑的，照出来就是三团煤。'],
  ),
  post(
    {by: '王德厚', at: '金石坡村', hours: 124, topics: ['随手拍'], likes: 12},
    '',
    '它在我家墙头晒太阳，比我还准时，十点到，两点走。不是我家的。',
    ['scene-cat-on-wall'],
    ['张桂花', '是我家的，叫南瓜。'],
    ['王德厚', '那它中午在我家吃的鱼，记你账上。'],
  ),
  post(
    {by: '曹红霞', at: '静阳育苗大棚', hours: 140, topics: ['昔阳生活'], likes: 6},
    '棚里还是夏天',
    '外头穿棉袄，里头穿短袖。西红柿红了头一茬，明天早上拉到县城，要的提前说。',
    ['scene-greenhouse-tomatoes', 'scene-vegetable-seedlings'],
    ['李秀兰', '给我留二十斤，寿宴用。'],
    ['曹红霞', '挑硬实的给你。'],
  ),
  post(
    {by: '杨美兰', at: '秦山村', hours: 163, topics: ['治愈'], likes: 9},
    '擦完最后一块玻璃',
    '东家大爷说，他看见对面山了，好几年没这么清楚过。',
    ['scene-house-cleaning'],
    ['宋志远', '也劝他去查查白内障。'],
    ['杨美兰', '说了，他说下个集就去。'],
  ),
  post(
    {by: '刘根山', at: '车寺村', hours: 190, likes: 8},
    '农机换了新皮带',
    '机器跟人一样，秋天最累，得先喂饱。皋落、界都这边要收的，群里报名，按地块远近来。',
    ['scene-tractor-service'],
    ['赵建国', '擦得比我家锅还亮。'],
  ),
  post(
    {by: '马福顺', at: '教场村', hours: 236, topics: ['晚霞', '随手拍'], likes: 13},
    '谷子黄了',
    '种了一辈子，年年看，年年还想站一会儿。',
    ['scene-millet-terraces'],
    ['李浩然', '马爷爷这句我能拿去当标题吗？'],
    ['马福顺', '拿去，不收钱。'],
    ['陈静', '带学生去写生，行不行？'],
  ),
  post(
    {by: '赵建国', at: '松溪河公园', hours: 300, topics: ['治愈', '随手拍'], likes: 7},
    '小时候摸鱼的地方',
    '水又清了，石头一块一块能数出来。带孩子来的看好脚下，滑。',
    ['scene-river-stones'],
    ['王德厚', '当年你把我鞋冲走一只，还记得不？'],
    ['赵建国', '记得，赔了你一双新的。'],
  ),
  post(
    {by: '陈静', at: '文化巷', hours: 360, topics: ['治愈'], likes: 9},
    '',
    '找到一张元宵节的灯，按住看，它还亮着。',
    ['live-lanterns'],
    ['郭晓磊', '那晚我在桥头卖汤圆，一锅没剩。'],
  ),
  post(
    {by: '韩老五', at: '洪水村', hours: 420, topics: ['身边新鲜事'], likes: 11},
    '水泥路修到羊圈了',
    '以前背料上山要歇三回，现在三轮车一脚油。路边别堆柴火，会车过不去。',
    ['scene-new-road'],
    ['武丽娟', '太好了，以后能开到门口拉羊。'],
  ),
  post(
    {by: '白月娥', at: '黄岩村', hours: 560, topics: ['昔阳生活'], likes: 12},
    '翻出春天的照片',
    '孙女给拍的。杏花开那几天，风一吹，满院子都是。再过四个月又能看见了。',
    ['scene-kites', 'live-blossoms', 'scene-old-locust-tree'],
    ['张桂花', '到时候我带炕桌，咱在树底下吃饭。'],
    ['曹红霞', '婶子家的杏也甜，别忘了留。'],
  ),
]

/**
 * Here hours is the age of the notice and scene the name of an optional picture. Neither is stored
 * under that name; seedActivities takes both out and derives createdAt and imageUrls from them.
 */
const news = [
  {
    title: '明天上午河湾小区停水检修',
    desc: '八点到十二点，河湾小区和滨河路一带停水更换阀门，请提前存水。供水抢修电话贴在各单元门口。',
    source: '昔阳县供水公司',
    important: true,
    hours: 3,
  },
  {
    title: '今冬取暖补贴开始登记',
    desc: '带身份证和银行卡到村委会登记，行动不便的由村干部上门办理，月底截止。',
    source: '乐平镇便民服务中心',
    important: false,
    hours: 26,
  },
  {
    title: '西寨乡洪水村通村公路通车',
    desc: '全长四点二公里，三轮车和小货车可以直接到村。弯道较多，请慢行。',
    source: '昔阳县交通运输局',
    important: false,
    hours: 75,
    scene: 'scene-new-road',
  },
]

/**
 * Ids, views and likers depend on the index of an entry, not on its content. Inserting or removing
 * a post can therefore renumber others and change who likes them, which matters to anything that
 * refers to an id such as demo-post-3.
 */
export function seedActivities(server: Server) {
  const {activities} = server.rules.activities
  // The rest object is named post and hides the helper of that name inside the loop. It holds what
  // was not taken out by name: title, body, media, comments, topics and music.
  for (const [index, {by, at, hours, likes, visibility = 'public', ...post}] of oldestFirst(posts)) {
    const author = personNamed(by)
    // The author is left out so that nobody likes their own post. The order of people is kept,
    // which the rotation below relies on.
    const neighbours = people.filter(({id}) => id !== author.id).map(({id}) => id)
    // Everybody's turn comes, so that not the same few like everything.
    const first = (index * 5) % neighbours.length
    // Reads the neighbours as a ring that starts at first, then cuts it to length. With 17
    // neighbours, index 4 starts at 20 % 17 = 3, so 5 likes come from positions 3 to 7; a start
    // near the end wraps round to the beginning. As the ring holds each neighbour once, nobody
    // likes a post twice.
    const likedBy = [...neighbours.slice(first), ...neighbours.slice(0, first)].slice(0, likes)
    // May be undefined, which is why the address and both coordinates below are read with a guard.
    const place = countyPlaces.find(({name}) => name === at)
    // Comments are spread between the post and now: a post 2 hours old with four comments gets the
    // first 2 * (1 - 1/6), about 1.67 hours ago, and the last about 0.67 hours ago. The extra 2 in
    // the divisor keeps the last one from falling on the present moment. Inside that map, at is
    // the position of the comment and no longer the place. Only the first comment gets likes, from
    // the first two likers of the post. As mediaNamed is handed straight to map, a second
    // parameter added to it would receive the index.
    activities.put({
      title: post.title,
      body: post.body,
      location: at,
      locationAddress: place && place.town + (place.street ?? ''),
      longitude: place?.longitude,
      latitude: place?.latitude,
      visibility,
      topics: post.topics ?? [],
      music: post.music,
      mediaItems: post.media.map(mediaNamed),
      id: `demo-post-${index + 1}`,
      userId: author.id,
      createdAt: hoursAgo(hours),
      views: likes * 7 + index,
      likedBy,
      comments: post.comments.map(([name, content], at) => ({
        id: `demo-post-${index + 1}-comment-${at + 1}`,
        userId: personNamed(name).id,
        content,
        createdAt: hoursAgo(hours * (1 - (at + 1) / (post.comments.length + 2))),
        likedBy: at === 0 ? likedBy.slice(0, 2) : [],
      })),
    })
  }

  // Numbering starts again at 1 with the prefix demo-, apart from the demo-post- ids. The spread
  // copies only what is left in notice, so a field added to a news entry is stored too unless it
  // is taken out here like hours and scene.
  for (const [index, {hours, scene, ...notice}] of oldestFirst(news))
    openCommunityNews(server.records).put({
      ...notice,
      id: `demo-${index + 1}`,
      imageUrls: scene ? [picture(scene)] : [],
      videoUrls: [],
      createdAt: hoursAgo(hours),
    })
}
