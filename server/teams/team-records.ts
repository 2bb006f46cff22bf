import {z} from 'zod'
import {
  assignmentSchema,
  isSameMachine,
  type Machine,
  machineryAccessSchema,
  machineryRequestSchema,
  scheduleSchema,
  workLogSchema,
} from '@/api/schema/team-tools'
import type {Records} from '@/server/records'

/** The id names the team, the day and the member, so there is one a day. */
const checkinSchema = z.object({id: z.string(), at: z.string()})
export const openTeamCheckins = (records: Records) => records.collection('team-checkins', checkinSchema)
export const teamCheckinId = (teamId: string, day: string, userId: string) => `${teamId} ${day} ${userId}`

const ofTeam = {teamId: z.string()}

/** What a team has written down and lent to each other. Names of people are looked up, since they change. */
export const openTeamTools = (records: Records) => ({
  schedules: records.collection('team-schedules', scheduleSchema),
  logs: records.collection('team-work-logs', workLogSchema),
  assignments: records.collection('team-machinery-assignments', assignmentSchema),
  lent: records.collection(
    'team-machinery-access',
    machineryAccessSchema.omit({ownerName: true}).extend({
      ...ofTeam,
      source: z.enum(['owner', 'request']),
      status: z.enum(['active', 'withdrawn']),
    }),
  ),
  requests: records.collection(
    'team-machinery-requests',
    machineryRequestSchema.omit({requesterName: true}).extend({
      ...ofTeam,
      /** Void is what nobody can answer any more: the machine or its owner has gone. */
      status: z.enum(['pending', 'approved', 'rejected', 'void']),
    }),
  ),
})

/** What was lent, or asked for, is still the same machine when its owner corrects its name. */
export function renameTeamMachine(records: Records, ownerId: string, before: Machine, after: Machine) {
  const {lent, requests} = openTeamTools(records)
  const {machineName, machineType} = after
  const isIt = (machine: Machine & {ownerId: string}) =>
    machine.ownerId === ownerId && isSameMachine(machine, before)
  for (const machine of lent.newest(isIt)) lent.put({...machine, machineName, machineType})
  for (const request of requests.newest(isIt)) requests.put({...request, machineName, machineType})
}

/** A team that is dissolved takes all of it along. */
export function deleteTeamRecords(records: Records, teamId: string) {
  for (const collection of Object.values(openTeamTools(records)))
    for (const record of collection.all()) if (record.teamId === teamId) collection.delete(record.id)
  const checkins = openTeamCheckins(records)
  for (const {id} of checkins.all()) if (id.startsWith(`${teamId} `)) checkins.delete(id)
}
