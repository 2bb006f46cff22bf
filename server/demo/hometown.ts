/*
 * Fills the store with sample promotion campaigns, each in a different state of progress. For
 * every entry in the list, seedHometown stores the campaign, starts it through the server's rules
 * at a moment some days back, and then rewrites the first of its tasks as settled with the listed
 * answers. People who are still busy claim through the same rules last. Sponsors, answerers and
 * claimants are given by nickname and turned into account ids by personNamed.
 */
import {
  campaignTitle,
  openHometownCampaigns,
  openHometownTasks,
  type StoredCampaign,
} from '@/server/hometown/hometown-rules'
import type {Server} from '@/server/server'
import {daysAgo} from './days'
import {personNamed} from './people'

type DemoCampaign = Pick<StoredCampaign, 'theme' | 'places' | 'taskCount' | 'reward' | 'blessing'> & {
  by: string
  anonymous?: boolean
  /**
   * How many days before seeding the campaign starts. The list runs 16, 8, 5, 2, which keeps it
   * oldest first.
   */
  days: number
  /** Who did a task, with what they wrote about it. */
  done: [name: string, answer: string][]
  /** Who is at it now. */
  claimed: string[]
}

/** Oldest first. */
const campaigns: DemoCampaign[] = [
  {
    by: '陈静',
    theme: '核桃开杆推广',
    places: ['教场村'],
    taskCount: 10,
    reward: 1,
    blessing: '愿山里的核桃，个个有人惦记。',
    days: 16,
    done: [
      ['张桂花', '拍了马福顺家的核桃，发在广场舞群里，有三个人问价。'],
      ['刘根山', '跟太原的战友说了，薄皮的，一捏就开。他要二十斤。'],
      ['孙翠萍', '初六赶集：核桃八块，红枣六块，小米五块五。'],
      ['郭晓磊', '帮村东头的马大爷挂出去一袋核桃，动态叫“自家树上的”。'],
      ['杨美兰', '核桃仁拌菠菜：菠菜焯水，核桃仁炒香，加醋和盐。'],
      ['乔志强', '拍的是刚打下来的青皮核桃，发在工地群里。'],
      ['白月娥', '给外甥女讲了怎么挑：掂着沉、摇着不响的好。'],
      ['李浩然', '初九行情：核桃八块二，比上一集涨了两毛。'],
      ['曹红霞', '帮李奶奶挂了三十个土鸡蛋和一篮核桃，当天就有人来拿。'],
      ['赵爱英', '核桃馍：核桃碎和红糖包进去，锅里烙到两面黄。'],
    ],
    claimed: [],
  },
  {
    by: '赵建国',
    theme: '助农推广任务包',
    places: ['河湾村', '西大街村'],
    taskCount: 20,
    reward: 1.5,
    blessing: '愿每一位辛勤的你，收获满满，好运常伴',
    days: 8,
    done: [
      ['郭晓磊', '拍了河滩刚掰下来的玉米，发在送货群里。'],
      ['武丽娟', '跟榆次的客户讲了咱这儿的玉米面，他让下趟捎两袋。'],
      ['白月娥', '十五集上：玉米一块一，萝卜八毛，大葱一块五。'],
      ['韩老五', '帮隔壁老哥挂了半只羊，写的是“山上跑大的”。'],
    ],
    claimed: ['杨美兰'],
  },
  {
    by: '孙翠萍',
    theme: '苹果上市推广',
    places: ['北岩村', '车寺村'],
    taskCount: 10,
    reward: 2,
    blessing: '果子甜，日子也甜。',
    days: 5,
    done: [
      ['刘根山', '拍了园子里的红富士，红得透亮，发在农机群。'],
      ['陈静', '给省城的同学讲了怎么存：套袋放阴凉处，能放到过年。'],
      ['马福顺', '集上苹果三块，梨两块五，山楂四块。'],
      ['宋志远', '帮村口王大娘挂出去两箱苹果，叫“大娘家的苹果不打蜡”。'],
      ['赵爱英', '蒸苹果：挖掉核，塞两颗红枣，蒸一刻钟，孩子爱吃。'],
      ['曹红霞', '拍了装筐的场面，发在大棚户的群里。'],
      ['乔志强', '跟阳泉的工友介绍了，约好周末来拉五箱。'],
      ['张桂花', '初三集上的苹果两块八，比园子里摘贵五毛。'],
    ],
    claimed: ['白月娥'],
  },
  {
    by: '李浩然',
    theme: '山货出山推广',
    places: ['洪水村', '黄岩村', '静阳村'],
    taskCount: 30,
    reward: 1.5,
    blessing: '好东西走出大山，大家都有份功劳。',
    anonymous: true,
    days: 2,
    done: [
      ['韩老五', '拍了坡上的连翘和羊群，发在放羊的群里。'],
      ['郭晓磊', '跟平定的老板讲了洪水村的小杂粮，要了个联系方式。'],
    ],
    claimed: ['李秀兰', '宋志远'],
  },
]

export function seedHometown(server: Server) {
  const {records} = server
  const rules = server.rules.hometown
  const tasks = openHometownTasks(records)
  // Takes out the fields that only steer the seeding, so that what remains in campaign can be
  // spread into the stored record. A missing anonymous becomes false here.
  for (const [index, {by, days, done, claimed, anonymous = false, ...campaign}] of campaigns.entries()) {
    const {id} = openHometownCampaigns(records).put({
      ...campaign,
      id: `demo-hometown-${index + 1}`,
      sponsorId: personNamed(by).id,
      title: campaignTitle(campaign.places, campaign.theme),
      anonymous,
    })
    rules.start(id, daysAgo(days))
    // Tasks are read back after start and paired with answers by position. The apple campaign has
    // eight answers, so at most its first eight tasks are settled. If there are fewer tasks than
    // answers, the surplus answers are left out silently.
    for (const [at, task] of rules.tasksOf(id).slice(0, done.length).entries()) {
      // The slice keeps the position below done.length, so the fallbacks only satisfy the type
      // checker.
      const [name = '', answer] = done[at] ?? []
      tasks.put({...task, status: 'settled', userId: personNamed(name).id, answer})
    }
    // Claims come after the settled tasks are stored, and go through the rules instead of a direct
    // put.
    for (const name of claimed) rules.claim(personNamed(name), id)
  }
}
