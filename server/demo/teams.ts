/*
 * Writes the demo teams with their check-ins, invitations, plans, work logs and machines. The list
 * describes each team by people's names and by days counted from today; seedTeams turns these into
 * ids and dates, stores the team, and passes its id and owner on to seedTools for the plans, logs
 * and machines. Machine types and offered abilities are looked up in the records, so profiles and
 * abilities have to be there before seedTeams runs.
 */
import {openAbilities} from '@/server/abilities/ability-rules'
import {openMachineryProfiles} from '@/server/machinery/machinery'
import type {Records} from '@/server/records'
import {found} from '@/server/refusal'
import type {Server} from '@/server/server'
import {openTeamCheckins, openTeamTools, teamCheckinId} from '@/server/teams/team-records'
import {openTeamInvitations, openTeams} from '@/server/teams/team-rules'
import {dayBefore, daysAgo, hoursAgo, minutesAgo} from './days'
import {personNamed} from './people'

/**
 * People are given by the names that personNamed knows, machines by the exact name in their
 * owner's profile. Days in plans, work and machines grow towards the future, whereas dayBefore
 * counts back, which is why seedTools negates them.
 */
type DemoTeam = {
  name: string
  code: string
  area: string
  about: string
  announcement?: string
  isPrivate?: boolean
  /** The owner first. */
  people: string[]
  /** Who was in it once. */
  left?: string[]
  /**
   * Not in the team yet: gets a pending invitation from the owner and isn't put among the members.
   */
  invited?: string
  /** What the owner offers together with the others. */
  offer?: string
  /**
   * The age of the team: 96 sets its creation 96 days back.
   */
  days: number
  /** By the days from today on: what, who, and what else there is to know. */
  plans?: [day: number, title: string, people: string[], note?: string][]
  /** By the days from today on: what, how far in per cent. */
  work?: [day: number, title: string, progress: number, note?: string][]
  /** By the days from today on: whose machine. */
  machines?: [day: number, machine: string, owner: string][]
  /** Machines that stand ready, and those whose owner still has to say yes. */
  lent?: [machine: string, owner: string][]
  asked?: [machine: string, owner: string][]
}

/** Oldest first. */
const teams: DemoTeam[] = [
  {
    name: '西大街帮厨队',
    code: '3105826479',
    area: '乐平镇及周边',
    about: '谁家有红白事，洗菜、切配、端盘子，一个电话就到。',
    announcement: '初八东关老张家娶媳妇，十二桌，早上五点半在他家院里集合，围裙自带。',
    isPrivate: true,
    people: [
      '李秀兰',
      '赵爱英',
      '杨美兰',
      '赵建国',
      '张桂花',
      '郭晓磊',
      '陈静',
      '曹红霞',
      '白月娥',
      '宋志远',
    ],
    days: 210,
  },
  {
    name: '河湾秋收互助队',
    code: '6028174395',
    area: '乐平镇河湾村及周边 10 公里',
    about: '一家收完收下一家，机器、车、人手统一排，不误农时。',
    announcement: '明早 6:30 桥头集合，先收坡上四家。露水大，换双旧鞋，水我带。',
    people: ['赵建国', '刘根山', '孙翠萍', '武丽娟', '王德厚'],
    left: ['乔志强'],
    invited: '李秀兰',
    offer: '掰玉米扛粮食',
    days: 96,
    plans: [
      [-6, '坡上四家掰玉米', ['赵建国', '刘根山', '孙翠萍', '乔志强'], '桥头集合，自带手套'],
      [-5, '坡上四家掰玉米', ['赵建国', '刘根山', '孙翠萍']],
      [-1, '河滩地秸秆还田', ['刘根山']],
      [0, '东头老马家收玉米', ['赵建国', '孙翠萍', '武丽娟'], '早上 6:30 桥头集合'],
      [0, '拉粮食到镇上粮站', ['武丽娟'], '先装干的'],
      [1, '翻地晾场', []],
      [3, '河湾村秋耕', ['刘根山', '王德厚']],
      [7, '修东渠闸门', ['王德厚', '赵建国']],
    ],
    work: [
      [-6, '坡上四家掰玉米', 42.5, '下午有雨，收了两家'],
      [-5, '坡上四家掰玉米', 100],
      [0, '东头老马家收玉米', 0, '露水大，等地干'],
    ],
    machines: [
      [-1, '东方红 LX904', '刘根山'],
      [0, '四米二厢式货车', '武丽娟'],
      [3, '东方红 LX904', '刘根山'],
    ],
    lent: [
      ['东方红 LX904', '刘根山'],
      ['玉米收割机（三行）', '刘根山'],
      ['四米二厢式货车', '武丽娟'],
    ],
    asked: [['汽油发电机', '王德厚']],
  },
  {
    name: '金石坡水电维修队',
    code: '4719302586',
    area: '大寨镇、乐平镇',
    about: '灯不亮、水管漏、电炕不热，先看后修，材料按进价。',
    people: ['王德厚', '郭晓磊'],
    offer: '上门修水电',
    days: 61,
  },
  {
    name: '昔阳山货直播组',
    code: '8350917264',
    area: '昔阳县',
    about: '轮流开播，一起装箱，帮乡亲们把核桃、小米、蜂蜜卖到外头去。',
    announcement: '本周直播排班：周二大棚西红柿，周四核桃，周六蜂蜜。要上架的东西提前一天送到站前路。',
    people: ['李浩然', '曹红霞', '马福顺', '陈静'],
    invited: '赵建国',
    days: 33,
  },
  {
    name: '西固壁瓦工队',
    code: '2964085731',
    area: '三都乡、赵壁乡',
    about: '砌墙、铺瓦、抹灰，自带工具，雨天不开工。',
    people: ['乔志强', '韩老五'],
    invited: '王德厚',
    days: 12,
  },
]

