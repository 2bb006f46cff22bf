import {z} from 'zod'
import type {Records} from './records'

const reviewSchema = z.object({id: z.string(), kind: z.string(), recordId: z.string(), due: z.number()})

/**
 * Stands in for the platform's staff: what waits for a decision is decided a little later, also when the
 * server was stopped in between.
 */
export function createReviews(records: Records, reviewSeconds: number) {
  const waiting = records.collection('reviews', reviewSchema)
  const deciders = new Map<string, (recordId: string) => void>()

  function decideDue() {
    for (const {id, kind, recordId, due} of waiting.all()) {
      if (due > Date.now()) continue
      try {
        records.transaction(() => {
          waiting.delete(id)
          deciders.get(kind)?.(recordId)
        })
      } catch (error) {
        console.error('[server] review failed', {kind, recordId, error})
        waiting.delete(id)
      }
    }
  }
  const clock = setInterval(decideDue, 500)

  return {
    /** How a kind of record is decided. It must look at the record's state: the user may have been faster. */
    decide: (kind: string, decider: (recordId: string) => void) => void deciders.set(kind, decider),
    /** Asks for a decision after the usual time, or at a time of its own. */
    ask: (kind: string, recordId: string, due = Date.now() + reviewSeconds * 1000) =>
      void waiting.put({id: `${kind} ${recordId}`, kind, recordId, due}),
    close: () => clearInterval(clock),
  }
}
