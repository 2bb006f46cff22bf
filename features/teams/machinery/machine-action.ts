type Machine = {
  /** Of the signed-in person. */
  isMine: boolean
  isLent: boolean
  /** Its owner has been asked for it and has not answered. */
  isAsked: boolean
}

export type MachineAction = 'takeBack' | 'lend' | 'ask' | 'wait'

/** What somebody can do with a machine. Lending one's own is also how one agrees to be asked for it. */
export function machineAction(
  {isMine, isLent, isAsked}: Machine,
  leadsTeam: boolean,
): MachineAction | undefined {
  if (isMine) return isLent ? 'takeBack' : 'lend'
  if (isLent || !leadsTeam) return undefined
  return isAsked ? 'wait' : 'ask'
}
