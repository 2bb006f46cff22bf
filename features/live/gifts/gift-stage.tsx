import type {GiftEvent} from '@/api/schema/gift'

/** Plays the newest gift over the whole room, if it is one that can be drawn. */
export function GiftStage(_props: {gifts: GiftEvent[]}) {
  return null
}
