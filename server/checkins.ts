/*
 * Keeps the check-ins of tasks and contracts in one collection and stamps each new one with an id,
 * a time and its author. Because both kinds share the collection, reading matches bizType and
 * bizId together.
 */
import {randomUUID} from 'node:crypto'
import {type WorkCheckin, workCheckinSchema} from '@/api/schema/checkin'
import type {Records} from './records'
import {shanghaiTime} from './shanghai-time'
import type {Account} from './sign-in'

export const openCheckins = (records: Records) => records.collection('checkins', workCheckinSchema)

type NewCheckin = Pick<
  WorkCheckin,
  'bizId' | 'checkinType' | 'description' | 'locationText' | 'imageCount' | 'videoCount'
> & {bizType: 'task' | 'contract'}

const takerRoles = {task: 'runner', contract: 'contractor'}

/** The stage records of one job, which both sides see. */
export function createCheckins(records: Records) {
  const checkins = openCheckins(records)
  return {
    of: (bizType: string, bizId: string) =>
      checkins.newest((checkin) => checkin.bizType === bizType && checkin.bizId === bizId),
    // Whoever isn't the job's publisher is recorded as its taker, 'contractor' for a contract, so
    // callers must settle beforehand who may check in.
    add: (operator: Account, job: {publisherId: string}, checkin: NewCheckin) =>
      checkins.put({
        ...checkin,
        id: randomUUID(),
        createdAt: shanghaiTime(),
        operatorId: operator.id,
        operatorName: operator.nickname,
        operatorRole: operator.id === job.publisherId ? 'publisher' : takerRoles[checkin.bizType],
      }),
  }
}
