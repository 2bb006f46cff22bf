/*
 * Keeps a team's schedules, work logs and machinery on the server, each under its own address
 * below the team's. Reads and saves parse the answer before handing it on, while deleting,
 * revoking and rejecting pass it through unchecked. A machine gets in by one of two ways, lent
 * directly or requested and then approved, and both answer with the same kind of access record.
 */
import {z} from 'zod'
import {api} from '@/api/wire/client'
import {onceFor} from '@/api/wire/once-for'
import {path} from '@/api/wire/path'
import {
  assignmentSchema,
  type Machine,
  machineryAccessSchema,
  machineryRequestSchema,
  type NewAssignment,
  type NewSchedule,
  type NewWorkLog,
  scheduleSchema,
  workLogSchema,
} from './schema/team-tools'

export const fetchTeamSchedules = async (teamId: string) =>
  z.array(scheduleSchema).parse(await api.get(path`/teams/${teamId}/schedules`))
/**
 * A retry has to bring the key of the first attempt. Without one the client makes a key for each
 * call, which covers its own repetition but not a second press.
 */
export const saveTeamSchedule = async (teamId: string, schedule: NewSchedule, key?: string) =>
  scheduleSchema.parse(await api.post(path`/teams/${teamId}/schedules`, schedule, onceFor(key)))
export const deleteTeamSchedule = async (teamId: string, id: string) =>
  api.delete<void>(path`/teams/${teamId}/schedules/${id}`)

export const fetchTeamWorkLogs = async (teamId: string) =>
  z.array(workLogSchema).parse(await api.get(path`/teams/${teamId}/work-logs`))
export const saveTeamWorkLog = async (teamId: string, log: NewWorkLog, key?: string) =>
  workLogSchema.parse(await api.post(path`/teams/${teamId}/work-logs`, log, onceFor(key)))

export const fetchTeamAssignments = async (teamId: string) =>
  z.array(assignmentSchema).parse(await api.get(path`/teams/${teamId}/machinery-assignments`))
export const saveTeamAssignment = async (teamId: string, assignment: NewAssignment, key?: string) =>
  assignmentSchema.parse(
    await api.post(path`/teams/${teamId}/machinery-assignments`, assignment, onceFor(key)),
  )

/** The machines that members have lent to the team. */
export const fetchTeamMachineryAccess = async (teamId: string) =>
  z.array(machineryAccessSchema).parse(await api.get(path`/teams/${teamId}/machinery-access`))
/** Lends a machine of one's own. */
export const addTeamMachinery = async (teamId: string, machine: Machine) =>
  machineryAccessSchema.parse(await api.post(path`/teams/${teamId}/machinery-access`, machine))
/**
 * Takes the id of the access, not that of the machine or of the request.
 */
export const revokeTeamMachinery = async (teamId: string, accessId: string) =>
  api.post<void>(path`/teams/${teamId}/machinery-access/${accessId}/revoke`)

export const fetchTeamMachineryRequests = async (teamId: string) =>
  z.array(machineryRequestSchema).parse(await api.get(path`/teams/${teamId}/machinery-requests`))
/**
 * The owner's id travels in the body beside the machine's own fields.
 */
export const requestTeamMachinery = async (teamId: string, machine: Machine & {ownerId: string}) =>
  machineryRequestSchema.parse(await api.post(path`/teams/${teamId}/machinery-requests`, machine))
/**
 * Answers with the resulting access instead of the changed request, so a list of requests that the
 * caller holds is not brought up to date by it.
 */
export const approveTeamMachinery = async (teamId: string, requestId: string) =>
  machineryAccessSchema.parse(await api.post(path`/teams/${teamId}/machinery-requests/${requestId}/approve`))
export const rejectTeamMachinery = async (teamId: string, requestId: string) =>
  api.post<void>(path`/teams/${teamId}/machinery-requests/${requestId}/reject`)