/** The type is the one in the owner's profile. */
function machineOf(records: Records, machineName: string, owner: string) {
  const ownerId = personNamed(owner).id
  // An owner without a profile and a machine that the profile doesn't list both end up as
  // undefined, which found receives together with the machine's name.
  const machines = openMachineryProfiles(records).get(ownerId)?.machineItems
  const {machineType} = found(
    machines?.find((machine) => machine.machineName === machineName),
    machineName,
  )
  return {ownerId, machineName, machineType}
}

function seedTools({records}: Server, teamId: string, ownerId: string, team: DemoTeam) {
  const {schedules, logs, assignments, lent, requests} = openTeamTools(records)
  const {plans = [], work = [], machines = []} = team
  // The ids follow from the position: the first plan of a team ends in "-plan-0". The kind keeps
  // entries of different lists apart, even where they share an index.
  const common = (kind: string, index: number) => ({id: `${teamId}-${kind}-${index}`, teamId})
  // A plan for day 3 calls dayBefore(-3), three days ahead, and one for day -6 calls dayBefore(6),
  // six days ago.
  for (const [index, [day, title, people, note = '']] of plans.entries())
    schedules.put({
      ...common('plan', index),
      date: dayBefore(-day),
      title,
      memberIds: people.map((name) => personNamed(name).id),
      note,
      status: 'planned',
    })
  for (const [index, [day, title, progress, note = '']] of work.entries())
    logs.put({...common('work', index), date: dayBefore(-day), title, progress, note, createdBy: ownerId})
  for (const [index, [day, name, owner]] of machines.entries()) {
    // An assignment names the machine's owner as memberId, so ownerId is taken out and only the
    // machine's name and type are spread.
    const {ownerId: memberId, ...machine} = machineOf(records, name, owner)
    assignments.put({...common('machine', index), ...machine, memberId, date: dayBefore(-day), note: ''})
  }
  for (const [index, machine] of (team.lent ?? []).entries())
    lent.put({
      ...common('lent', index),
      ...machineOf(records, ...machine),
      source: 'owner',
      status: 'active',
    })
  // Two people meet in a request: ownerId, from machineOf, is whose machine it is, and requesterId
  // is the owner of the team, who asks for it.
  for (const [index, machine] of (team.asked ?? []).entries())
    requests.put({
      ...common('asked', index),
      ...machineOf(records, ...machine),
      requesterId: ownerId,
      note: '',
      status: 'pending',
    })
}

export function seedTeams(server: Server) {
  const {records} = server
  const abilities = openAbilities(records)
  for (const team of teams) {
    const {
      name,
      code,
      area,
      about,
      announcement = '',
      isPrivate,
      people,
      left = [],
      invited,
      offer,
      days,
    } = team
    const memberIds = people.map((person) => personNamed(person).id)
    // The first name in people becomes the owner, so reordering the list hands the team to
    // somebody else.
    const [ownerId = ''] = memberIds
    const id = `demo-team-${code}`
    openTeams(records).put({
      id,
      teamCode: code,
      name,
      description: about,
      serviceArea: area,
      ownerId,
      status: 'active',
      createdAt: daysAgo(days),
      announcement,
      announcementUpdatedAt: announcement && hoursAgo(14),
      isPublic: !isPrivate,
      memberIds,
      formerIds: left.map((person) => personNamed(person).id),
      finderIds: [],
    })
    // Today and three earlier days; the day three days back stays empty, so the row has a gap.
    for (const back of [0, 1, 2, 4]) {
      const day = dayBefore(back)
      // Who signs in to try the app has today's check-in still before them.
      const present = back ? memberIds : memberIds.filter((userId) => !userId.startsWith('demo')).slice(0, 2)
      // Earlier days have everybody at a fixed minute, 06:21 for yesterday and 06:24 four days
      // back. Today has at most two people, 40 minutes ago.
      for (const userId of present)
        openTeamCheckins(records).put({
          id: teamCheckinId(id, day, userId),
          at: back ? `${day}T06:2${back}:00+08:00` : minutesAgo(40),
        })
    }
    if (invited)
      openTeamInvitations(records).put({
        id: `demo-invitation-${code}`,
        teamId: id,
        inviterId: ownerId,
        userId: personNamed(invited).id,
        status: 'pending',
        createdAt: hoursAgo(20),
      })
    seedTools(server, id, ownerId, team)
    // Matches by exact title and takes the first hit. The ability is written back with the team's
    // id in its publication and the rest kept; a title that nothing matches leaves the abilities
    // as they are.
    const offered = abilities.all().find(({title}) => title === offer)
    if (offered) abilities.put({...offered, publication: {...offered.publication, teamId: id}})
  }
}
