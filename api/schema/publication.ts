/*
 * Defines what a published card may hold and turns typed text into its values. `publicationSchema`
 * adds the facts of the offer to the looks in `decorationSchema`, and the lists of ids at the top
 * feed both the enums and the types. The helpers below go from label to unit, from amount and unit
 * to a price line, from free text to a title and template, and from kilometres to metres. They use
 * the same units and limits as the schema, so what they produce agrees with what it accepts.
 */
import {z} from 'zod'
import {cutText} from '@/api/schema/values/cut-text'

export const stickerIds = [
  'sprout',
  'truck',
  'wrench',
  'clipboard',
  'wheat',
  'apple',
  'flower',
  'sun',
  'heart',
  'leaf',
  'carrot',
  'cherry',
  'tractor',
  'shovel',
  'tree',
  'box',
  'package',
  'bike',
  'hammer',
  'paintbrush',
  'house',
  'coffee',
  'utensils',
  'umbrella',
  'handheart',
  'users',
  'sparkles',
  'pin',
  'none',
] as const
export type StickerId = (typeof stickerIds)[number]

export const coverIllustrationIds = [
  'farm-tractor',
  'farmers',
  'delivery-garden',
  'agri-farming',
  'agri-agriculture-news',
  'agri-indoor-plant',
  'agri-outdoor-plant',
  'agri-tips',
] as const
export type CoverIllustrationId = (typeof coverIllustrationIds)[number]

/**
 * `label` and `eyebrow` are words to show; the other four are colours, written as six-digit hex in
 * the palettes below.
 */
export type CoverPalette = {
  label: string
  eyebrow: string
  background: string
  ink: string
  accent: string
  sticker: string
}
const palette = (
  label: string,
  eyebrow: string,
  background: string,
  ink: string,
  accent: string,
  sticker: string,
): CoverPalette => ({label, eyebrow, background, ink, accent, sticker})

/** The card palettes. The first four belong to the templates of the same name. */
export const coverTemplates = {
  farm: palette('田间农活', '田间好活', '#EAF2DD', '#214B36', '#548137', '#F3D56A'),
  transport: palette('搬运运输', '顺路搭把手', '#E1EFF9', '#214E6B', '#367CAE', '#FFFFFF'),
  repair: palette('维修服务', '邻里好手艺', '#FAE8E4', '#693B3E', '#A24D53', '#F5BC64'),
  contract: palette('长期合约', '认真做件大事', '#EDEAF4', '#494257', '#766588', '#FFFFFF'),
  rose: palette('玫瑰粉', '邻里好事', '#F9E1EC', '#69384F', '#A33D70', '#FFFFFF'),
  mint: palette('薄荷绿', '邻里好事', '#DDF4EB', '#20584A', '#207B65', '#F8D969'),
  lemon: palette('柠檬黄', '邻里好事', '#F8F3CB', '#514D20', '#7F741D', '#FFFFFF'),
  silver: palette('银灰', '邻里好事', '#ECEFF0', '#344549', '#486C74', '#BCE0DC'),
}
export type PaletteKey = keyof typeof coverTemplates
/**
 * `Object.keys` returns plain strings, while `z.enum` needs the literal keys in a list that isn't
 * empty, hence the cast. A palette added above becomes valid here by itself.
 */
const paletteKeys = Object.keys(coverTemplates) as [PaletteKey, ...PaletteKey[]]

export const stickerPlacementSchema = z.enum(['independent', 'integrated'])
/**
 * Narrower than the palettes: 'mint' passes as a `palette` but not as a `template`.
 */
export const coverTemplateSchema = z.enum(['farm', 'transport', 'repair', 'contract'])
export type CoverTemplate = z.infer<typeof coverTemplateSchema>
export const cardLayoutSchema = z.enum(['classic', 'sidebar', 'compact'])

/**
 * Exactly six digits in either case. Short forms such as #abc and colours with alpha fail.
 */
