import {MAX_TARGET_REGIONS} from '@/api/schema/live-task'
import type {TargetRegionTree} from '@/api/schema/target-region'

type Town = TargetRegionTree['towns'][number]

/** The streets of the county seat. Beyond the limit nothing changes. */
export function withSeat(chosen: string[], seatCode: string) {
  if (chosen.includes(seatCode)) return chosen.filter((code) => code !== seatCode)
  return chosen.length < MAX_TARGET_REGIONS ? [...chosen, seatCode] : chosen
}

/**
 * Chooses a village or, without one, its whole town, or takes it back. A whole town never stands beside its own
 * villages. Answers nothing when that would be too many.
 */
export function withPlace(chosen: string[], town: Town, village?: string) {
  const isWhole = chosen.includes(town.code)
  const elsewhere = chosen.filter(
    (code) => code !== town.code && !town.villages.some((village) => village.code === code),
  )
  let next
  if (village === undefined) next = isWhole ? elsewhere : [...elsewhere, town.code]
  else if (isWhole) next = [...elsewhere, village]
  else next = chosen.includes(village) ? chosen.filter((code) => code !== village) : [...chosen, village]
  return next.length > MAX_TARGET_REGIONS ? undefined : next
}

/** What a town's own button says of it. */
export function townLabel(chosen: string[], {code, name, villages}: Town) {
  if (chosen.includes(code)) return `${name} · 全部`
  return villages.some((village) => chosen.includes(village.code)) ? `${name} · 已选` : name
}
