/*
 * Checks machineAction against a table in which each row gives a machine, whether the viewer leads
 * the team and the action expected, undefined meaning that there is none.
 */
import {machineAction} from './machine-action'

/**
 * Neither lent nor asked for; the rows override single flags.
 */
const mine = {isMine: true, isLent: false, isAsked: false}
const theirs = {...mine, isMine: false}

test.each([
  ['my own can be lent', mine, false, 'lend'],
  ['also when I am asked for it', {...mine, isAsked: true}, false, 'lend'],
  ['and taken back', {...mine, isLent: true}, true, 'takeBack'],
  ['the lead asks for that of somebody else', theirs, true, 'ask'],
  ['once', {...theirs, isAsked: true}, true, 'wait'],
  ['and not when it is lent', {...theirs, isLent: true}, true, undefined],
  ['others only look', theirs, false, undefined],
])('%s', (_, machine, leadsTeam, action) => expect(machineAction(machine, leadsTeam)).toBe(action))
