/*
 * Stores and lists check-ins on two kinds of jobs, tasks and contracts, in one collection. A
 * record carries the kind and the job's id, and both are compared to find it again. Adding fills
 * in the id, time, file counts and the operator's name and role, so callers pass only what was
 * reported.
 */
import {randomUUID} from 'node:crypto'
import {type WorkCheckin, workCheckinSchema} from '@/api/schema/checkin'
import {shanghaiTime} from '@/api/schema/values/times'
import type {Account} from '@/server/accounts/accounts'
import type {Records} from '@/server/records'

export const openCheckins = (records: Records) => records.collection('checkins', workCheckinSchema)

export type JobKind = 'task' | 'contract'
const takerRoles = {task: 'runner', contract: 'contractor'}

type NewCheckin = Pick<
  WorkCheckin,
  'checkinType' | 'description' | 'locationText' | 'imageUrls' | 'videoUrls'
>

export function createCheckins(records: Records) {
  const checkins = openCheckins(records)
  return {
    of: (kind: JobKind, jobId: string) =>
      checkins.newest(({bizType, bizId}) => bizType === kind && bizId === jobId),

    // Expects the operator to be one of the two sides: whoever is not the publisher is recorded as
    // the taker.
    add: (operator: Account, kind: JobKind, job: {id: string; publisherId: string}, checkin: NewCheckin) =>
      checkins.put({
        ...checkin,
        imageCount: checkin.imageUrls?.length,
        videoCount: checkin.videoUrls?.length,
        id: randomUUID(),
        bizType: kind,
        bizId: job.id,
        createdAt: shanghaiTime(),
        operatorId: operator.id,
        operatorName: operator.nickname,
        operatorRole: operator.id === job.publisherId ? 'publisher' : takerRoles[kind],
      }),
  }
}
