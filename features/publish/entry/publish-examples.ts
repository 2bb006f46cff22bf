type PublishExample = {
  title: string
  /** A need as a neighbour would say it, with all that others have to know. */
  text: string
  /** Further words that it is found by. */
  keys: string
}

export const publishExamples: PublishExample[] = [
  {
    title: '收庄稼',
    text: '玉米地有四亩，明天想找两个人来收，一天干完，每人两百块，在金石坡村。',
    keys: '玉米 收庄稼 收割 找人 一天',
  },
  {
    title: '小店招晚班伙伴',
    text: '山杏咖啡馆招一位晚班兼职，点单、打包、收拾桌子，时薪 20 元起，周一、周三、周五晚上六点到九点。',
    keys: '招聘 招工 咖啡 兼职 晚班 山杏咖啡馆',
  },
  {
    title: '教钢琴',
    text: '何老师教孩子弹钢琴，从认识琴键开始，一对一，一节课 45 分钟左右，120 元起，也可以上门。',
    keys: '教钢琴 钢琴课 儿童启蒙 音乐教育 一对一 上门 何老师',
  },
  {
    title: '租用土地',
    text: '想租邻居在武家坪村的两亩地，从三月一日起租三年，每年租金八百元。',
    keys: '租地 土地 租用 合约 三年',
  },
  {
    title: '运输农资',
    text: '明天下午找一辆车，把十袋化肥拉到车寺村，半天就够，一共给八十元。',
    keys: '运输 拉货 化肥 农资 当天 半天',
  },
  {
    title: '果园剪枝',
    text: '五亩苹果树要剪枝，明天开始找三个人干两天，每人每天一百六十元，在北岩村。',
    keys: '果园 苹果树 剪枝 修剪 找人 农活 两天',
  },
  {
    title: '农活承包',
    text: '教场村二十亩谷子承包出去，收割带装车，十月八日开始，三天干完，总价四千元。',
    keys: '承包 农活 谷子 收割 装车 合约 三天 教场村',
  },
  {
    title: '修理农机',
    text: '拖拉机打不着火，想请师傅今天过来看看，大概半天到一天，修好付两百元。',
    keys: '维修 农机 拖拉机 半天 一天',
  },
]

/** What is searched for. The first shows all. */
export const publishExampleFilters = ['', '招聘', '钢琴课', '收庄稼', '租地', '拉货']

export function findExamples(search: string) {
  const wanted = search.trim().toLowerCase()
  return publishExamples.filter(({title, text, keys}) =>
    `${title} ${text} ${keys}`.toLowerCase().includes(wanted),
  )
}
