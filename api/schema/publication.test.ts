/*
 * Checks the pure helpers around a card and the limits of its schema. The first table compares
 * finished results, the second feeds in cards that have to be refused.
 */
import {businessStatusLabel} from './business-status'
import {
  coverTitle,
  formatCardAmount,
  parseServiceRadiusKm,
  publicationSchema,
  suggestCoverTemplate,
  unitFromLabel,
} from './publication'

// The calls run while the table is built, so one that throws stops the file before any case.
// '种植基地送货' has words of both farm and transport, and farm wins by its place in the list.
test.each([
  [businessStatusLabel(' waiting '), '待接单'],
  [businessStatusLabel('Waiting'), '状态待确认'],
  [businessStatusLabel('constructor'), '状态待确认'],
  [businessStatusLabel('已完成案例'), '已完成案例'],
  [formatCardAmount('80', 'person_day'), '¥80 / 人 / 天'],
  [formatCardAmount('0.01', 'custom:课时'), '¥0.01 / 课时'],
  [formatCardAmount('120', 'total'), '¥120'],
  [formatCardAmount('面议'), '报酬待确认'],
  [coverTitle('联系13812345678，马上来'), '联系'],
  [coverTitle('13812345678'), '邻里需求'],
  [coverTitle('收'.repeat(29) + '🍎苹果'), '收'.repeat(29)],
  [suggestCoverTemplate('承包果园'), 'contract'],
  [suggestCoverTemplate('种植基地送货'), 'farm'],
  [unitFromLabel('人/天'), 'person_day'],
  [unitFromLabel(' 课时 '), 'custom:课时'],
  [parseServiceRadiusKm(' 3.5 '), 3500],
  [parseServiceRadiusKm('20.001'), undefined],
  [parseServiceRadiusKm('3.'), undefined],
])('%s', (actual, expected) => expect(actual).toBe(expected))

// Each card breaks one rule: 'rose' is a palette but no template, and 1999 lies one metre under
// the minimum.
test.each([
  {template: 'rose'},
  {template: 'farm', serviceRadiusMeters: 1999},
  {template: 'farm', eyebrow: '字'.repeat(17)},
  {template: 'farm', stickerX: '10'},
  {template: 'farm', amountUnit: 'custom:人 / 天'},
  {template: 'farm', mediaItems: [{mediaType: 'live', mediaUrl: 'a'}]},
])('refuses the card %j', (card) => expect(publicationSchema.safeParse(card).success).toBe(false))
