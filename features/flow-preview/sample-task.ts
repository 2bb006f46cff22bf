/** The small task whose life the steps show. */
export const sampleTask = {
  request: '送一箱苹果到河边李奶奶家',
  pickup: '河湾小区',
  destination: '李奶奶家',
  deadline: '今天 16:30 前',
  reward: '¥30',
  distance: '2 km',
  county: '昔阳',
  publisher: '王秀梅 · 已实名',
  taker: '赵大勇',
  takerLine: '赵大勇 · 4.9 分 · 已实名',
  description:
    '苹果大约 12 斤，在河湾小区门口取，送到河边的李奶奶家就行。路不远，走着也能到。苹果怕碰，请轻拿轻放。',
}
