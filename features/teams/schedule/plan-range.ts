/** The days that are planned at once, and the one whose records are shown. */
export type PlanRange = {
  start: string
  end: string
  shown: string
  /** While days are being chosen, a tap changes the range too. */
  isChoosing: boolean
}

export const oneDay = (day: string, isChoosing = false): PlanRange => ({
  start: day,
  end: day,
  shown: day,
  isChoosing,
})

/** A tap looks at a day. Between the first and the second tap of a choice it also spans the days. */
export function tapDay(range: PlanRange, day: string): PlanRange {
  const {start, end, isChoosing} = range
  if (!isChoosing) return {...range, shown: day}
  if (start !== end) return oneDay(day, true)
  return {start: day < start ? day : start, end: day > end ? day : end, shown: day, isChoosing}
}

/** A long press on a day begins a new choice. */
export const holdDay = (day: string) => oneDay(day, true)

/** Begins or ends choosing. Either way only the day that is shown remains. */
export const toggleChoosing = ({shown, isChoosing}: PlanRange) => oneDay(shown, !isChoosing)

export const jumpTo = ({isChoosing}: PlanRange, day: string) => oneDay(day, isChoosing)
