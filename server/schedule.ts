import {z} from 'zod'
import type {Settings} from './foundation'
import type {Records} from './records'

/** What the platform's staff would decide, what runs out, and what neighbours answer as whom nobody signs in. */
type Kind =
  | 'withdrawal'
  | 'refund-case'
  | 'task-dispute'
  | 'contract-dispute'
  | 'refund-deadline'
  | 'hometown-claim'
  | 'hometown-proof'
  | 'live-host-gone'
  | 'team-plan'
  | 'live-task-claim-end'
  | 'live-task-answer'
  | 'live-room-tasks-end'
  | 'unfinished-upload'
  | 'neighbour-answer'
  | 'call-unanswered'
  | 'call-deserted'

const waitingSchema = z.object({id: z.string(), kind: z.string(), recordId: z.string(), due: z.number()})

/** Cases between two people: staff wait for what each of them has to say. */
const CASES: Kind[] = ['refund-case', 'task-dispute', 'contract-dispute']

const FIRST_PAUSE_MS = 1000
const LONGEST_PAUSE_MS = 10 * 60 * 1000

/** What waits for its time is done a little later, also when the server was stopped in between. */
export function createSchedule(
  records: Records,
  {reviewSeconds, caseSeconds}: Pick<Settings, 'reviewSeconds' | 'caseSeconds'>,
) {
  const waiting = records.collection('reviews', waitingSchema)
  const handlers = new Map<string, (recordId: string) => void>()

  /** What failed, on a full disk for instance, is tried again after a pause that grows. */
  const failed = new Map<string, {pause: number; until: number}>()

  function runDue() {
    for (const {id, kind, recordId, due} of waiting.all()) {
      const {pause = FIRST_PAUSE_MS, until = 0} = failed.get(id) ?? {}
      if (Math.max(due, until) > Date.now()) continue
      try {
        records.transaction(() => {
          waiting.delete(id)
          handlers.get(kind)?.(recordId)
        })
        failed.delete(id)
      } catch (error) {
        console.error('[server] scheduled work failed', {kind, recordId, error})
        failed.set(id, {pause: Math.min(2 * pause, LONGEST_PAUSE_MS), until: Date.now() + pause})
      }
    }
  }
  const clock = setInterval(runDue, 500)

  return {
    /** What is done when the time has come. It must look at the record's state: the user may have been faster. */
    handle: (kind: Kind, handler: (recordId: string) => void) => void handlers.set(kind, handler),
    /** Without a time of its own, it waits as long as staff would take to decide. */
    add(kind: Kind, recordId: string, due?: number) {
      const seconds = CASES.includes(kind) ? caseSeconds : reviewSeconds
      waiting.put({id: `${kind} ${recordId}`, kind, recordId, due: due ?? Date.now() + seconds * 1000})
    },
    close: () => clearInterval(clock),
  }
}
