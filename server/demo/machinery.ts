/*
 * Stores sample machinery profiles for five people, keyed by nickname. The machine helper shapes
 * each machine and turns photo names into picture URLs; seedMachinery then resolves the nickname,
 * adds identity and status, and passes the result through the schema before storing it. The
 * profiles may therefore be partial, as long as the schema accepts what is left out.
 */
import {type MachineryProfile, machineryProfileSchema} from '@/api/schema/machinery'
import {openMachineryProfiles} from '@/server/machinery/machinery'
import type {Server} from '@/server/server'
import {personNamed} from './people'
import {picture} from './pictures'

/**
 * Photos come last as a rest parameter, so a machine without any gets an empty list. Purchase year
 * and registration number have no field of their own here and are written into the description.
 */
const machine = (
  machineType: string,
  machineName: string,
  ownership: '自有' | '家里' | '合伙' | '可调用',
  description: string,
  ...photos: string[]
) => ({
  machineType,
  machineName,
  ownership,
  description,
  imageUrls: photos.map(picture),
  videoUrls: [],
})

/**
 * The keys must match nicknames in people exactly, since personNamed looks them up. The orchard
 * drone's profile is the only one that is not publicly visible.
 */
const profiles: Record<string, Partial<MachineryProfile>> = {
  赵建国: {
    machineItems: [
      machine(
        '其他',
        '电动三轮车',
        '自有',
        '拉粮食、拉柴火都行，一趟能装八袋；购置年份：2022',
        'scene-tricycle-sacks',
      ),
      machine('旋耕机', '微耕机', '合伙', '和东头老马家合买的，菜地、坡地都能进；购置年份：2020'),
    ],
    serviceArea: '乐平镇河湾村周边',
    serviceItems: '拉粮食、翻菜地',
    priceNote: '邻里帮忙管顿饭就行，远路按趟算。',
    publicVisible: true,
  },
  王德厚: {
    machineItems: [
      machine('其他', '汽油发电机', '自有', '停电时能带一台水泵或脱粒机，五千瓦；购置年份：2020'),
    ],
    serviceArea: '大寨镇、乐平镇',
    serviceItems: '临时供电、抽水',
    publicVisible: true,
  },
  刘根山: {
    machineItems: [
      machine(
        '拖拉机',
        '东方红 LX904',
        '自有',
        '带旋耕机和翻转犁，九十马力，坡地也稳；备案号：晋K-04216；购置年份：2019',
        'scene-tractor-service',
        'scene-rotary-tilling',
      ),
      machine(
        '收割机',
        '玉米收割机（三行）',
        '自有',
        '两亩以上的地块都能下；备案号：晋K-05873；购置年份：2021',
      ),
      machine('播种机', '两行气吸播种机', '可调用', '农忙时从镇上合作社借，提前三天说'),
    ],
    serviceArea: '皋落镇、乐平镇',
    serviceItems: '旋耕、犁地、播种、玉米收割',
    priceNote: '旋耕六十一亩，收割九十一亩，油钱在内。',
    contactPhone: '13800000005',
    publicVisible: true,
  },
  武丽娟: {
    machineItems: [
      machine(
        '其他',
        '四米二厢式货车',
        '自有',
        '能装五吨，有尾板，怕淋的东西也不怕；备案号：晋K-8T276；购置年份：2021',
        'scene-truck-furniture',
      ),
    ],
    serviceArea: '昔阳县内，县外另约',
    serviceItems: '搬家、拉粮食、送货',
    priceNote: '县内一趟一百二起。',
    publicVisible: true,
  },
  孙翠萍: {
    machineItems: [machine('植保无人机', '植保无人机（二十升）', '合伙', '果园打药用，一上午能打三十亩')],
    serviceArea: '皋落镇北岩村',
    serviceItems: '果园打药',
    publicVisible: false,
  },
}

export function seedMachinery({records}: Server) {
  for (const [name, profile] of Object.entries(profiles)) {
    const {id} = personNamed(name)
    // The account id serves as both profile id and owner, which allows one profile per person.
    // These fields follow the spread, so an entry cannot override them. What parse returns is
    // stored, not the literal above.
    openMachineryProfiles(records).put(
      machineryProfileSchema.parse({...profile, id, ownerId: id, status: 'active'}),
    )
  }
}
