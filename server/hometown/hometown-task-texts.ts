type TaskText = {title: string; instruction: string}

/** Small things that help a place to sell what it grows, and that a few lines can prove. */
const kinds: ((place: string) => TaskText)[] = [
  (place) => ({
    title: `拍一张${place}的当季农产品`,
    instruction: `到${place}的地里、果园或集市拍一张当季农产品，发到社区动态或村里的群。提交时写明拍的是什么、发在哪里。`,
  }),
  (place) => ({
    title: `把${place}的好东西讲给一位外地朋友`,
    instruction: `挑一样${place}的农产品，告诉外地的亲戚朋友怎么吃、怎么买。提交时写明介绍了什么、对方怎么说。`,
  }),
  (place) => ({
    title: `记下${place}附近集市的菜价`,
    instruction: `赶集时问三样农产品的价格，让乡亲们卖货心里有数。提交时写明日期、品种和价格。`,
  }),
  (place) => ({
    title: `帮${place}的一位老人把农货挂出来`,
    instruction: `问问${place}的老人有没有要卖的粮食、水果或鸡蛋，帮忙发一条社区动态。提交时写明卖什么、动态的标题。`,
  }),
  (place) => ({
    title: `写一道${place}的家常菜`,
    instruction: `用${place}的食材做一道家常菜，把做法写下来分享给大家。提交时写明菜名、用料和步骤。`,
  }),
]

/** The text of a campaign's task by its number, from 1 on. Each place gets every kind in turn. */
export function hometownTaskText(places: string[], taskNo: number): TaskText {
  const index = taskNo - 1
  const kind = kinds[index % kinds.length]
  const place = places[Math.floor(index / kinds.length) % places.length]
  if (!kind || !place) throw new Error('A campaign needs a place')
  return kind(place)
}
