/*
 * Holds the accounts of the sample village and the two lookups that the other seeds build on.
 * Those seeds refer to people by nickname, and personNamed turns a nickname into the account, also
 * for the speaker that spoken cuts from a line of dialogue. Nicknames must therefore stay unique
 * and match their uses exactly. The id prefixes matter too: seedLive tells the accounts that can
 * sign in from the rest by 'demo'.
 */
import type {Account} from '@/server/accounts/accounts'
import {found} from '@/server/refusal'

/**
 * The county is put in front of the home here, so entries give only town and village. Several
 * helper tags go into one string, separated by commas.
 */
const person = (
  id: string,
  nickname: string,
  home: string,
  helperTags: string,
  profileNote: string,
): Account => ({
  id,
  nickname,
  homeLocation: `昔阳县·${home}`,
  countyName: '昔阳县',
  helperTags,
  profileNote,
  status: 'active',
})

/** The neighbours of the demo village, in the order of their portraits. The first three can sign in. */
export const people: Account[] = [
  person('demo1', '赵建国', '乐平镇·河湾村', '农活,搬运', '家里十二亩玉米地，农忙时互相搭把手。'),
  person('demo2', '李秀兰', '乐平镇·西大街', '做饭,照看老人', '红白事掌勺十几年，干净利落。'),
  person('demo3', '王德厚', '大寨镇·金石坡村', '维修,电工', '退休电工，水电小毛病都能看。'),
  person('neighbour-zhang-guihua', '张桂花', '大寨镇·武家坪村', '缝补,腌菜', '爱跳广场舞，手工布鞋按脚做。'),
  person('neighbour-liu-genshan', '刘根山', '皋落镇·车寺村', '收割,旋耕', '自己有拖拉机，地不分大小都去。'),
  person('neighbour-sun-cuiping', '孙翠萍', '皋落镇·北岩村', '摘果,育苗', '苹果园里长大的，手快不伤果。'),
  person('neighbour-guo-xiaolei', '郭晓磊', '乐平镇·新建路', '送货,跑腿', '有三轮车，县城里随叫随到。'),
  person('neighbour-chen-jing', '陈静', '乐平镇·文化巷', '钢琴,辅导作业', '小学音乐老师，周末可以上门。'),
  person('neighbour-ma-fushun', '马福顺', '沾尚镇·教场村', '看天气,养蜂', '养了四十箱蜂，种了一辈子谷子。'),
  person('neighbour-yang-meilan', '杨美兰', '界都乡·秦山村', '保洁,做饭', '做事仔细，家里家外都收拾得住。'),
  person('neighbour-qiao-zhiqiang', '乔志强', '三都乡·西固壁村', '瓦工,砌墙', '砌墙铺瓦二十年，带两个徒弟。'),
  person('neighbour-bai-yue-e', '白月娥', '赵壁乡·黄岩村', '剪纸,讲古', '喜欢热闹，常来坐坐。'),
  person('neighbour-li-haoran', '李浩然', '乐平镇·站前路', '拍照,直播', '返乡做农产品直播，帮大家卖山货。'),
  person('neighbour-cao-hongxia', '曹红霞', '李家庄乡·静阳村', '育苗,大棚', '大棚西红柿和辣椒苗，春天来拿。'),
  person('neighbour-han-laowu', '韩老五', '西寨乡·洪水村', '放羊,看场院', '一百二十只羊，山上的路都熟。'),
  person('neighbour-zhao-aiying', '赵爱英', '孔氏乡·南庄村', '做饭,带孩子', '包的饺子全村都说好。'),
  person(
    'neighbour-song-zhiyuan',
    '宋志远',
    '东冶头镇·静安村',
    '量血压,送药',
    '村卫生室医生，老人有事打招呼。',
  ),
  person('neighbour-wu-lijuan', '武丽娟', '闫庄乡·北界都村', '货运,搬家', '四米二厢货，县里县外都跑。'),
]

/**
 * Matches the whole nickname and returns the first hit. Callers read fields of the result at once,
 * so they count on found never handing back undefined.
 */
export const personNamed = (name: string) =>
  found(
    people.find(({nickname}) => nickname === name),
    name,
  )

/** Takes a line such as "赵建国：明天见" apart. */
export function spoken(line: string) {
  // Splits at the full-width colon only; an ordinary colon stays part of the text. Without a
  // full-width one, the whole line is taken as the name and the words are empty.
  const [name = '', ...words] = line.split('：')
  // Joining with the same colon restores any later ones, so "a：b：c" gives the name "a" and the
  // words "b：c".
  return {speaker: personNamed(name), words: words.join('：')}
}