const hexColor = z.string().regex(/^#[\da-f]{6}$/i)
/**
 * Both ends are included, and null or a missing value passes. Number texts such as '10' are
 * refused, not converted.
 */
const between = (low: number, high: number) => z.number().min(low).max(high).nullish()

export const decorationStyleSchema = z.object({
  scale: between(0.5, 3),
  color: hexColor.nullish(),
  background: hexColor.nullish(),
  backgroundOpacity: between(0, 1),
})
export type DecorationStyle = z.infer<typeof decorationStyleSchema>

/**
 * Every field may be null or missing, so an empty object is a valid decoration. `stickerX` and
 * `stickerY` run from -160 to 160, `stickerLeft` and `stickerTop` from 0 to 1, so the two pairs
 * can't be swapped for each other.
 */
export const decorationSchema = z.object({
  coverIllustration: z.enum(coverIllustrationIds).nullish(),
  stickerPlacement: stickerPlacementSchema.nullish(),
  sticker: z.enum(stickerIds).nullish(),
  stickerStyle: decorationStyleSchema.nullish(),
  textStyle: decorationStyleSchema.nullish(),
  palette: z.enum(paletteKeys).nullish(),
  eyebrow: z.string().max(16).nullish(),
  stickerPosition: z.enum(['left', 'right']).nullish(),
  stickerX: between(-160, 160),
  stickerY: between(-160, 160),
  eyebrowScale: between(0.7, 1.8),
  stickerLeft: between(0, 1),
  stickerTop: between(0, 1),
  eyebrowLeft: between(0, 1),
  eyebrowTop: between(0, 1),
  stickerRotation: between(-180, 180),
  eyebrowRotation: between(-180, 180),
  frontElement: z.enum(['text', 'sticker']).nullish(),
  cardLayout: cardLayoutSchema.nullish(),
})
export type Decoration = z.infer<typeof decorationSchema>

/**
 * Trimming comes first, so the length counts what is left. Separators stand singly between letters
 * or digits: '人/天' passes, '人 / 天' has three in a row and fails.
 */
export const customUnitLabelSchema = z
  .string()
  .trim()
  .min(1)
  .max(8)
  .regex(/^[\p{L}\p{N}]+([ /·][\p{L}\p{N}]+)*$/u, '请填写 1～8 个字的单位，如课时、人/天')

export const amountUnits = {
  total: '总额',
  person_day: '人 / 天',
  day: '天',
  hour: '小时',
  trip: '趟',
  mu: '亩',
}
type UnitCode = keyof typeof amountUnits
const CUSTOM = 'custom:'
/**
 * The type lets any text follow the prefix; only `isAmountUnit` checks that text at run time.
 */
export type AmountUnit = UnitCode | `custom:${string}`

/**
 * `Object.hasOwn` looks at the listed codes alone. With `in`, inherited names such as
 * 'constructor' would pass as units.
 */
const isAmountUnit = (value: unknown): value is AmountUnit =>
  typeof value === 'string' &&
  (Object.hasOwn(amountUnits, value) ||
    (value.startsWith(CUSTOM) && customUnitLabelSchema.safeParse(value.slice(CUSTOM.length)).success))
export const amountUnitSchema = z.custom<AmountUnit>(isAmountUnit)

/**
 * Both limits are themselves allowed, and the schema and `parseServiceRadiusKm` share them.
 */
export const MIN_SERVICE_RADIUS_METERS = 2000
export const MAX_SERVICE_RADIUS_METERS = 20000

/**
 * `template` is the only field a card must have. The decoration fields lie flat beside the others,
 * not in an object of their own.
 */
export const publicationSchema = decorationSchema.extend({
  template: coverTemplateSchema,
  teamId: z.string().nullish(),
  serviceCategories: z.array(z.string().trim().min(1).max(16)).max(30).nullish(),
  serviceRadiusMeters: z.int().min(MIN_SERVICE_RADIUS_METERS).max(MAX_SERVICE_RADIUS_METERS).nullish(),
  amountUnit: amountUnitSchema.nullish(),
  schedule: z.string().nullish(),
  people: z.string().nullish(),
  imageUrl: z.string().nullish(),
  thumbnailUrl: z.string().nullish(),
  mediaItems: z.array(z.object({mediaType: z.enum(['image', 'video']), mediaUrl: z.string()})).nullish(),
})
export type Publication = z.infer<typeof publicationSchema>

/**
 * Without the prefix the unit has to be one of the codes, which is what the cast relies on.
 * 'custom:课时' gives '课时'.
 */
export const amountUnitLabel = (unit: AmountUnit): string =>
  unit.startsWith(CUSTOM) ? unit.slice(CUSTOM.length) : amountUnits[unit as UnitCode]

const withoutSpace = (text: string) => text.replace(/\s/g, '')

/** Fails on a label that is no valid unit. */
export function unitFromLabel(label: string): AmountUnit {
  // Throws a zod error when the label breaks the rules, and returns it trimmed otherwise.
  const written = customUnitLabelSchema.parse(label)
  // Compares without spaces because the label rules forbid ' / ' while the listed name has it:
  // '人/天' still finds '人 / 天' and becomes `person_day`.
  const known = Object.entries(amountUnits).find(([, name]) => withoutSpace(name) === withoutSpace(written))
  return known ? (known[0] as UnitCode) : `${CUSTOM}${written}`
}

/**
 * The amount is shown as it was given, not rounded or padded: '0.01' with 'custom:课时' reads '¥0.01
 * / 课时'.
 */
export function formatCardAmount(
  amount: string | number | null | undefined,
  unit?: AmountUnit | null,
): string {
  const value = amount === '' || amount == null ? NaN : Number(amount)
  // Covers missing amounts, zero, negative ones and words: '面议' becomes NaN and ends here.
  if (!Number.isFinite(value) || value <= 0) return '报酬待确认'
  // A total is a price for the whole job, so it stands without a unit, as does an amount given no
  // unit.
  return unit && unit !== 'total' ? `¥${amount} / ${amountUnitLabel(unit)}` : `¥${amount}`
}

/** Phone numbers don't belong on a card that every neighbour sees. */
export const withoutPhoneNumbers = (text: string) => text.replace(/1[3-9]\d{9}/g, '')

export function coverTitle(text: string): string {
  // Numbers go before the split and only the first clause is kept: '联系13812345678，马上来' becomes
  // '联系，马上来' and then '联系'.
  const [clause = ''] = withoutPhoneNumbers(text).split(/[，。！？\n]/)
  // An empty first clause, as when the text was nothing but a phone number, falls back to the
  // general title.
  return cutText(clause.trim(), 30) || '邻里需求'
}

/**
 * The order decides when several match: '承包果园' fits contract and farm, and contract comes first.
 * `repair` has no words, being what remains.
 */
const templateWords: [CoverTemplate, RegExp][] = [
  ['contract', /合约|承包|租地|长期/],
  ['farm', /玉米|收割|果园|农活|亩|种植|采摘/],
  ['transport', /运输|搬运|送货|快递|拉货|配送/],
]
/**
 * The patterns carry no `g` flag, so `test` keeps no position between calls and these shared ones
 * can be reused.
 */
export const suggestCoverTemplate = (text: string): CoverTemplate =>
  templateWords.find(([, words]) => words.test(text))?.[0] ?? 'repair'

/**
 * Gives whole metres, or undefined for empty, malformed and out-of-range text alike, so a caller
 * can't tell which it was.
 */
export function parseServiceRadiusKm(text?: string | null): number | undefined {
  const written = text?.trim() ?? ''
  // Three decimals are whole metres, the finest step there is. '3.' and signs fail.
  if (!/^\d+(\.\d{1,3})?$/.test(written)) return undefined
  // Rounds because a product of decimals can miss the whole number by a hair, which `z.int()`
  // would refuse.
  const meters = Math.round(Number(written) * 1000)
  // The range is checked in metres: '3.5' gives 3500, '20.001' gives 20001 and is turned down.
  return meters >= MIN_SERVICE_RADIUS_METERS && meters <= MAX_SERVICE_RADIUS_METERS ? meters : undefined
}
