/** Names with the pinyin, the initials and the other names that people look for, and what belongs together. */
const crops: [name: string, aliases: string, group: string][] = [
  ['玉米', 'yumi ym', '玉米'],
  ['甜玉米', 'tianyumi tym', '玉米'],
  ['糯玉米', 'nuoyumi nym', '玉米'],
  ['小麦', 'xiaomai xm 麦子', '麦'],
  ['大麦', 'damai dm', '麦'],
  ['燕麦', 'yanmai ym', '麦'],
  ['水稻', 'shuidao sd 稻米 大米', '稻'],
  ['旱稻', 'handao hd', '稻'],
  ['大豆', 'dadou dd 黄豆', '豆'],
  ['绿豆', 'lvdou ld', '豆'],
  ['红豆', 'hongdou hd', '豆'],
  ['豌豆', 'wandou wd', '豆'],
  ['谷子', 'guzi gz 小米', '杂粮'],
  ['高粱', 'gaoliang gl', '杂粮'],
  ['荞麦', 'qiaomai qm', '杂粮'],
  ['马铃薯', 'malingshu mls 土豆 tudou td', '薯'],
  ['红薯', 'hongshu hs 地瓜 digua dg', '薯'],
  ['花生', 'huasheng hs', '油料'],
  ['油菜', 'youcai yc', '油料'],
  ['向日葵', 'xiangrikui xrk 葵花', '油料'],
  ['白菜', 'baicai bc', '蔬菜'],
  ['番茄', 'fanqie fq 西红柿 xihongshi xhs', '蔬菜'],
  ['黄瓜', 'huanggua hg', '蔬菜'],
  ['辣椒', 'lajiao lj', '蔬菜'],
  ['萝卜', 'luobo lb', '蔬菜'],
  ['苹果', 'pingguo pg', '果树'],
  ['桃', 'tao', '果树'],
  ['梨', 'li', '果树'],
  ['葡萄', 'putao pt', '果树'],
  ['休耕', 'xiugeng xg', '休耕'],
]
const usual = ['玉米', '小麦', '水稻', '大豆', '谷子', '马铃薯', '花生', '白菜', '番茄', '苹果', '休耕']

const SEPARATOR = /[,，、]/

export function cropSuggestions(typed: string) {
  const query = typed.trim().toLowerCase()
  if (!query) return usual
  const exact = crops.find(([name]) => name === query)
  const fitting = crops.filter(
    ([name, aliases, group]) =>
      [name, aliases, group].some((text) => text.includes(query)) || group === exact?.[2],
  )
  return [...new Set([...(exact ? [exact] : []), ...fitting])].map(([name]) => name)
}

/** Several crops stand in one text: this is the one in which the cursor is. */
export function cropCompletion(text: string, cursor = text.length) {
  const at = Math.max(0, Math.min(text.length, cursor))
  const before = text.slice(0, at).split(SEPARATOR).at(-1) ?? ''
  const after = text.slice(at).split(SEPARATOR)[0] ?? ''
  return {start: at - before.length, end: at + after.length, options: cropSuggestions(before + after)}
}

/** Puts a crop in place of what is typed there, ready for the next one. */
export function completeCrop(text: string, name: string, cursor?: number) {
  const {start, end} = cropCompletion(text, cursor)
  return text.slice(0, start) + name + (text.slice(end) || '，')
}

export const cropValueForSave = (text: string) => text.trim().replace(/[,，、\s]+$/, '')
