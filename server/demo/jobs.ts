import type {CheckinType} from '@/api/schema/checkin'
import {
  type AmountUnit,
  type CoverIllustrationId,
  type CoverTemplate,
  coverTemplates,
  type PaletteKey,
  type Publication,
  type StickerId,
} from '@/api/schema/publication'
import {createCheckins, openCheckins} from '../checkins'
import {found} from '../refusal'
import type {Server} from '../server'
import {hoursAgo} from './days'
import {people} from './people'

type Facts = {
  by: string
  at: string
  pay: number
  per?: AmountUnit
  when: string
  urgent?: boolean
  scale?: string
  people?: string
  /** Who took it on, and how far it is. */
  to?: string
  status?: string
  /** What the taker recorded on the way. */
  notes?: [CheckinType, string][]
}
export type DemoJob = Facts & {title: string; text: string; card?: Publication}

export const job = (title: string, text: string, facts: Facts, card?: Publication): DemoJob => ({
  ...facts,
  title,
  text,
  card: card && {...card, amountUnit: facts.per ?? 'total', schedule: facts.when, people: facts.people},
})

/** Where the sticker lies: clear of the title, and of the heart that the explore page puts in the top right corner. */
const stickerPlaces = {
  classic: {stickerLeft: 0.94, stickerTop: 0.29},
  compact: {stickerLeft: 0.06, stickerTop: 0.29, eyebrowTop: 0.04},
  sidebar: {},
}

/**
 * A card face: its colours, its short line with a sticker, and maybe a photo. Beside the explore page's heart
 * there is room for four characters.
 */
export function card(
  template: CoverTemplate,
  palette: PaletteKey,
  cardLayout: keyof typeof stickerPlaces,
  eyebrow: string,
  sticker: StickerId,
  scene?: `scene-${string}`,
): Publication {
  const face = {template, palette, cardLayout, eyebrow, sticker, ...stickerPlaces[cardLayout]}
  if (!scene) return face
  const mediaUrl = `/media/demo/${scene}.jpg`
  return {
    ...face,
    textStyle: {color: '#FFFFFF', background: coverTemplates[palette].accent, backgroundOpacity: 0.85},
    imageUrl: mediaUrl,
    mediaItems: [{mediaType: 'image', mediaUrl}],
  }
}

/** A card with one of the app's drawings. A line or a sticker would lie on the faces of its people. */
export const drawnCard = (
  template: CoverTemplate,
  palette: PaletteKey,
  coverIllustration: CoverIllustrationId,
): Publication => ({template, palette, coverIllustration})

export const personNamed = (name: string) =>
  found(
    people.find(({nickname}) => nickname === name),
    name,
  )

/** Stores jobs, which are written down newest first, with what their takers recorded. */
export function seedJobs(
  {records, signIn}: Server,
  kind: 'task' | 'contract',
  jobs: DemoJob[],
  store: (job: DemoJob, shared: ReturnType<typeof sharedFields>, takerId?: string) => void,
) {
  const checkins = createCheckins(records)
  for (const [index, demo] of [...jobs.entries()].reverse()) {
    const hours = index * hoursBetween[kind] + 1
    const shared = {
      ...sharedFields(demo, `demo-${kind}-${index + 1}`, hoursAgo(hours)),
      statusBefore: demo.status === 'dispute' ? underWay[kind] : undefined,
    }
    const taker = demo.to ? signIn.accounts.get(personNamed(demo.to).id) : undefined
    store(demo, shared, taker?.id)
    if (!taker || !demo.notes) continue
    for (const [step, [checkinType, description]] of demo.notes.entries()) {
      const checkin = checkins.add(taker, shared, {bizType: kind, bizId: shared.id, checkinType, description})
      openCheckins(records).put({...checkin, createdAt: hoursAgo(hours / (step + 2))})
    }
  }
}

const hoursBetween = {task: 3, contract: 30}
const underWay = {task: 'picked', contract: 'working'}

/** What tasks and contracts keep alike. */
const sharedFields = ({title, by, card, status = 'waiting'}: DemoJob, id: string, createdAt: string) => ({
  id,
  title,
  publisherId: personNamed(by).id,
  publication: card,
  statusText: status,
  createdAt,
})
