import type {CheckinType} from '@/api/schema/checkin'
import type {AmountUnit, Publication} from '@/api/schema/publication'
import {withDates} from '@/api/schema/values/spoken-days'
import {DAY_MS, HOUR_MS} from '@/api/schema/values/times'
import {createCheckins, type JobKind, openCheckins} from '@/server/jobs/checkins'
import type {Server} from '@/server/server'
import {hoursAgo, oldestFirst} from './days'
import {personNamed} from './people'
import {picture} from './pictures'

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
  /** What the taker recorded on the way, and the photos of it. */
  notes?: [CheckinType, string, ...string[]][]
}
type DemoJob = Facts & {title: string; text: string; card?: Publication}

export const job = (title: string, text: string, facts: Facts, card?: Publication): DemoJob => ({
  ...facts,
  title,
  text,
  card: card && {...card, amountUnit: facts.per ?? 'total', people: facts.people},
})

/** Stores jobs with what their takers recorded. */
export function seedJobs(
  {records, schedule}: Server,
  kind: JobKind,
  jobs: DemoJob[],
  store: (job: DemoJob, shared: ReturnType<typeof sharedFields>, takerId?: string) => void,
) {
  const checkins = createCheckins(records)
  for (const [index, said] of oldestFirst(jobs)) {
    const hours = index * hoursBetween[kind] + 1
    // Work that somebody took on was due when it was new. The rest still lies ahead.
    const when = withDates(said.when, Date.now() - (said.to ? hours * HOUR_MS : 0))
    const demo = {...said, when, card: said.card && {...said.card, schedule: when}}
    const shared = {
      ...sharedFields(demo, `demo-${kind}-${index + 1}`, hoursAgo(hours)),
      statusBefore: demo.status === 'dispute' ? underWay[kind] : undefined,
    }
    const taker = demo.to ? personNamed(demo.to) : undefined
    store(demo, shared, taker?.id)
    // The platform takes its time here, so that this state can be seen too.
    if (demo.status === 'dispute') schedule.add(`${kind}-dispute`, shared.id, Date.now() + DAY_MS)
    if (!taker || !demo.notes) continue
    for (const [step, [checkinType, description, ...photos]] of demo.notes.entries()) {
      const imageUrls = photos.map(picture)
      const checkin = checkins.add(taker, kind, shared, {checkinType, description, imageUrls})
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
