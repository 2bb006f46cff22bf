import {z} from 'zod'
import {
  amountUnitSchema,
  coverTemplateSchema,
  decorationSchema,
  parseServiceRadiusKm,
} from '@/api/schema/publication'
import {billedUnits, hundredthsOf} from '@/api/schema/settlement'

export const MOST_MEDIA = 6

export type PublishPage =
  'entry' | 'voice' | 'photo' | 'recognizing' | 'details' | 'cover' | 'payment' | 'success'

export const publishTypeSchema = z.enum(['task', 'contract', 'ability'])
export type PublishType = z.infer<typeof publishTypeSchema>

const publishMediaSchema = z.object({type: z.enum(['image', 'video']), uri: z.string()})
export type PublishMediaEntry = z.infer<typeof publishMediaSchema>

export const publishDraftSchema = decorationSchema.extend({
  /** How it was begun, or "voice" once somebody has spoken. */
  source: z.enum(['voice', 'photo', 'form']),
  content: z.string(),
  /** Decimal text. With a unit other than the total it is the price of one. */
  amount: z.string(),
  location: z.string(),
  phone: z.string(),
  teamId: z.string().optional(),
  /** As typed. */
  serviceRadiusKm: z.string().optional(),
  title: z.string().optional(),
  /** The content before a suggestion or a text that was read took its place. */
  originalContent: z.string().optional(),
  template: coverTemplateSchema.optional(),
  amountUnit: amountUnitSchema.optional(),
  billingQuantity: z.string().optional(),
  billingDays: z.string().optional(),
  schedule: z.string().optional(),
  people: z.string().optional(),
  coverMode: z.enum(['illustration', 'photo']).optional(),
  imageUri: z.string().optional(),
  /** A file of this device, or its copy on the server. */
  audioUri: z.string().optional(),
  /** Milliseconds. */
  audioDuration: z.number().optional(),
  media: z.array(publishMediaSchema).max(MOST_MEDIA).optional(),
  /** What the person has written or chosen by hand. Polishing leaves it alone. */
  ownFields: z.array(z.string()).optional(),
  /** What the server knows this draft by, however often it is sent and edited before an answer arrives. */
  submissionKey: z.string().optional(),
})
export type PublishDraft = z.infer<typeof publishDraftSchema>
export type ChangeDraft = <Field extends keyof PublishDraft>(field: Field, value: PublishDraft[Field]) => void

export const makeDraft = (
  source: PublishDraft['source'],
  extra: Partial<PublishDraft> = {},
): PublishDraft => ({source, content: '', amount: '', location: '', phone: '', ...extra})

/** The addresses of its recording, pictures and films. */
export const filesIn = ({audioUri, imageUri, media = []}: PublishDraft): string[] =>
  [audioUri, imageUri, ...media.map(({uri}) => uri)].flatMap((uri) => uri || [])

/** The same draft with its files at other addresses, and without those that have none. */
export const withFiles = (
  draft: PublishDraft,
  addressOf: (uri: string) => string | undefined,
): PublishDraft => ({
  ...draft,
  audioUri: draft.audioUri && addressOf(draft.audioUri),
  imageUri: draft.imageUri && addressOf(draft.imageUri),
  media: draft.media?.flatMap((entry) => {
    const uri = addressOf(entry.uri)
    return uri ? {...entry, uri} : []
  }),
})

const isBlank = (text?: string) => !text?.trim()

/** What a publication still lacks besides its price, in the words of its fields. */
const missingIn = ({content, location, phone, serviceRadiusKm}: PublishDraft, type?: PublishType) => [
  ...(isBlank(content) ? ['要做什么'] : []),
  ...(isBlank(location) ? ['地点'] : []),
  ...(isBlank(phone) ? ['联系电话'] : []),
  ...(type === 'ability' && !parseServiceRadiusKm(serviceRadiusKm) ? ['服务半径'] : []),
]
export const isDraftComplete = (draft?: PublishDraft, type?: PublishType) =>
  !!draft && missingIn(draft, type).length === 0

/** A price of one unit needs to know how many there are. */
function missingUnits(draft: PublishDraft, type?: PublishType) {
  const {amountUnit = 'total'} = draft
  if (type === 'ability' || amountUnit === 'total') return []
  const {quantity, days} = billedUnits(draft)
  return [
    ...(hundredthsOf(quantity) ? [] : ['计费数量']),
    ...(amountUnit !== 'person_day' || hundredthsOf(days) ? [] : ['计费天数']),
  ]
}

/** What must be filled in before a page leads on. */
export function missingOn(page: PublishPage, draft: PublishDraft, type?: PublishType): string[] {
  if (page !== 'cover' && page !== 'payment')
    return [...(isBlank(draft.content) ? ['要做什么'] : []), ...(type ? [] : ['发布类型'])]
  return [
    ...(isBlank(draft.title) ? ['封面标题'] : []),
    ...(Number(draft.amount) > 0 ? [] : [type === 'ability' ? '服务价格' : '报酬金额']),
    ...missingUnits(draft, type),
    ...missingIn(draft, type),
  ]
}

const pageTitles: Partial<Record<PublishPage, string>> = {
  voice: '补充信息',
  details: '补充信息',
  photo: '拍下纸上的内容',
  recognizing: '正在识别',
  cover: '选择需求封面',
  payment: '确认发布',
  success: '发布成功',
}
export const getPublishPageTitle = (page: PublishPage): string | undefined => pageTitles[page]

const MOST_DIGITS = 8

/** The amount after a key of the keypad: a digit, the point or "back". */
export function appendAmountKey(amount: string, key: string): string {
  if (key === 'back') return amount.slice(0, -1)
  if (!/^[\d.]$/.test(key)) return amount
  const [whole = '', decimals] = amount.split('.')
  if (key === '.' && decimals !== undefined) return amount
  if (key === '.' && !amount) return '0.'
  const isFull = decimals?.length === 2 || whole.length + (decimals?.length ?? 0) >= MOST_DIGITS
  return isFull ? amount : amount + key
}
